#pragma once

#include "foundation/views/GainPanel.h"
#include "foundation/views/View.h"

class GameActor;
struct GameRewards;

// The result of a victory: who did what, and the spoils. Submit, cancel or a short click closes it.
class BattleSettlementView : public ViewOf<BattleSettlementView>, public GainPanel
{
public:
    static constexpr const char* layout = "Prefab/UI/战斗结算/战斗结算Canvas";
    static constexpr bool lasting = false;

    // Call it before the rewards are granted. It plays the victory tune. The callback comes once, when it is
    // closed.
    static void ShowSettlementView(const std::vector<GameActor*>& gameActors, const GameRewards& gameRewards,
                                   Action<> callback);
    bool TakeAsRead() override;

private:
    void OnMade() override;
    void OnLateFrame() override;
    bool OnInput() override;
    void ShowActors(const std::vector<GameActor*>& gameActors, int exp);
    void ShowRewards(const GameRewards& gameRewards, std::size_t fighters);

    Action<> callback;
    // When the left button went down, if that may still become a click.
    std::optional<double> pressedAt;
    bool keyed = false;
};
