#include "ui/run/DifficultySelectCell.h"

#include "Button.h"
#include "Dropdown.h"
#include "Figure.h"
#include "Label.h"
#include "Templates.h"
#include "config/registries/DifficultySetting.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "state/saves/GlobalDataManager.h"

#include <algorithm>
#include <array>

using stage::Bind;
using stage::Label;

namespace
{

struct Difficulty
{
    const char *name, *suit, *description, *foe;
    stage::Color color;
};

constexpr std::array difficultStrList = {
    Difficulty{"普通", "普通难度\n适合新手", "敌人攻击和防御降低20%；\n敌人生命值降低20%。", "野猪",
               stage::Color::Hex(0x4F7A3A)},
    Difficulty{"困难", "中等难度\n适合老玩家", "敌人各项属性均为正常值。", "强盗头目",
               stage::Color::Hex(0x2F6C86)},
    Difficulty{"挑战", "难度较高\n需谨慎选择",
               "敌人攻击和防御增加10%；\n敌人生命值增加20%；\n装备和魂石随机属性上限提高20%。", "骷髅将军",
               stage::Color::Hex(0x7A4A8C)},
    Difficulty{"地狱", "极高难度\n通关后解锁", "", "古魔", stage::Color::Hex(0xB03A2A)},
};

const Difficulty& Of(int level)
{
    return difficultStrList[static_cast<std::size_t>(std::clamp(level, 0, DifficultySelectCell::hell))];
}

std::string HellDescription(int level)
{
    using namespace DifficultySetting;
    const auto percent = [](float value)
    {
        return CommonTools::GetPercentString(value);
    };
    std::string text = "敌人攻击和防御增加" + percent(AtkRate(level) - 1) + "+" +
                       NumberText(AtkExtra(level)) + "；\n敌人生命值增加" + percent(HpRate(level) - 1) +
                       "；\n敌人减伤增加" + percent(DmgReudce(level)) + "；\n敌人受到的灼烧伤害降低" +
                       percent(BurnDmgReudce(level)) + "；\n";
    if (PhyDmgAddition(level) > 0)
        text += "敌人物理增伤提高" + percent(PhyDmgAddition(level)) + "；\n";
    if (FullStrengthen(level) > 0)
        text += "敌人全属性强化提高" + NumberText(FullStrengthen(level)) + "；\n";
    return text + "装备和魂石随机属性上限提高30%。";
}

} // namespace

std::string DifficultySelectCell::GetLevelName(int level)
{
    return Of(level).name + (level >= hell ? CommonTools::GetRomeNum(level - hell + 1) : "");
}

stage::Color DifficultySelectCell::GetLevelColor(int level)
{
    return Of(level).color;
}

void DifficultySelectCell::OnMade()
{
    titleText = &Bind<Label>(Owner(), "名称");
    suitText = &Bind<Label>(Owner(), "建议");
    descriptionText = &Bind<Label>(Owner(), "说明");
    lockImage = &stage::BindObject(Owner(), "锁");
    dropdown = &Bind<stage::Dropdown>(Owner(), "层数");
    dropdown->changed.Add([this](int) { RefreshDescriptionText(); });
    Owner().Get<stage::Button>().clicked.Add([this] { Run(callback, GetRealLevel()); });
}

void DifficultySelectCell::Show(int level_, Action<int> callback_)
{
    level = level_;
    callback = std::move(callback_);
    const Difficulty& difficulty = Of(level);
    titleText->SetText(difficulty.name);
    titleText->SetColor(difficulty.color);
    suitText->SetText(difficulty.suit);
    suitText->SetColor(difficulty.color);
    descriptionText->SetText(difficulty.description);
    Bind<stage::Figure>(Owner(), "影人").Dress(difficulty.foe);
    dropdown->Owner().SetActive(level == hell);
    std::vector<std::string> names;
    for (int circle = 0; circle < circles; circle++)
        names.push_back(GetLevelName(hell + circle));
    dropdown->SetOptions(std::move(names));
    lockImage->SetActive(false);
}

void DifficultySelectCell::ReloadView()
{
    if (level != hell)
        return;
    lockImage->SetActive(!GlobalDataManager::DidPassGame());
    dropdown->Choose(0);
    RefreshDescriptionText();
}

int DifficultySelectCell::GetRealLevel() const
{
    return level == hell ? hell + dropdown->Chosen() : level;
}

void DifficultySelectCell::RefreshDescriptionText()
{
    descriptionText->SetText(HellDescription(GetRealLevel()));
}
