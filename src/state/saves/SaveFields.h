#pragma once

#include "Log.h"
#include "config/Names.h"
#include "foundation/GridPos.h"
#include "foundation/Saved.h"
#include "state/saves/SaveText.h"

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
concept SavedRecord = requires { T::SavedFields(); };
template <class T>
concept SavedMap = requires { typename T::mapped_type; };
template <class T>
concept SavedList = requires(T list) { list.begin(), list.size(); };
// Something that may be absent.
template <class T>
concept SavedPointer = requires(T pointer) { *pointer, pointer.reset(); };

template <class Member>
constexpr bool IsReadBack = std::is_member_object_pointer_v<Member>;
template <class Field>
constexpr bool IsFormerName = requires { typename Field::Before; };

template <SavedRecord Record, class Visit>
void EachSavedField(Visit visit)
{
    Record::SavedFields()(visit);
}

// Copies, or moves, the saved fields into an existing record, so that pointers to it stay valid.
template <SavedRecord Record, class From>
    requires std::same_as<std::remove_cvref_t<From>, Record>
void CopySaved(From&& from, Record& to)
{
    EachSavedField<Record>(
        [&]<class Field>(const Field& field)
        {
            if constexpr (IsReadBack<decltype(field.member)> && !IsFormerName<Field>)
                to.*field.member = std::forward<From>(from).*field.member;
        });
    if constexpr (requires { to.Loaded(); })
        to.Loaded();
}

class SaveWriter
{
public:
    explicit SaveWriter(std::string paper) : json(std::move(paper)) {}

    template <class T>
    void Write(const T& value)
    {
        if constexpr (std::is_enum_v<T>)
            json.Whole(static_cast<int>(value));
        else if constexpr (std::is_same_v<T, bool>)
            json.Bool(value);
        else if constexpr (std::is_floating_point_v<T>)
            json.Float(value);
        else if constexpr (std::is_integral_v<T>)
            json.Whole(value);
        else if constexpr (std::is_convertible_v<T, std::string_view>)
            json.Text(value);
        else if constexpr (std::is_same_v<T, GridPos>)
            WritePos(value);
        else if constexpr (SavedRecord<T>)
            WriteRecord(value);
        else if constexpr (SavedMap<T>)
            WriteMap(value, false);
        else if constexpr (SavedList<T>)
        {
            json.Open('[');
            for (const auto& element : value)
                Write(element);
            json.Close(']');
        }
        else
        {
            static_assert(SavedPointer<T>, "has no SavedFields");
            value ? Write(*value) : json.Null();
        }
    }
    std::string Text() && { return std::move(json).Take(); }

private:
    template <class Record>
    void WriteRecord(const Record& record)
    {
        json.Open('{');
        EachSavedField<Record>(
            [&]<class Field>(const Field& field)
            {
                if constexpr (IsFormerName<Field>)
                    return;
                json.Name(field.name);
                if constexpr (std::is_null_pointer_v<decltype(field.member)>)
                    json.Null();
                else if constexpr (requires { typename Field::ByNumber; })
                    WriteMapByNumber(record.*field.member);
                else if constexpr (requires { typename Field::OrNull; })
                    (record.*field.member).empty() ? json.Null() : Write(record.*field.member);
                else
                    Write(std::invoke(field.member, record));
            });
        json.Close('}');
    }
    template <class Map>
    void WriteMapByNumber(const Map& map)
    {
        if constexpr (SavedPointer<Map>)
            map ? WriteMap(*map, true) : json.Null();
        else
            WriteMap(map, true);
    }
    template <class Map>
    void WriteMap(const Map& map, bool byNumber)
    {
        json.Open('{');
        for (const auto& [key, value] : map)
        {
            WriteKey(key, byNumber);
            Write(value);
        }
        json.Close('}');
    }
    template <class Key>
    void WriteKey(const Key& key, bool byNumber)
    {
        if constexpr (std::is_integral_v<Key>)
        {
            char digits[24];
            json.Name({digits, std::to_chars(digits, std::end(digits), key).ptr});
        }
        else if constexpr (std::is_enum_v<Key>)
        {
            const std::string_view name = byNumber ? "" : NameOf(key);
            name.empty() ? WriteKey(static_cast<int>(key), true) : json.Name(name);
        }
        else if constexpr (std::is_same_v<Key, GridPos>)
            json.Key("{\"x\":" + std::to_string(key.x) + ",\"y\":" + std::to_string(key.y) + "}");
        else
            json.Key(key);
    }
    void WritePos(GridPos pos);

    SaveOutput json;
};

// Throws if the text doesn't fit the record; DeserializeObject catches that.
class SaveReader
{
public:
    explicit SaveReader(std::string& text) : json(text) {}

    template <class T>
    void ReadAll(T& value)
    {
        Read(value);
        json.End();
    }

private:
    template <class T>
    void Read(T& value)
    {
        if constexpr (std::is_enum_v<T>)
            value = static_cast<T>(ReadWhole<int>());
        else if constexpr (std::is_same_v<T, bool>)
            value = json.Bool();
        else if constexpr (std::is_floating_point_v<T>)
            value = static_cast<T>(json.Float());
        else if constexpr (std::is_integral_v<T>)
            value = ReadWhole<T>();
        else if constexpr (std::is_same_v<T, std::string>)
            value = json.Null() ? "" : json.Text();
        else if constexpr (std::is_same_v<T, GridPos>)
            ReadPos(value);
        else if constexpr (SavedRecord<T>)
            ReadRecord(value);
        else if constexpr (SavedMap<T>)
            ReadMap(value);
        else if constexpr (SavedList<T>)
            ReadList(value, false);
        else
            ReadPointer(value);
    }
    template <class T>
    T ReadWhole()
    {
        const std::int64_t whole = json.Whole();
        if (!std::in_range<T>(whole))
            json.Refuse();
        return static_cast<T>(whole);
    }
    void ReadPos(GridPos& pos);
    // Without regard to case.
    static bool SameName(std::string_view a, std::string_view b)
    {
        return a.size() == b.size() && (a == b || SameLetters(a, b));
    }
    static bool SameLetters(std::string_view a, std::string_view b);
    template <class Field, class T>
    void ReadField(const Field&, T& value)
    {
        if constexpr (requires { typename Field::WithGaps; })
            ReadList(value, true);
        else
            Read(value);
    }
    template <class Record>
    void ReadRecord(Record& record)
    {
        json.Open('{');
        bool more = json.More('}');
        std::string_view name = more ? json.Name() : "";
        const auto next = [&]
        {
            more = json.More('}');
            name = more ? json.Name() : "";
        };
        // One pass is enough if the text has the fields in the order of SavedFields.
        while (more)
        {
            bool known = false;
            EachSavedField<Record>(
                [&](const auto& field)
                {
                    if constexpr (IsReadBack<decltype(field.member)>)
                        if (more && SameName(field.name, name))
                        {
                            ReadField(field, record.*field.member);
                            next();
                            known = true;
                        }
                });
            if (more && !known)
            {
                json.Skip();
                next();
            }
        }
        if constexpr (requires { record.Loaded(); })
            record.Loaded();
    }
    template <class Map>
    void ReadMap(Map& map)
    {
        map.clear();
        if (json.Null())
            return;
        for (json.Open('{'); json.More('}');)
        {
            const std::string_view name = json.Name();
            typename Map::key_type key{};
            if (ReadKey(name, key))
                Read(map[key]);
            else
            {
                stage::Log::Error("save: nothing is called \"", name, "\"");
                json.Skip();
            }
        }
    }
    template <class Key>
    static bool ReadKey(std::string_view text, Key& key)
    {
        if constexpr (std::is_enum_v<Key>)
        {
            int number = 0;
            if (ReadKey(text, number))
                key = static_cast<Key>(number);
            else if (const auto member = Parse<Key>(text))
                key = *member;
            else
                return false;
        }
        else if constexpr (std::is_integral_v<Key>)
        {
            const char* const end = text.data() + text.size();
            const auto [rest, error] = std::from_chars(text.data(), end, key);
            return error == std::errc() && rest == end;
        }
        else if constexpr (std::is_same_v<Key, GridPos>)
        {
            std::string pos(text);
            SaveReader(pos).ReadAll(key);
        }
        else
            key = text;
        return true;
    }
    template <class List>
    void ReadList(List& list, bool withGaps)
    {
        constexpr bool grows = requires { list.clear(); };
        std::size_t position = 0;
        if constexpr (grows)
            list.clear();
        if (json.Null())
            return;
        for (json.Open('['); json.More(']');)
        {
            typename List::value_type value{};
            Read(value);
            if constexpr (grows && SavedPointer<typename List::value_type>)
            {
                if (value || withGaps)
                    list.push_back(std::move(value));
            }
            else if constexpr (grows)
                list.push_back(std::move(value));
            else if (position < list.size())
                list[position++] = std::move(value);
        }
    }
    template <class Pointer>
    void ReadPointer(Pointer& pointer)
    {
        pointer.reset();
        if (json.Null())
            return;
        if constexpr (requires { pointer.emplace(); })
            pointer.emplace();
        else
            pointer = Pointer(new typename Pointer::element_type());
        Read(*pointer);
    }

    SaveInput json;
};

// Reuses the memory of `paper`, a text that is no longer needed, which is faster than allocating.
template <class T>
std::string SerializeObject(const T& record, std::string paper = {})
{
    SaveWriter writer(std::move(paper));
    writer.Write(record);
    return std::move(writer).Text();
}

// Nothing, with a line in the log, if the text can't be read as such a record.
template <class T>
std::unique_ptr<T> DeserializeObject(std::string text)
{
    try
    {
        auto record = std::make_unique<T>();
        SaveReader(text).ReadAll(*record);
        return record;
    }
    catch (const std::exception& error)
    {
        stage::Log::Error("save: ", error.what());
        return nullptr;
    }
}
