#include "state/saves/StoredSave.h"

#include "state/saves/SaveData.h"
#include "state/saves/SaveFiles.h"

#include <utility>

using stage::Files;

PreparedSave::PreparedSave(const SaveData& saveData)
    : text(saveData.Text()), preview(saveData.GetPreviewData())
{
}

StoredSave::StoredSave(std::string path_)
    : path(std::move(path_)), previewPath(path.substr(0, path.rfind('.')) + SaveFiles::previewFileSuffix)
{
}

bool StoredSave::Exists() const
{
    return Files::Exists(path);
}

bool StoredSave::Write(PreparedSave save) const
{
    const auto secret = EncryptTool::EncrytString(std::move(save.text));
    if (!secret)
        return false;
    save.preview.bytes = std::ssize(*secret);
    const auto secretPreview = EncryptTool::EncrytString(SerializeObject(save.preview));
    if (!secretPreview)
        return false;
    // The old preview goes first, or it could stay beside the new save.
    const bool stored = Files::Delete(previewPath) && Files::Write(path, *secret);
    if (stored)
        Files::WriteCache(previewPath, *secretPreview);
    return stored;
}

std::unique_ptr<SaveData> StoredSave::Read(bool* wasRead) const
{
    auto save = SaveFiles::Read<SaveData>(path, wasRead);
    if (!save || save->HasMembers())
        return save;
    stage::Log::Error("读取失败", path, ": nobody is in it");
    return nullptr;
}

bool StoredSave::IsBroken() const
{
    bool wasRead = false;
    return !Read(&wasRead) && wasRead;
}

std::optional<SaveDataPreview> StoredSave::Preview() const
{
    auto preview = SaveFiles::Read<SaveDataPreview>(previewPath);
    // If it lacked a field that was added later, it would be another file once written again.
    const bool counts = preview && preview->bytes > 0 && preview->bytes == Files::Size(path) &&
                        !Files::IsNewer(path, previewPath) &&
                        Files::Read(previewPath) == EncryptTool::EncrytString(SerializeObject(*preview));
    if (!counts)
    {
        const auto save = Read();
        if (!save)
            return std::nullopt;
        preview = std::make_unique<SaveDataPreview>(save->GetPreviewData());
        preview->bytes = Files::Size(path);
        SaveFiles::Write(*preview, previewPath);
    }
    preview->saveFileName = path.substr(path.rfind('/') + 1);
    return *preview;
}

void StoredSave::Delete() const
{
    Files::Delete(path);
    Files::Delete(previewPath);
}
