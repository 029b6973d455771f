#include "ui/characters/CharacterListView.h"

#include "ScrollView.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "ui/characters/ActorInfoBaseView.h"

void CharacterListView::OnMade()
{
    cellList = {Owner(), "Prefab/UI/角色列表/人物列表Cell"};
}

void CharacterListView::LoadCharacterList(const std::vector<GameCharacter*>& gameCharacters)
{
    int count = 0;
    cellList.Show(gameCharacters,
                  [&](CharacterListCell& cell, GameCharacter* character)
                  {
                      cell.LoadCharacter(*character);
                      cell.callback = [this, character, index = count++]
                      {
                          SelectCharacter(index);
                          Run(callback, *character);
                      };
                  });
    SelectCharacter(-1);
    Owner().Get<stage::ScrollView>().SetPosition({0, 1});
}

void CharacterListView::SelectCharacter(int index)
{
    for (int place = 0; CharacterListCell * cell : cellList.All())
        cell->SetSelected(place++ == index);
}

bool CharacterListView::GiveAt(stage::Vec2 windowPixels, const GameItemPtr& item,
                               const Action<const GameItemPtr&>& use)
{
    const stage::PointerTarget* target = stage::Pointer::At(windowPixels);
    const auto* cell = target ? target->Owner().FindAbove<CharacterListCell>() : nullptr;
    if (!cell)
        return false;
    Run(cell->callback);
    if (GameActor* wearer = GameParty::GetEquipmentOwner(*item))
    {
        const GameActor* taker = ActorInfoBaseView::CharacterOf(Owner())->actor();
        if (wearer == taker || !taker->CanEquipItem(*item, true))
            return true;
        wearer->EquipmentRemove(*item);
    }
    use(item);
    return true;
}
