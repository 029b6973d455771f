#include "config/registries/StateConfig.h"

#include "Find.h"
#include "Templates.h"
#include "config/Table.h"
#include "config/names/StateIndex.h"

bool ReadCell(std::string_view cell, std::optional<DamageChange>& change)
{
    if (cell.size() != 3 || !(cell.starts_with("+V") || cell.starts_with("-V")) || cell[2] < '0' ||
        cell[2] > '2')
        return false;
    change = {cell[0] == '+' ? 1.f : -1.f, static_cast<std::size_t>(cell[2] - '0')};
    return true;
}

namespace
{

struct Row : StateObject
{
    std::string seal;
};

bool IsOverlay(std::string_view name)
{
    return stage::Templates::Exists("Prefab/Battle/状态/" + std::string(name));
}

std::vector<Row> ReadStates()
{
    return ReadThings<Row>("states", {{Key("name"), &Row::index},
                                      {"title", &Row::stateName},
                                      {"text", &Row::stateDescription},
                                      {"seal", &Row::seal},
                                      {"bonuses", &Row::attributeEntries},
                                      {"rounds", &Row::duration},
                                      {"ends", &Row::removeTiming},
                                      {"stacks", &Row::maxCount},
                                      {"again", &Row::overlayType},
                                      {"shield", &Row::shieldType},
                                      {"immune", &Row::immuneList},
                                      {"move", &Row::canMove},
                                      {"act", &Row::canAct},
                                      {"control", &Row::controllable},
                                      {"battleEnds", &Row::battleEndRemove},
                                      {"icon", &Row::showIcon},
                                      Checked<Row>({"overlay", &Row::overlayObjectTemplate}, IsOverlay),
                                      {"at", &Row::animatorPos},
                                      {"deals", &Row::damageDealt},
                                      {"takes", &Row::damageTaken},
                                      {"from", [](Row& row) -> Sex&
                                       {
                                           return row.takenFrom.emplace();
                                       }}});
}

// The folder in the picture path of a boon from dungeons, by the kind of boon.
std::string GiftFolder(StateIndex gift)
{
    if (gift < StateIndex::侠客增伤)
        return "副本增益";
    if (gift <= StateIndex::术士增伤)
        return "职业增伤";
    if (gift <= StateIndex::术士减伤)
        return "职业减伤";
    return gift <= StateIndex::对术士增伤 ? "对职业增伤" : "属性和抗性";
}

} // namespace

StateConfig::StateConfig()
{
    // A state whose row is left out does nothing, but it exists.
    for (const StateIndex index : Members<StateIndex>())
        stateDic[index].index = index;
    for (const Row& row : ReadStates())
    {
        StateObject& state = stateDic[row.index] = row;
        if (state.stateDescription.empty())
            state.stateDescription = state.maxCount == 1 ? "[A]。" : "每层[A]。";
        state.iconSprite = row.seal.empty() ? "UIResource/状态图标/" + GiftFolder(row.index) + "/" +
                                                  std::string(NameOf(row.index))
                                            : "UIResource/印章/" + row.seal + "/" + state.Name();
    }
}

static const ReadAtStart atStart([] { StateConfig::GetInstance(); });

const StateObject* StateConfig::getStateData(StateIndex stateIndex)
{
    const auto& states = GetInstance().stateDic;
    return stage::Find(states, stateIndex);
}
