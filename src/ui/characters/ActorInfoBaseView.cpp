#include "ui/characters/ActorInfoBaseView.h"

#include "Object.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"

GameCharacter* ActorInfoBaseView::CharacterOf(const stage::Object& object)
{
    const ActorInfoBaseView* view = object.FindAbove<ActorInfoBaseView>();
    return view ? view->CurrentCharacter() : nullptr;
}

void ActorInfoBaseView::SetCurrentCharacter(GameCharacter* value)
{
    if (std::exchange(character, value) == value)
        return;
    const auto notify = [this]
    {
        if (Showing())
            Run(attributeChangeNotify);
    };
    GameActor* actor = character ? character->actor() : nullptr;
    attributeChangeAction = actor ? actor->attributeChangeActions.Add(*this, notify) : nullptr;
}
