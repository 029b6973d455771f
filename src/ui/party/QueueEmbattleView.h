#pragma once

#include "Geometry.h"
#include "foundation/views/View.h"
#include "state/progress/LineUp.h"

#include <optional>

class ActorQueueCell;
class EmbattleCell;

// The line-up: the party's order, who fights and where, who assists, and the bonds that this makes. Members
// are dragged, or picked up and put down with the keys; every change takes effect at once.
class QueueEmbattleView : public ViewOf<QueueEmbattleView>
{
public:
    static constexpr const char* layout = "Prefab/UI/队列/队列Canvas";
    static constexpr bool lasting = false;

    static void ShowView();

private:
    // Where in the party's order a member would go.
    struct OrderPlace
    {
        ActorQueueCell* cell;
        LineUp::Side side;
    };

    void OnMade() override;
    bool OnInput() override;
    void OnClosed() override { inHand = nullptr; }
    void HearKeys();
    void PutDown();
    void PutBack();

    void ShowActorList();
    void ShowOrder();
    void ShowSlots();
    void RefreshFetterView();

    std::optional<OrderPlace> OrderPlaceAt(const EmbattleCell& dragged, stage::Vec2 pos) const;
    std::optional<std::size_t> SlotAt(stage::Vec2 pos) const;
    bool BecomesAssist(const EmbattleCell& dragged, stage::Vec2 pos);
    void DragQueueCallback(EmbattleCell& dragged, stage::Vec2 pos);
    void DragEndQueueCallback(EmbattleCell& dragged, stage::Vec2 pos);
    void DragEndEmbattleCallback(EmbattleCell& dragged, stage::Vec2 pos);

    CellList<ActorQueueCell> actorQueueCells;
    std::vector<EmbattleCell*> embattleCells;
    stage::Object* posMark = nullptr;
    EmbattleCell* inHand = nullptr; // picked up with the keys
};
