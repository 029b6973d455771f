#pragma once

#include "Log.h"
#include "config/Names.h"
#include "foundation/CommonTools.h"
#include "foundation/Saved.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <charconv>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

// How records become the text of a save, and come back from it. What a record saves, it says in
// its SavedFields (foundation/Saved.h).

template <class T>
concept SavedRecord = requires
{
    T::SavedFields();
};
template <class T>
concept SavedMap = requires
{
    typename T::mapped_type;
};
template <class T>
concept SavedList = requires(T list)
{
    list.begin(), list.size();
};
// Something that may be absent.
template <class T>
concept SavedPointer = requires(T pointer)
{
    *pointer, pointer.reset();
};

template <class Member>
constexpr bool IsReadBack = std::is_member_object_pointer_v<Member>;

template <SavedRecord Record, class Visit>
void EachSavedField(Visit visit)
{
    std::apply([&](const auto&... fields) { (visit(fields), ...); }, Record::SavedFields());
}

// Copies, or moves, all that is saved onto a record that others hold on to.
template <SavedRecord Record, class From>
requires std::same_as<std::remove_cvref_t<From>, Record>
void CopySaved(From&& from, Record& to)
{
    EachSavedField<Record>(
        [&]<class Field>(const Field& field)
        {
            if constexpr (IsReadBack<decltype(field.member)>)
                to.*field.member = std::forward<From>(from).*field.member;
        });
    if constexpr (requires { to.Loaded(); })
        to.Loaded();
}

class SaveWriter
{
public:
    template <class T>
    void Write(const T& value)
    {
        if constexpr (std::is_enum_v<T>)
            json.Int(static_cast<int>(value));
        else if constexpr (std::is_same_v<T, bool>)
            json.Bool(value);
        else if constexpr (std::is_floating_point_v<T>)
            WriteFloat(value);
        else if constexpr (std::is_integral_v<T>)
            json.Int64(value);
        else if constexpr (std::is_convertible_v<T, std::string_view>)
            WriteText(value);
        else if constexpr (std::is_same_v<T, CommonTools::GridPos>)
            WritePos(value);
        else if constexpr (SavedRecord<T>)
            WriteRecord(value);
        else if constexpr (SavedMap<T>)
            WriteMap(value, false);
        else if constexpr (SavedList<T>)
        {
            json.StartArray();
            for (const auto& element : value)
                Write(element);
            json.EndArray();
        }
        else
        {
            static_assert(SavedPointer<T>, "has no SavedFields");
            value ? Write(*value) : void(json.Null());
        }
    }
    std::string_view Text() const { return {buffer.GetString(), buffer.GetSize()}; }

private:
    template <class Record>
    void WriteRecord(const Record& record)
    {
        json.StartObject();
        EachSavedField<Record>(
            [&]<class Field>(const Field& field)
            {
                json.Key(field.name.data(), static_cast<unsigned>(field.name.size()));
                if constexpr (std::is_null_pointer_v<decltype(field.member)>)
                    json.Null();
                else if constexpr (requires { typename Field::ByNumber; })
                    WriteMapByNumber(record.*field.member);
                else
                    Write(std::invoke(field.member, record));
            });
        json.EndObject();
    }
    template <class Map>
    void WriteMapByNumber(const Map& map)
    {
        if constexpr (SavedPointer<Map>)
            map ? WriteMap(*map, true) : void(json.Null());
        else
            WriteMap(map, true);
    }
    template <class Map>
    void WriteMap(const Map& map, bool byNumber)
    {
        json.StartObject();
        for (const auto& [key, value] : map)
        {
            const std::string name = KeyText(key, byNumber);
            json.Key(name.data(), static_cast<unsigned>(name.size()));
            Write(value);
        }
        json.EndObject();
    }
    template <class Key>
    static std::string KeyText(const Key& key, bool byNumber)
    {
        if constexpr (std::is_enum_v<Key>)
        {
            const std::string_view name = byNumber ? "" : NameOf(key);
            return name.empty() ? std::to_string(static_cast<int>(key)) : std::string(name);
        }
        else if constexpr (std::is_integral_v<Key>)
            return std::to_string(key);
        else if constexpr (std::is_same_v<Key, CommonTools::GridPos>)
            return "{\"x\":" + std::to_string(key.x) + ",\"y\":" + std::to_string(key.y) + "}";
        else
            return key;
    }
    void WriteText(std::string_view text) { json.String(text.data(), static_cast<unsigned>(text.size())); }
    void WriteFloat(float value);
    void WritePos(CommonTools::GridPos pos);

    // Room for a whole run from the start.
    rapidjson::StringBuffer buffer{nullptr, std::size_t{4} << 20};
    rapidjson::Writer<rapidjson::StringBuffer> json{buffer};
};

// The values of a text in the order in which they stand there.
class SaveTokens
{
public:
    enum Kind
    {
        Null,
        Bool,
        Whole,
        Float,
        Text, // also the name of an object's member
        Object,
        Array,
        End
    };
    struct Token
    {
        Kind kind;
        std::int64_t whole = 0; // for objects and arrays, how many tokens there are up to their end
        double number = 0;
        std::string_view text;
    };

    // Throws if it isn't JSON. The text is changed, and must stay as long as the tokens.
    explicit SaveTokens(std::string& text);
    const Token& Peek() const { return tokens[position]; }
    // Throws if the next one is of another kind.
    const Token& Next(Kind kind);
    // The next value, with all that is in it.
    void Skip();
    [[noreturn]] void Refuse() const;

private:
    std::vector<Token> tokens;
    std::size_t position = 0;
};

// Throws what doesn't fit; DeserializeObject catches it.
class SaveReader
{
public:
    explicit SaveReader(std::string& text) : json(text) {}

    template <class T>
    void Read(T& value)
    {
        if constexpr (std::is_enum_v<T>)
            value = static_cast<T>(json.Next(SaveTokens::Whole).whole);
        else if constexpr (std::is_same_v<T, bool>)
            value = json.Next(SaveTokens::Bool).whole;
        else if constexpr (std::is_floating_point_v<T>)
            value = static_cast<T>(json.Peek().kind == SaveTokens::Whole
                                       ? static_cast<double>(json.Next(SaveTokens::Whole).whole)
                                       : json.Next(SaveTokens::Float).number);
        else if constexpr (std::is_integral_v<T>)
        {
            const std::int64_t whole = json.Next(SaveTokens::Whole).whole;
            value = std::in_range<T>(whole) ? static_cast<T>(whole) : (json.Refuse(), T{});
        }
        else if constexpr (std::is_same_v<T, std::string>)
            value = SkipNull() ? "" : json.Next(SaveTokens::Text).text;
        else if constexpr (SavedRecord<T>)
            ReadRecord(value);
        else if constexpr (SavedMap<T>)
            ReadMap(value);
        else if constexpr (SavedList<T>)
            ReadList(value);
        else
            ReadPointer(value);
    }
    void Read(CommonTools::GridPos& pos);

private:
    template <class Record>
    void ReadRecord(Record& record)
    {
        EachMember(
            [&](std::string_view name)
            {
                bool known = false;
                EachSavedField<Record>(
                    [&](const auto& field)
                    {
                        if constexpr (IsReadBack<decltype(field.member)>)
                            if (!known && field.name == name)
                            {
                                Read(record.*field.member);
                                known = true;
                            }
                    });
                if (!known)
                    json.Skip();
            });
        if constexpr (requires { record.Loaded(); })
            record.Loaded();
    }
    template <class Map>
    void ReadMap(Map& map)
    {
        map.clear();
        if (SkipNull())
            return;
        EachMember(
            [&](std::string_view name)
            {
                typename Map::key_type key{};
                if (ReadKey(name, key))
                    Read(map[key]);
                else
                {
                    stage::Log::Error("save: nothing is called \"", name, "\"");
                    json.Skip();
                }
            });
    }
    template <class Key>
    static bool ReadKey(std::string_view text, Key& key)
    {
        if constexpr (std::is_enum_v<Key>)
        {
            int number = 0;
            const std::optional<Key> member = Parse<Key>(text);
            const bool known = member || ReadKey(text, number);
            key = member.value_or(static_cast<Key>(number));
            return known;
        }
        else if constexpr (std::is_integral_v<Key>)
            return std::from_chars(text.data(), text.data() + text.size(), key).ptr ==
                   text.data() + text.size();
        else if constexpr (std::is_same_v<Key, CommonTools::GridPos>)
        {
            std::string pos(text);
            SaveReader(pos).Read(key);
        }
        else
            key = text;
        return true;
    }
    template <class List>
    void ReadList(List& list)
    {
        constexpr bool grows = requires
        {
            list.clear();
        };
        std::size_t position = 0;
        if constexpr (grows)
            list.clear();
        if (SkipNull())
            return;
        for (json.Next(SaveTokens::Array); json.Peek().kind != SaveTokens::End;)
        {
            typename List::value_type value{};
            Read(value);
            if constexpr (grows)
                list.push_back(std::move(value));
            else if (position < list.size())
                list[position++] = std::move(value);
        }
        json.Next(SaveTokens::End);
    }
    template <class Pointer>
    void ReadPointer(Pointer& pointer)
    {
        pointer.reset();
        if (SkipNull())
            return;
        if constexpr (requires { pointer.emplace(); })
            pointer.emplace();
        else
            pointer = Pointer(new typename Pointer::element_type());
        Read(*pointer);
    }
    template <class Visit>
    void EachMember(Visit visit)
    {
        for (json.Next(SaveTokens::Object); json.Peek().kind != SaveTokens::End;)
            visit(json.Next(SaveTokens::Text).text);
        json.Next(SaveTokens::End);
    }
    bool SkipNull()
    {
        const bool null = json.Peek().kind == SaveTokens::Null;
        if (null)
            json.Skip();
        return null;
    }

    SaveTokens json;
};

template <class T>
std::string SerializeObject(const T& record)
{
    SaveWriter writer;
    writer.Write(record);
    return std::string(writer.Text());
}

// Nothing, with a line in the log, if any part of the text doesn't fit.
template <class T>
std::unique_ptr<T> DeserializeObject(std::string text)
{
    try
    {
        auto record = std::make_unique<T>();
        SaveReader(text).Read(*record);
        return record;
    }
    catch (const std::exception& error)
    {
        stage::Log::Error("save: ", error.what());
        return nullptr;
    }
}
