#include "ui/party/AssistActorView.h"

#include "state/PartyMembers.h"
#include "ui/party/AssistActorCell.h"
#include "ui/party/AssistActorSelectCanvas.h"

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
                                      [row = stage::Handle<AssistActorView>(this), slot](GameActor& chosen)
                                      {
                                          if (row && row->Seat(chosen, slot))
                                              Run(row->callback);
                                      });
}

bool AssistActorView::Seat(GameActor& actor, std::size_t slot)
{
    if (!battleAssists)
        return GameParty::SetAssistActor(actor, static_cast<int>(slot));
    battleAssists->resize(std::max(battleAssists->size(), slot + 1));
    for (std::vector<GameActor*>* list : {battleFighters, battleAssists})
        std::ranges::replace(*list, &actor, nullptr);
    (*battleAssists)[slot] = &actor;
    return true;
}
