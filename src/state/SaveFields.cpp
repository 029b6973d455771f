#include "state/SaveFields.h"

#include <rapidjson/reader.h>

#include <cmath>
#include <stdexcept>

namespace
{

// Gathers the tokens as the parser tells of them.
struct Listener : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Listener>
{
    using Token = SaveTokens::Token;

    bool Add(Token token)
    {
        tokens.push_back(token);
        return true;
    }
    bool Open(SaveTokens::Kind kind)
    {
        open.push_back(tokens.size());
        return open.size() < 100 && Add({kind});
    }
    bool Close()
    {
        tokens[open.back()].whole = static_cast<std::int64_t>(tokens.size() - open.back());
        open.pop_back();
        return Add({SaveTokens::End});
    }

    bool Null() { return Add({SaveTokens::Null}); }
    bool Bool(bool value) { return Add({SaveTokens::Bool, value}); }
    bool Int(int value) { return Add({SaveTokens::Whole, value}); }
    bool Uint(unsigned value) { return Add({SaveTokens::Whole, value}); }
    bool Int64(std::int64_t value) { return Add({SaveTokens::Whole, value}); }
    bool Uint64(std::uint64_t value)
    {
        return std::in_range<std::int64_t>(value) ? Int64(static_cast<std::int64_t>(value))
                                                  : Double(static_cast<double>(value));
    }
    bool Double(double value) { return Add({SaveTokens::Float, 0, value}); }
    bool String(const char* text, unsigned size, bool) { return Add({SaveTokens::Text, 0, 0, {text, size}}); }
    bool Key(const char* text, unsigned size, bool copy) { return String(text, size, copy); }
    bool StartObject() { return Open(SaveTokens::Object); }
    bool EndObject(unsigned) { return Close(); }
    bool StartArray() { return Open(SaveTokens::Array); }
    bool EndArray(unsigned) { return Close(); }

    std::vector<Token> tokens;
    std::vector<std::size_t> open;
};

} // namespace

SaveTokens::SaveTokens(std::string& text)
{
    Listener listener;
    listener.tokens.reserve(text.size() / 8);
    rapidjson::InsituStringStream stream(text.data());
    rapidjson::Reader reader;
    constexpr unsigned flags = rapidjson::kParseInsituFlag | rapidjson::kParseIterativeFlag |
                               rapidjson::kParseFullPrecisionFlag | rapidjson::kParseValidateEncodingFlag;
    if (!reader.Parse<flags>(stream, listener))
        throw std::runtime_error("broken at byte " + std::to_string(reader.GetErrorOffset()));
    tokens = std::move(listener.tokens);
    tokens.push_back({End});
}

const SaveTokens::Token& SaveTokens::Next(Kind kind)
{
    if (Peek().kind != kind)
        Refuse();
    return tokens[position++];
}

void SaveTokens::Skip()
{
    const bool holdsMore = Peek().kind == Object || Peek().kind == Array;
    position += holdsMore ? static_cast<std::size_t>(Peek().whole) + 1 : 1;
}

void SaveTokens::Refuse() const
{
    // The last name before it is that of the member it belongs to, or stands near it.
    std::size_t name = position;
    while (name > 0 && tokens[name].kind != Text)
        name--;
    throw std::runtime_error("no such value for \"" + std::string(tokens[name].text) + "\"");
}

void SaveReader::Read(CommonTools::GridPos& pos)
{
    EachMember(
        [&](std::string_view name)
        {
            if (name == "x")
                Read(pos.x);
            else if (name == "y")
                Read(pos.y);
            else
                json.Skip();
        });
}

void SaveWriter::WriteFloat(float value)
{
    char text[32];
    char* end = std::to_chars(text, text + sizeof text - 2, std::isfinite(value) ? value : 0).ptr;
    // Always told from a whole number.
    if (std::string_view(text, end).find_first_of(".e") == std::string_view::npos)
    {
        *end++ = '.';
        *end++ = '0';
    }
    json.RawValue(text, static_cast<std::size_t>(end - text), rapidjson::kNumberType);
}

void SaveWriter::WritePos(CommonTools::GridPos pos)
{
    json.StartObject();
    json.Key("x");
    json.Int(pos.x);
    json.Key("y");
    json.Int(pos.y);
    json.Key("magnitude");
    WriteFloat(std::hypot(static_cast<float>(pos.x), static_cast<float>(pos.y)));
    json.EndObject();
}
