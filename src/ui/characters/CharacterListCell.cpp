#include "ui/characters/CharacterListCell.h"

#include "Button.h"
#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "config/names/CharacterIndex.h"
#include "model/GameActor.h"
#include "npc/CharacterData.h"
#include "npc/GameCharacter.h"

using namespace stage;

void CharacterListCell::OnMade()
{
    Owner().Get<Button>().clicked.Add([this] { Run(callback); });
}

void CharacterListCell::LoadCharacter(GameCharacter& gameCharacter)
{
    Bind<PictureBox>(Owner(), "头像").ShowReduced("UIResource/圆像/" + gameCharacter.characterData()->Look());
    Bind<Label>(Owner(), "姓名").SetText(gameCharacter.Name());

    const auto showFavor = [this, hero = gameCharacter.index == CharacterIndex::zud](int favor)
    {
        Bind<Label>(Owner(), "好感度").SetText(hero ? "∞" : std::to_string(favor));
    };
    showFavor(gameCharacter.favorability);
    favorChangeAction = gameCharacter.favorChangeActions.Add(*this, showFavor);

    GameActor* actor = gameCharacter.actor();
    const auto showLevel = [this, actor]
    {
        Bind<Label>(Owner(), "等级").SetText("Lv." + std::to_string(actor->level));
    };
    showLevel();
    attributeChangeAction = actor->attributeChangeActions.Add(*this, showLevel);
}

void CharacterListCell::SetSelected(bool selected)
{
    Bind<Box>(Owner(), "人").tint = selected ? Color{} : Color::Hex(0x9b9b9b);
    BindObject(Owner(), "选中").SetActive(selected);
}
