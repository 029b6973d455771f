#pragma once

#include "Files.h"
#include "state/saves/EncryptTool.h"
#include "state/saves/SaveFields.h"

#include <string>

// Any record as a file of its own, with its text enciphered.
namespace SaveFiles
{

// Below the data folder.
inline constexpr const char* rootDirPath = "UserData";
inline const std::string saveDirPath = std::string(rootDirPath) + "/Save/";
inline const std::string autoSaveDirPath = std::string(rootDirPath) + "/AutoSave/";
inline const std::string saveFileSuffix = ".sav", previewFileSuffix = ".pre";

template <class Record>
bool Write(const Record& record, const std::string& path)
{
    const auto secret = EncryptTool::EncrytString(SerializeObject(record));
    return secret && stage::Files::Write(path, *secret);
}

// `wasRead` tells whether the file could be read, even if its content is damaged.
template <class Record>
std::unique_ptr<Record> Read(const std::string& path, bool* wasRead = nullptr)
{
    auto secret = stage::Files::Read(path);
    if (wasRead)
        *wasRead = secret.has_value();
    if (!secret)
        return nullptr;
    auto text = EncryptTool::DecryptString(std::move(*secret));
    auto record = text ? DeserializeObject<Record>(std::move(*text)) : nullptr;
    if (!record)
        stage::Log::Error("读取失败", path);
    return record;
}

} // namespace SaveFiles
