#include "Utf8.h"

#include <cstddef>

namespace stage
{

namespace
{

// What a leading byte says: how many bytes the letter has, the leading byte's own bits of it, and which
// second bytes are valid. Others would make an overlong form, a surrogate, or a number out of range.
struct Lead
{
    std::size_t length = 1;
    char32_t bits = replacementMark;
    unsigned char least = 0x80, most = 0xbf;
};

Lead LeadOf(unsigned char byte)
{
    const char32_t bits = byte;
    if (byte < 0x80)
        return {1, bits};
    if (byte >= 0xc2 && byte < 0xe0)
        return {2, bits & 0x1f};
    if (byte >= 0xe0 && byte < 0xf0)
        return {3, bits & 0x0f, static_cast<unsigned char>(byte == 0xe0 ? 0xa0 : 0x80),
                static_cast<unsigned char>(byte == 0xed ? 0x9f : 0xbf)};
    if (byte >= 0xf0 && byte < 0xf5)
        return {4, bits & 0x07, static_cast<unsigned char>(byte == 0xf0 ? 0x90 : 0x80),
                static_cast<unsigned char>(byte == 0xf4 ? 0x8f : 0xbf)};
    return {};
}

// How many bytes after the leading one belong to it.
std::size_t Following(std::string_view utf8, const Lead& lead)
{
    std::size_t count = 0;
    while (count + 1 < lead.length && count + 1 < utf8.size())
    {
        const auto byte = static_cast<unsigned char>(utf8[count + 1]);
        if (byte < (count == 0 ? lead.least : 0x80) || byte > (count == 0 ? lead.most : 0xbf))
            break;
        ++count;
    }
    return count;
}

} // namespace

char32_t TakeLetter(std::string_view& utf8)
{
    const Lead lead = LeadOf(static_cast<unsigned char>(utf8.front()));
    const std::size_t following = Following(utf8, lead);
    char32_t letter = lead.bits;
    for (std::size_t i = 1; i <= following; ++i)
        letter = letter << 6 | (static_cast<unsigned char>(utf8[i]) & 0x3f);
    utf8.remove_prefix(following + 1);
    return following + 1 == lead.length ? letter : replacementMark;
}

void AddLetter(std::string& utf8, char32_t letter)
{
    if (letter > 0x10ffff || (letter >= 0xd800 && letter < 0xe000))
        letter = replacementMark;
    if (letter < 0x80)
    {
        utf8 += static_cast<char>(letter);
        return;
    }
    const int following = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    constexpr char32_t leads[] = {0, 0xc0, 0xe0, 0xf0};
    utf8 += static_cast<char>(leads[following] | letter >> 6 * following);
    for (int i = following - 1; i >= 0; --i)
        utf8 += static_cast<char>(0x80 | (letter >> 6 * i & 0x3f));
}

std::u32string LettersOf(std::string_view utf8)
{
    std::u32string letters;
    letters.reserve(utf8.size());
    while (!utf8.empty())
        letters += TakeLetter(utf8);
    return letters;
}

std::string Utf8Of(std::u32string_view letters)
{
    std::string utf8;
    for (const char32_t letter : letters)
        AddLetter(utf8, letter);
    return utf8;
}

} // namespace stage
