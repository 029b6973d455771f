#pragma once

#include "battle/BattlerAnimator.h"
#include "battle/screens/DamageText.h"

#include <map>

class BattleCamera;
class BattleCrtl;
namespace stage
{
class Sprite;
}

// A unit as the player sees it: its puppet, its shadows, what its states look like, and the numbers that rise
// from it. Elites and bosses are larger than their escort.
class BattlerFigure : public BattlerAnimator
{
public:
    // Its numbers go into `numbers_`, which lies on a canvas.
    BattlerFigure(GameBattler& battler_, const BattleCrtl& battle_, BattleCamera& camera_,
                  stage::Object& numbers_);
    // The unit's figure. Only for battles with a screen: in others `animator` is no BattlerFigure.
    static BattlerFigure& Of(const GameBattler& shown);

    // The top of its head, as a place of the field. The tips of horns and crowns reach higher.
    stage::Vec2 Top() const;
    // From the brow to the chin, on the field.
    stage::Rect Face() const;
    stage::Rect FaceOnCanvas() const;
    enum class Part
    {
        None,
        Body, // without what it holds, which reaches over the neighbours
        Head
    };
    // What of it lies at a point of the field.
    Part PartAt(stage::Vec2 point) const;
    // Makes it faint in this frame, so that one sees what it hides.
    void GiveWay() { givesWay = true; }

    float Headroom() const override;
    void ShowHurt(stage::Vec2 from) override;
    void ShowShadow(bool show) override;
    void ShowDamage(int value, bool isCritical) override;
    void ShowRecoverHp(int value) override { ShowNumber(value, DamageFontType::RecoverHp); }
    void ShowRecoverMp(int value) override { ShowNumber(value, DamageFontType::RecoverMp); }
    void AddOverlay(const GameState& state) override;
    void RemoveOverlay(const GameState& state) override;
    void SetDead(Action<> done) override;

private:
    class Echo;

    void OnMade() override;
    void OnLateFrame() override;
    // Draws its face once more, in front of whoever hides it.
    void ShowFace();
    // If the face and most of the body of the selected unit are hidden, the units in front of it turn
    // translucent.
    void ShineThrough();
    void AddBlot();
    void AddMutantAura();
    void ShowTrace();
    void TintFigure();
    void ShowNumber(int value, DamageFontType type);

    const BattleCrtl& battle;
    BattleCamera& camera;
    stage::Object& numbers;
    stage::Object* blot = nullptr;
    stage::Object* trace = nullptr;      // where it came from, while it may still be put back there
    stage::Sprite* mutantAura = nullptr; // only mutants have one
    std::map<StateIndex, stage::Object*> overlays;
    stage::Rect head; // in the puppet's own coordinates
    Echo* faceGlimpse = nullptr;
    bool shinesThrough = false, givesWay = false;
    float solid = 1;
};
