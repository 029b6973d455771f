#include "foundation/views/NumberInputLimit.h"

#include "InputField.h"
#include "Object.h"

#include <algorithm>
#include <charconv>

void NumberInputLimit::OnMade()
{
    Owner().Get<stage::InputField>().changed.Add([this](const std::string& text)
                                                 { OnInputFieldValueChang(text); });
}

void NumberInputLimit::OnInputFieldValueChang(const std::string& inputInfo)
{
    int number = 0;
    const char* end = inputInfo.data() + inputInfo.size();
    const auto [read, error] = std::from_chars(inputInfo.data(), end, number);
    const bool good = error == std::errc{} && read == end;
    Owner().Get<stage::InputField>().SetText(std::to_string(good ? std::clamp(number, 0, maxNumber) : 0));
}
