#include "world/screens/TimeGoldView.h"

#include "Button.h"
#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "config/GameConfig.h"
#include "foundation/CommonTools.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ToastManager.h"
#include "state/GamePartyData.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"
#include "ui/items/GamePartyGoldText.h"

using namespace stage;
using std::to_string;

void TimeGoldView::OnMade()
{
    BindObject(Owner(), "银两").Add<GamePartyGoldText>();
    stage::OnClick(Owner(), "提升", [this] { OnClickPrestigeLevelUp(); });
    changeActions = {GameParty::timeChangeActions.Add(*this, [this](int) { ShowTime(); }),
                     GameParty::prestigeChangeActions.Add(*this, [this](int) { ShowPrestige(); }),
                     GameParty::staminaChangeActions.Add(*this, [this](int) { ShowStamina(); })};
    ShowTime();
    ShowPrestige();
    ShowStamina();
}

void TimeGoldView::Write(const char* label, const std::string& text)
{
    Bind<Label>(Owner(), label).SetText(text);
}

void TimeGoldView::ShowTime()
{
    Write("时辰", GameParty::GetCurrentTimeString());
    BindObject(Owner(), "日月").euler.z = -360 * GameParty::ShareOfDay();
}

void TimeGoldView::ShowPrestige()
{
    Write("声望", to_string(GameParty::Prestige()));
    Write("声望等级", "声望等级：" + to_string(GameParty::PrestigeLevel()));
}

void TimeGoldView::ShowStamina()
{
    const int stamina = GameParty::GetStamina(), most = GameParty::GetMaxStamina();
    Write("体力", "体力：" + to_string(stamina) + "/" + to_string(most));
    Write("体力回复", "（+" + to_string(GameParty::DailyStaminaRecover()) + "/日）");
    Bind<PictureBox>(Owner(), "体力条").amount =
        std::clamp(static_cast<float>(stamina) / static_cast<float>(most), 0.f, 1.f);
}

static std::string GainsOf(int level)
{
    const int recovery = GameParty::DailyStaminaRecover(level) - GameParty::DailyStaminaRecover(level - 1);
    const int stamina = GameParty::GetMaxStamina(level) - GameParty::GetMaxStamina(level - 1);
    std::string text;
    if (recovery > 0)
        text += "\n每日体力回复+" + to_string(recovery);
    if (stamina > 0)
        text += "\n体力上限+" + to_string(stamina);
    return text + "\n声望商店商品价格降低" + CommonTools::GetPercentString(GameParty::PrestigeDiscountRate) +
           "\n角色经验加成提高" + CommonTools::GetPercentString(GameParty::PrestigeExpAddtion);
}

void TimeGoldView::OnClickPrestigeLevelUp()
{
    if (GameParty::PrestigeLevel() >= GameParty::MaxPrestigeLevel)
        return ToastManager::ShowToast("当前声望等级已到达最大值，无法继续提升！");
    const int cost = GameParty::GetPrestigeLevelUpValue(), next = GameParty::PrestigeLevel() + 1;
    AlertViewManager::ShowAlertView(
        "",
        "将声望等级提升至" + to_string(next) + "级，需要消耗" + to_string(cost) + GameConfig::prestigeUnit +
            "，确定提升？" + GainsOf(next),
        "确定",
        [view = Handle<TimeGoldView>(*this), cost]
        {
            if (view)
                view->LevelUp(cost);
        },
        "取消");
}

void TimeGoldView::LevelUp(int cost)
{
    if (GameParty::Prestige() < cost)
        return ToastManager::ShowToast(std::string(GameConfig::prestigeUnit) + "不足！");
    ++GameParty::partyData->prestigeLevel;
    GameParty::GainPrestige(-cost);
    ShowStamina();
    const int level = GameParty::PrestigeLevel();
    ToastManager::ShowToast("声望等级已提升至" + to_string(level) + "级！" + GainsOf(level));
}
