#include "npc/screens/CharacterIntroView.h"

#include "Label.h"
#include "PictureBox.h"
#include "ScrollView.h"
#include "model/GameActor.h"
#include "npc/CharacterData.h"

using stage::Bind;
using stage::BindObject;

void CharacterIntroView::OnMade()
{
    carryItems = {Bind<stage::ScrollView>(Owner(), "携带物品").Content(),
                  "Prefab/UI/物品相关/ItemBackground"};
    skills = {Bind<stage::ScrollView>(Owner(), "技能").Content(), "Prefab/UI/人物信息/技能Cell"};
}

void CharacterIntroView::SkillCell::Show(const GameSkill& skill)
{
    Bind<stage::PictureBox>(Owner(), "图标").Show(skill.skillData->iconSprite());
    Bind<stage::Label>(Owner(), "名称").SetText(skill.Name());
    Bind<stage::Label>(Owner(), "说明").SetText(skill.GetDescription());
}

void CharacterIntroView::ReloadView(const GameCharacter& character)
{
    const CharacterData* data = character.characterData();
    Bind<stage::Label>(Owner(), "介绍").SetText(data ? data->Introduction() : "");
    Bind<stage::Label>(Owner(), "喜好").SetText("喜好：" + character.GetLikeString());

    const GameActor* actor = character.actor();
    Bind<stage::Label>(Owner(), "所有").SetText(actor ? "所学" : "随身之物");
    BindObject(Owner(), "技能").SetActive(actor);
    BindObject(Owner(), "携带物品").SetActive(!actor);
    if (actor)
    {
        skills.Show(actor->actorData().skillIndexes,
                    [](SkillCell& cell, SkillIndex skill) { cell.Show(GameSkill(skill)); });
        return;
    }
    constexpr std::size_t slots = 27; // that show
    GameItemList items = character.GetCarrayItems();
    items.resize(std::max(items.size(), slots));
    carryItems.Show(items, [](ItemCell& cell, const GameItemPtr& item) { cell.showItem(item); });
}
