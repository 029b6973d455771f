#include "npc/screens/CharacterIntroView.h"

#include "Button.h"
#include "Label.h"
#include "model/GameActor.h"
#include "npc/CharacterData.h"
#include "ui/characters/SkillListView.h"
#include "ui/items/ItemCollectionView.h"
#include "ui/party/FetterListView.h"

using namespace stage;

static void ShowFetters(Object& row, const GameActor& actor)
{
    row.Get<FetterListView>().ShowFetterList(actor.actorData().fetterList);
    // Get makes each icon a control: the arrow keys stop only at those.
    for (const auto& icon : row.Children())
        icon->Get<Button>();
}

void CharacterIntroView::ReloadView(const GameCharacter& character)
{
    const CharacterData* data = character.characterData();
    Bind<Label>(Owner(), "介绍").SetText(data ? data->Introduction() : "");
    Bind<Label>(Owner(), "喜好").SetText("喜好：" + character.GetLikeString());

    const GameActor* actor = character.actor();
    Bind<Label>(Owner(), "所有").SetText(actor ? "武学" : "随身之物");
    BindObject(Owner(), "技能").SetActive(actor);
    BindObject(Owner(), "羁绊").SetActive(actor && !actor->actorData().fetterList.empty());
    if (actor)
    {
        Bind<SkillListView>(Owner(), "技能").ShowSkillList(*actor);
        ShowFetters(BindObject(Owner(), "所结"), *actor);
    }

    Object* carryItems = Owner().Search("携带物品");
    if (!carryItems)
        return;
    carryItems->SetActive(!actor);
    if (!actor)
        carryItems->Get<ItemCollectionView>().LoadItemCollectionList(character.GetCarrayItems());
}
