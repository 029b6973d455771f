#include "state/saves/SaveText.h"

#include "Utf8.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace
{

constexpr std::size_t shortest = 4096;
constexpr std::size_t longestNumber = 32;
constexpr int deepest = 100;
constexpr std::string_view escapes = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";

} // namespace

SaveOutput::SaveOutput(std::string paper) : text(std::move(paper))
{
    text.resize(std::max(text.size(), shortest));
    at = text.data();
}

// Grows in small steps: resize() writes to the new room, and only room that was written to takes memory.
void SaveOutput::Grow(std::size_t length)
{
    constexpr std::size_t step = 64 << 10;
    const auto used = static_cast<std::size_t>(at - text.data());
    text.resize(text.size() + length + std::min(text.size(), step));
    at = text.data() + used;
}

void SaveOutput::Whole(std::int64_t value)
{
    MakeRoom(longestNumber);
    at = std::to_chars(at, at + longestNumber, value).ptr;
    *at++ = ',';
}

void SaveOutput::Float(float value)
{
    MakeRoom(longestNumber);
    char* const number = at;
    at = std::to_chars(at, at + longestNumber, std::isfinite(value) ? value : 0).ptr;
    // A float always differs from a whole number in the text.
    const bool whole = std::string_view(number, at).find_first_of(".e") == std::string_view::npos;
    Raw(whole ? ".0," : ",");
}

void SaveOutput::Text(std::string_view value)
{
    Key(value);
    at[-1] = ',';
}

void SaveOutput::Key(std::string_view name)
{
    Raw("\"");
    while (!name.empty())
    {
        const char* const begin = name.data();
        const char32_t letter = stage::TakeLetter(name);
        if (letter == '"' || letter == '\\')
            Raw("\\");
        // Bytes that are no letter would make the reader refuse the whole file.
        if (letter < ' ' || letter == stage::replacementMark)
            Escaped(letter);
        else
            Raw({begin, name.data()});
    }
    Raw("\":");
}

void SaveOutput::Escaped(char32_t letter)
{
    constexpr std::string_view digits = "0123456789abcdef";
    Raw("\\u");
    for (int shift = 12; shift >= 0; shift -= 4)
        Raw(digits.substr(letter >> shift & 15, 1));
}

std::string SaveOutput::Take() &&
{
    text.resize(static_cast<std::size_t>(at - text.data()) - 1);
    return std::move(text);
}

SaveInput::SaveInput(std::string& text) : at(text.data()), begin(at), end(at + text.size()) {}

void SaveInput::Refuse() const
{
    throw std::runtime_error("broken or foreign at byte " + std::to_string(at - begin));
}

bool SaveInput::Take(std::string_view word)
{
    SkipBlanks();
    const bool there = std::string_view(at, end).starts_with(word);
    if (there)
        at += word.size();
    return there;
}

void SaveInput::Expect(char letter)
{
    SkipBlanks();
    if (*at != letter)
        Refuse();
    ++at;
}

bool SaveInput::Bool()
{
    const bool yes = Take("true");
    if (!yes && !Take("false"))
        Refuse();
    return yes;
}

std::int64_t SaveInput::Whole()
{
    SkipBlanks();
    std::int64_t value = 0;
    const auto [rest, error] = std::from_chars(at, end, value);
    if (error != std::errc() || *rest == '.' || *rest == 'e' || *rest == 'E')
        Refuse();
    at += rest - at;
    return value;
}

double SaveInput::Float()
{
    SkipBlanks();
    double value = 0;
    const auto [rest, error] = std::from_chars(at, end, value);
    if (error != std::errc() || !std::isfinite(value))
        Refuse();
    at += rest - at;
    return value;
}

std::string_view SaveInput::Text()
{
    Expect('"');
    char* const start = at;
    char* to = at;
    while (*at != '"')
    {
        const auto letter = static_cast<unsigned char>(*at);
        if (letter < ' ')
            Refuse();
        if (letter == '\\')
            TakeEscaped(to);
        else if (letter < 0x80)
            *to++ = *at++;
        else
        {
            std::string_view rest(at, end);
            if (stage::TakeLetter(rest) == stage::replacementMark)
                Refuse();
            while (at != rest.data())
                *to++ = *at++;
        }
    }
    ++at;
    return {start, to};
}

void SaveInput::TakeEscaped(char*& to)
{
    ++at;
    if (const std::size_t place = escapes.find(*at); place != std::string_view::npos)
        *to++ = meanings[place];
    else
    {
        // At the end of the text, `*at` is the closing 0, behind which nothing may be read.
        if (*at != 'u')
            Refuse();
        unsigned code = 0;
        const auto [rest, error] = std::from_chars(at + 1, std::min<const char*>(at + 5, end), code, 16);
        if (error != std::errc() || rest != at + 5)
            Refuse();
        std::string letter;
        stage::AddLetter(letter, code);
        to += letter.copy(to, letter.size());
        at += 4;
    }
    ++at;
}

void SaveInput::Skip()
{
    SkipBlanks();
    if (*at == '{')
        for (Open('{'); More('}'); Skip())
            Name();
    else if (*at == '[')
        for (Open('['); More(']');)
            Skip();
    else if (*at == '"')
        Text();
    else if (!Null() && !Take("true") && !Take("false"))
        Float();
}

void SaveInput::Open(char bracket)
{
    Expect(bracket);
    first = true;
    if (++depth > deepest)
        Refuse();
}

bool SaveInput::More(char bracket)
{
    SkipBlanks();
    if (*at == bracket)
    {
        ++at;
        --depth;
        first = false;
        return false;
    }
    if (!first)
        Expect(',');
    first = false;
    return true;
}

std::string_view SaveInput::Name()
{
    const std::string_view name = Text();
    Expect(':');
    return name;
}

void SaveInput::End()
{
    SkipBlanks();
    if (at != end)
        Refuse();
}
