#include "ui/party/AssistActorView.h"

#include "Box.h"
#include "config/registries/CharacterConfig.h"
#include "model/GameActor.h"
#include "state/PartyMembers.h"
#include "state/progress/LineUp.h"
#include "ui/party/AssistActorCell.h"
#include "ui/party/AssistActorSelectCanvas.h"

using namespace stage;

void AssistActorView::OnMade()
{
    for (const auto& child : Owner().Children())
    {
        const std::size_t slot = assistActorCells.size();
        assistActorCells.push_back(&child->Add<AssistActorCell>());
        assistActorCells.back()->callback = [this, slot]
        {
            Choose(slot);
        };
    }
}

void AssistActorView::ShowView()
{
    battleAssists = battleFighters = nullptr;
    ShowCells(GameParty::GetAssistActorList());
}

void AssistActorView::ShowView(std::vector<GameActor*>& assistActors, std::vector<GameActor*>& embattleActors)
{
    battleAssists = &assistActors;
    battleFighters = &embattleActors;
    ShowCells(assistActors);
}

void AssistActorView::ShowCells(const std::vector<GameActor*>& assists)
{
    const int open = GameParty::GetMaxAssistCount();
    for (std::size_t i = 0; i < assistActorCells.size(); i++)
        assistActorCells[i]->ShowView(i < assists.size() ? assists[i] : nullptr, static_cast<int>(i) < open);
}

void AssistActorView::Choose(std::size_t slot)
{
    std::vector<GameActor*> candidates = GameParty::GameBattlers();
    for (GameActor* fighter : battleFighters ? *battleFighters : GameParty::GetEmbattleActorList())
        std::erase(candidates, fighter);
    AssistActorSelectCanvas::LoadView(candidates,
                                      [row = Handle(this), slot](GameActor& chosen)
                                      {
                                          if (row)
                                              row->Seat(chosen, slot);
                                      });
}

std::optional<std::size_t> AssistActorView::SlotAt(Vec2 windowPixels) const
{
    for (std::size_t slot = 0; slot < assistActorCells.size(); slot++)
        if (assistActorCells[slot]->Owner().Get<Box>().UnderPoint(windowPixels))
            return slot;
    return std::nullopt;
}

bool AssistActorView::CheckOpenAt(Vec2 windowPixels)
{
    const std::optional<std::size_t> slot = SlotAt(windowPixels);
    return slot && assistActorCells[*slot]->CheckOpen();
}

bool AssistActorView::Receive(GameActor& actor, Vec2 windowPixels)
{
    const std::optional<std::size_t> slot = SlotAt(windowPixels);
    if (CheckOpenAt(windowPixels))
        Seat(actor, *slot);
    return slot.has_value();
}

// Nobody both fights and assists.
void AssistActorView::Seat(GameActor& actor, std::size_t slot)
{
    if (battleAssists)
    {
        std::erase(*battleFighters, &actor);
        std::ranges::replace(*battleAssists, &actor, nullptr);
        battleAssists->resize(std::max(battleAssists->size(), slot + 1));
        (*battleAssists)[slot] = &actor;
    }
    else if (!LineUp::Withdraw(*CharacterConfig::GetGameCharacter(actor.index)) ||
             !GameParty::SetAssistActor(actor, static_cast<int>(slot)))
        return;
    Run(callback);
}
