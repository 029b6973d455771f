#include "battle/screens/StateListView.h"

#include "Label.h"
#include "PictureBox.h"
#include "battle/screens/StateInfoView.h"
#include "foundation/CommonTools.h"
#include "foundation/views/Hover.h"
#include "model/GameBattler.h"

using namespace stage;

void StateIcon::OnMade()
{
    Hover& hover = Owner().Get<Hover>();
    hover.entered = [this]
    {
        isExplained = true;
        Explain();
    };
    hover.left = [this]
    {
        isExplained = false;
        StateInfoView::HideInfo();
    };
}

void StateIcon::Explain()
{
    if (const auto state = gameState.lock())
        StateInfoView::ShowInfoView(*state, Owner());
}

void StateIcon::Bear(const std::shared_ptr<const GameState>& state)
{
    gameState = state;
    if (isExplained)
        Explain();
}

void StateIcon::ShowState(const std::shared_ptr<const GameState>& state)
{
    Bear(state);
    Bind<PictureBox>(Owner(), "图标").Show(state->stateObject->iconSprite);
    Bind<Label>(Owner(), "层数")
        .SetText(state->maxCount() != 1 ? CommonTools::GetNumString(state->Count(), 0) : "");
    Bind<Label>(Owner(), "剩余").SetText(state->Passes() ? std::to_string(state->currentDuration()) : "");
}

void StateIcon::ShowBriefly(const std::shared_ptr<const GameState>& state)
{
    constexpr std::size_t letter = std::string_view("毒").size();
    Bear(state);
    std::string seal = state->stateObject->iconSprite;
    const bool isShield = state->stateObject->shieldType != ShieldType::Null;
    if (seal.starts_with("UIResource/印章/"))
        seal = seal.substr(0, seal.rfind('/') + 1) + (isShield ? "盾" : seal.substr(seal.size() - letter));
    Bind<PictureBox>(Owner(), "图标").Show(seal);
    // For most shields the count isn't a number of stacks, but the damage that they still absorb.
    const bool counts = state->stateObject->shieldType != ShieldType::Normal && state->Count() > 1;
    // Three digits at full size would run into the neighbour's count.
    const char* size = state->Count() > 99 ? "<size=25>" : "<size=36>";
    Bind<Label>(Owner(), "层数").SetText(counts ? size + std::to_string(state->Count()) : "");
}

static std::vector<std::shared_ptr<const GameState>> StatesWithIcons(const GameBattler& battler)
{
    std::vector<std::shared_ptr<const GameState>> states(battler.stateList.begin(), battler.stateList.end());
    states.insert(states.end(), battler.haloStateList.begin(), battler.haloStateList.end());
    std::erase_if(states, [](const auto& state) { return !state->stateObject->showIcon; });
    return states;
}

void StateListView::OnMade()
{
    iconList = {Owner(), "Prefab/UI/状态/状态Icon"};
}

void StateListView::ShowBattlerStates(const GameBattler& battler)
{
    iconList.Show(StatesWithIcons(battler),
                  [](StateIcon& icon, const auto& state) { icon.ShowState(state); });
}

int StateListView::ShowPassingStates(const GameBattler& battler)
{
    constexpr std::size_t most = 4;
    auto states = StatesWithIcons(battler);
    std::erase_if(states, [](const auto& state)
                  { return state->duration() < 1 && state->stateObject->shieldType == ShieldType::Null; });
    // States that stack come first, since their counts matter; shields don't, since they also show at the
    // unit's feet.
    std::ranges::stable_partition(
        states, [](const auto& state)
        { return state->maxCount() != 1 && state->stateObject->shieldType == ShieldType::Null; });
    states.resize(std::min(states.size(), most));
    iconList.Show(states, [](StateIcon& icon, const auto& state) { icon.ShowBriefly(state); });
    return static_cast<int>(states.size());
}
