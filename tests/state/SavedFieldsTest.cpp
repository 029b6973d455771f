#include "state/progress/SettlementData.h"
#include "state/saves/SaveData.h"

#include <gtest/gtest.h>

#include <cstring>
#include <set>

// Clang can list the members of a record, and does so in calls like those of printf.
#if defined(__clang__) && __has_builtin(__builtin_dump_struct)

namespace
{

using Names = std::set<std::string>;

// What records have without saving it: it is made anew after loading, or belongs to the moment.
const std::map<std::string, Names> unsaved = {
    {"EquipmentSlots", {"suitAttrList"}},
    {"GameActor",
     {"acted", "actionState", "animator", "attributeChangeActions", "combatStatistics", "direction",
      "fetterSkills", "haloList", "haloStateList", "life", "moved", "roundStartPos", "skillList",
      "templateData"}},
    {"GameCharacter", {"favorChangeActions"}},
    {"GameEvent", {"gameTask", "spriteObj"}},
    {"GameItem", {"itemData", "randomAttrList", "mythRandomAttrList", "skills"}},
    {"GamePartyData", {"gameCharacters", "trackTasks"}},
    {"GameRewards", {"nameTheAmounts"}},
    {"GameSkill", {"cast", "skillData"}},
    {"GameState", {"stateObject"}},
    {"GameTask",
     {"canTrack", "cityIndex", "client", "difficulty", "discription", "eventCharacter", "life", "showRewards",
      "stepCount", "taskIndex", "tipText", "title"}},
    {"SaveDataPreview", {"isBehind", "isWayBack", "saveFileName"}},
    {"SecretPlaceInfo", {"progressSeen", "unsavedLots"}},
};

struct Members
{
    std::string record;
    Names names;

    void operator()(const char*) {}
    // The record's name at the beginning, later the ends of its parts.
    void operator()(const char*, const char* text) { record = record.empty() ? text : record; }
    // A base; its members follow.
    void operator()(const char*, const char*, const char*) {}
    template <class... Value>
    void operator()(const char*, const char* indent, const char*, const char* name, const Value&...)
    {
        const std::size_t depth = std::strlen(indent);
        if (depth > around || *name == '_') // the standard library's own
            return;
        names.insert(name);
        // Without a value it is a record, and its own members follow.
        around = sizeof...(Value) == 0 ? depth : std::string::npos;
    }

private:
    std::size_t around = std::string::npos;
};

// Looks into T and all records that it leads to.
template <class T>
void ExpectAllSaved(Names& known)
{
    if constexpr (SavedRecord<T>)
    {
        const T example{};
        Members members;
        __builtin_dump_struct(&example, members);
        if (!known.insert(members.record).second)
            return;
        EachSavedField<T>(
            [&](const auto& field)
            {
                members.names.erase(std::string(field.name));
                if constexpr (IsReadBack<decltype(field.member)>)
                    ExpectAllSaved<std::remove_cvref_t<decltype(example.*field.member)>>(known);
            });
        const auto exceptions = unsaved.find(members.record);
        EXPECT_EQ(members.names, exceptions == unsaved.end() ? Names() : exceptions->second)
            << "aren't among the SavedFields of " << members.record;
    }
    else if constexpr (SavedMap<T>)
        ExpectAllSaved<typename T::mapped_type>(known);
    else if constexpr (SavedList<T>)
        ExpectAllSaved<typename T::value_type>(known);
    else if constexpr (SavedPointer<T>)
        ExpectAllSaved<std::remove_cvref_t<decltype(*std::declval<T&>())>>(known);
}

} // namespace

TEST(SavedFields, NoMemberIsForgotten)
{
    Names known;
    ExpectAllSaved<SaveData>(known);
    ExpectAllSaved<SaveDataPreview>(known);
    ExpectAllSaved<GlobalData>(known);
}

#endif
