#include "story/SpecialEvent.h"

#include "config/Table.h"
#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/SpecialEventIndex.h"
#include "config/names/VariableIndex.h"
#include "state/GamePartyData.h"
#include "state/PartyPlace.h"
#include "state/PartyRecord.h"
#include "state/StoreTools.h"
#include "state/saves/SaveManager.h"
#include "story/Deeds.h"
#include "world/Land.h"
#include "world/events/EventSprite.h"

#define X(event, script) Script script(SpecialEvent&);
#include "story/Handlers.inc"
#undef X

namespace
{

struct Rule
{
    std::vector<SpecialEventIndex> events;
    Condition active, blocks;
};

struct Guise
{
    SpecialEventIndex event{};
    Condition when;
    std::string picture, figure;
    EventLook::Manner manner{};
    float opacity = 1;
    bool taskFlag = false, mutant = false;

    std::string Picture() const { return picture.empty() ? "" : "UIResource/奇遇/" + picture; }
};

const std::vector<Rule>& Rules()
{
    static const auto rules = ReadTable<Rule>(
        "special_events",
        {{Key("events"), &Rule::events}, {"active", &Rule::active}, {"blocks", &Rule::blocks}});
    return rules;
}

const std::vector<Guise>& Guises()
{
    static const auto guises =
        ReadTable<Guise>("special_looks",
                         {{Key("event"), &Guise::event},
                          {Key("when"), &Guise::when},
                          {"picture", &Guise::picture},
                          {"figure", &Guise::figure},
                          {"manner", &Guise::manner},
                          {"opacity", &Guise::opacity},
                          {"taskFlag", &Guise::taskFlag},
                          {"mutant", &Guise::mutant}},
                         [](const Guise& row) { return EventLook::Missing(row.Picture(), row.figure); });
    return guises;
}

const ReadAtStart atStart([] { Rules(), Guises(); });

// Nullptr if its row was refused.
const Rule* RuleOf(SpecialEventIndex event)
{
    for (const Rule& rule : Rules())
        if (std::ranges::find(rule.events, event) != rule.events.end())
            return &rule;
    return nullptr;
}

Script Nothing()
{
    co_return;
}

} // namespace

SpecialEvent::SpecialEvent(GridPos pos_, SpecialEventIndex index_)
    : FixedEvent(pos_), index(index_), home(pos_), showEvent(Land::Get().PosOf(index_) == pos_)
{
}

GridPos SpecialEvent::UpdatePos()
{
    using namespace Story;
    const bool isHunted = index == SpecialEventIndex::陆鼎天 && HasTask(GameTaskIndex::追杀陆鼎天);
    pos = isHunted ? GridPos{Get(VariableIndex::陆鼎天坐标x), Get(VariableIndex::陆鼎天坐标y)} : home;
    return pos;
}

bool SpecialEvent::isActive() const
{
    const Rule* rule = RuleOf(index);
    return rule && rule->active.Holds();
}

bool SpecialEvent::isPassable() const
{
    const Rule* rule = RuleOf(index);
    return !rule || !rule->blocks.Holds();
}

EventLook SpecialEvent::Look() const
{
    for (const Guise& guise : Guises())
        if (showEvent && guise.event == index && guise.when.Holds())
            return {.picture = guise.Picture(),
                    .figure = guise.figure,
                    .manner = guise.manner,
                    .face = GameParty::Pos().x > pos.x ? Direction::Right : Direction::Left,
                    .mutant = guise.mutant,
                    .taskFlag = guise.taskFlag,
                    .tint = {1, 1, 1, guise.opacity}};
    return {};
}

Script SpecialEvent::Play()
{
#define X(event, script)                                                                                     \
    if (index == SpecialEventIndex::event)                                                                   \
        return script(*this);
#include "story/Handlers.inc"
#undef X
    return Nothing();
}

IgnorableReply SpecialEvent::Leave() const
{
    const Reply<bool> gone;
    EventSprite::Vanish(spriteObj, [answer = gone.Answer()] { answer(true); });
    return gone;
}

void SpecialEvent::Refresh(SpecialEventIndex event)
{
    for (const auto& fixed : All())
        if (const auto* special = dynamic_cast<SpecialEvent*>(fixed.get());
            special && special->index == event)
            special->ReloadEvent();
}

static Script Farewell()
{
    // Unlocked before the settlement, since many players close the game when they have seen it.
    const int level = GameParty::partyData->level;
    constexpr AchievementID laurels[] = {AchievementID::简单通关, AchievementID::普通通关,
                                         AchievementID::困难通关, AchievementID::地狱通关};
    for (int i = 0; i <= std::min(level, 3); i++)
        StoreTools::UnlockAchievement(laurels[i]);
    // He takes the stage while the settlement covers it. Otherwise the land would flash up between the two.
    Story::Stand({CharacterIndex::zud});
    co_await SpecialEvent::ShowSettlement();
    co_await Story::Say(CharacterIndex::zud, "恭喜你游戏已通关！通关后你仍可以在游戏内自由活动，["
                                             "如果你觉得游戏还不错的话，可以将其推荐给身边的朋友]。");
}

void SpecialEvent::ShowGamePassEvent()
{
    // If the player closes the game from here on, the run is kept as won.
    SaveManager::ForgetStory();
    SaveManager::KeepForClosing();
    Farewell().Start();
}
