#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// Writes the text of a save: JSON without blanks. Each value is followed by a comma; Close and Take remove
// the last one.
class SaveOutput
{
public:
    // Writes over `paper`, which grows if it is too short.
    explicit SaveOutput(std::string paper);
    void Null() { Raw("null,"); }
    void Bool(bool value) { Raw(value ? "true," : "false,"); }
    void Whole(std::int64_t value);
    void Float(float value);
    // Bytes that are no UTF-8 become replacement marks.
    void Text(std::string_view value);
    // For names that need no escapes, such as those of fields.
    void Name(std::string_view plain)
    {
        MakeRoom(plain.size() + 3);
        *at++ = '"';
        at += plain.copy(at, plain.size());
        *at++ = '"';
        *at++ = ':';
    }
    // Any other name.
    void Key(std::string_view name);
    void Open(char bracket)
    {
        MakeRoom(1);
        *at++ = bracket;
    }
    void Close(char bracket)
    {
        MakeRoom(2);
        if (at[-1] == ',')
            --at;
        *at++ = bracket;
        *at++ = ',';
    }

    std::string Take() &&;

private:
    void Raw(std::string_view piece)
    {
        MakeRoom(piece.size());
        at += piece.copy(at, piece.size());
    }
    void MakeRoom(std::size_t length)
    {
        if (static_cast<std::size_t>(text.data() + text.size() - at) < length)
            Grow(length);
    }
    void Grow(std::size_t length);
    void Escaped(char32_t letter);

    std::string text;
    char* at;
};

// Reads such a text, value by value from its beginning to its end. Throws, with the position, if anything
// isn't as expected.
class SaveInput
{
public:
    // Changes the text: escaped letters are decoded in place.
    explicit SaveInput(std::string& text);

    // If the next value is null, skips it and returns true.
    bool Null() { return Take("null"); }
    bool Bool();
    std::int64_t Whole();
    double Float();
    std::string_view Text();
    // Skips the next value, whatever it is.
    void Skip();

    // for (json.Open('{'); json.More('}');) { json.Name(); … }
    void Open(char bracket);
    bool More(char bracket);
    std::string_view Name();
    void End();
    [[noreturn]] void Refuse() const;

private:
    bool Take(std::string_view word);
    void Expect(char letter);
    void SkipBlanks()
    {
        while (*at == ' ' || *at == '\n' || *at == '\r' || *at == '\t')
            ++at;
    }
    void TakeEscaped(char*& to);

    char* at;
    const char *begin, *end;
    int depth = 0;
    bool first = true; // in the innermost object or list
};
