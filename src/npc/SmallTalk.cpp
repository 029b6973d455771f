#include "npc/SmallTalk.h"

#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/telling/Story.h"
#include "story/Wording.h"

#include <algorithm>

static const std::vector<SmallTalk>& Rows()
{
    const auto favor = [](SmallTalk& row) -> Amount&
    {
        return row.favor.emplace();
    };
    static const auto rows = ReadTable<SmallTalk>("small_talk",
                                                  {{Key("who"), &SmallTalk::who},
                                                   {Key("when"), &SmallTalk::when},
                                                   {"favor", favor},
                                                   {"says", &SmallTalk::says},
                                                   {"atOnce", &SmallTalk::atOnce}},
                                                  [](const SmallTalk& row) { return MarkProblem(row.says); });
    return rows;
}

static const ReadAtStart atStart([] { Rows(); });

std::optional<SmallTalk> SmallTalk::Of(CharacterIndex who)
{
    constexpr std::string_view after = "+ ";
    std::optional<SmallTalk> talk;
    std::string added;
    for (const SmallTalk& row : Rows())
    {
        if (row.who != who || !row.when.Holds())
            continue;
        if (row.says.starts_with(after))
            added += " / " + row.says.substr(after.size());
        else if (!talk)
            talk = row;
    }
    if (talk)
        talk->says += added;
    return talk;
}

static Reply<bool> SayLine(CharacterIndex who, std::string_view line)
{
    constexpr std::string_view hero = "hero: ";
    if (line.starts_with(hero))
        return Story::Say(CharacterIndex::zud, std::string(line.substr(hero.size())));
    return Story::Say(who, std::string(line));
}

Script SmallTalk::Tell() const
{
    std::optional<Reply<bool>> last;
    for (const std::string_view line : LinesOf(says))
        last = SayLine(who, line);
    if (last && !atOnce)
        co_await *last;
    if (favor)
        FirstTalkFavor(who, *favor);
    if (last && atOnce)
        co_await *last;
}

int OwnStoryOf(CharacterIndex who)
{
    return CharacterConfig::GetGameCharacter(who)->dataValue1;
}

void SetOwnStory(CharacterIndex who, int value)
{
    CharacterConfig::GetGameCharacter(who)->dataValue1 = value;
}

void PartWith(CharacterIndex who, ItemIndex item)
{
    GameCharacter& character = *CharacterConfig::GetGameCharacter(who);
    const GameItemList carried = character.GetCarrayItems();
    if (const auto piece = std::ranges::find(carried, item, &GameItem::itemIndex); piece != carried.end())
        character.RemoveCarrayItems(*piece);
}

void FirstTalkFavor(CharacterIndex who, Amount favor)
{
    GameCharacter& character = *CharacterConfig::GetGameCharacter(who);
    if (character.dataValue1 != 0)
        return;
    character.dataValue1 = 1;
    character.ChangeFavorability(favor.Draw());
}
