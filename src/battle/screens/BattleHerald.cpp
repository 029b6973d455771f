#include "battle/screens/BattleHerald.h"

#include "Box.h"
#include "Label.h"
#include "Layout.h"
#include "Templates.h"
#include "Time.h"
#include "battle/BattleCrtl.h"
#include "battle/screens/BattlerFigure.h"
#include "foundation/CommonTools.h"

using namespace stage;

static float Strength(float age, float seconds)
{
    constexpr float fading = 0.18f;
    return std::min({1.f, age / fading, (seconds - age) / fading});
}

static Routine ComeAndGo(Box* sign, float seconds)
{
    for (float age = 0; age < seconds; age += Time::FrameSeconds())
    {
        sign->tint.a = Strength(age, seconds);
        co_await NextFrame();
    }
    sign->Owner().SetActive(false);
}

// Just over the life bar of whoever has this head, or the name would seem to belong to somebody behind; but
// below the line of buttons.
static Vec2 PlaceOver(Vec2 head, Vec2 aside)
{
    constexpr float higher = 130, highest = 860;
    const Vec2 place = CommonTools::WorldToCanvasPosition(head) + aside;
    return {place.x, std::min(place.y + higher, highest)};
}

// The little way that a name of this size moves to hide as little as can be of all faces.
static Vec2 ClearOfFaces(Vec2 size, const GameBattler& caster)
{
    const auto hidden = [&, head = BattlerFigure::Of(caster).Top()](Vec2 aside)
    {
        const Vec2 corner = PlaceOver(head, aside) - size * 0.5f;
        float area = 0;
        BattleField::EachAlive(caster, TargetType::Both,
                               [&](const GameBattler& unit)
                               {
                                   const Rect face = BattlerFigure::Of(unit).FaceOnCanvas();
                                   const Rect over = face.Overlap({corner.x, corner.y, size.x, size.y});
                                   area += over.width * over.height;
                               });
        return area;
    };
    constexpr float far = 60, up = 40;
    return std::ranges::min(std::array<Vec2, 6>{{{}, {0, up}, {far, 0}, {-far, 0}, {far, up}, {-far, up}}},
                            {}, hidden);
}

static Routine NameOver(Box* sign, Vec2 head, Vec2 aside)
{
    constexpr float seconds = 1.2f;
    for (float age = 0; age < seconds; age += Time::FrameSeconds())
    {
        sign->tint.a = Strength(age, seconds);
        sign->Owner().position = PlaceOver(head, aside);
        co_await NextFrame();
    }
    sign->Owner().Destroy();
}

static void ShowFor(Object& sign, float seconds)
{
    // Hiding it ends its last showing.
    sign.SetActive(false);
    sign.SetActive(true);
    sign.Run(ComeAndGo(&sign.Get<Box>(), seconds));
}

void BattleHerald::OnMade()
{
    advice = &Bind<Label>(Owner(), "指引");
    listening = {battle.roundStarted.Add(*this, [this] { AnnounceRound(); }),
                 battle.castBegan.Add(*this, [this](GameBattler& caster, const GameSkill& skill)
                                      { AnnounceCast(caster, skill); })};
}

void BattleHerald::OnFrame()
{
    const std::string text = Advice();
    advice->Owner().SetActive(!text.empty());
    if (text != advice->Text())
        advice->SetText(text);
    if (battle.PartyHasFallen() && !std::exchange(toldDefeat, true))
    {
        Proclaim("<color=#ff9a80>败下阵来");
        ShowFor(BindObject(Owner(), "败报"), 2 * bannerSeconds); // the next scene mostly comes sooner
    }
}

void BattleHerald::Proclaim(const std::string& text)
{
    Bind<Label>(Owner(), "回合横幅字").SetText(text);
    ShowFor(BindObject(Owner(), "回合横幅"), bannerSeconds);
}

void BattleHerald::AnnounceRound()
{
    const std::string side = battle.isActorRound ? "<color=#9fe0b8>我方出手" : "<color=#ff9a80>敌方出手";
    Label& plate = Bind<Label>(Owner(), "回合");
    plate.SetText("第" + CommonTools::NumConvertToChinese(battle.round) + "回合　" + side);
    plate.Owner().SetActive(true);
    Proclaim(side);
}

void BattleHerald::AnnounceCast(const GameBattler& caster, const GameSkill& skill)
{
    if (skill.IsAttack())
        return;
    // Each has a sign of its own, since the next cast may begin before this name has been read.
    Object& sign = Templates::Make("Prefab/UI/战斗界面/招名", BindObject(Owner(), "招名层"));
    sign.Get<Label>().SetText(skill.belongItem ? skill.belongItem->Name() : skill.Name());
    RebuildLayout(sign);
    Box& box = sign.Get<Box>();
    sign.Run(NameOver(&box, BattlerFigure::Of(caster).Top(), ClearOfFaces(box.Size(), caster)));
}

std::string BattleHerald::Advice() const
{
    if (!battle.TakesCommands())
        return "";
    const GameBattler* selected = battle.selectBattler;
    if (!selected || selected->actionState != ActionState::WaitForCmd)
        return CommonTools::IsMobile() ? "点一位同伴下令" : "点一位同伴下令，或按 Tab";
    if (!selected->CanAct())
        return selected->Name() + "动弹不得，只能结束行动";
    if (!selected->Controllable())
        return selected->Name() + "不听号令，结束行动后自行出手";
    if (selected->acted)
        return selected->moved
                   ? "脚下未定：<color=#ffd970>结束行动</color>才作数，转看旁人、结束回合便退回原处"
                   : "已经出过招，还可点<color=#8fd0ff>蓝格</color>走位，再结束行动";
    if (!battle.selectSkill && selected->moved)
        return "脚下未定：<color=#ffd970>出招或结束行动</color>才作数，转看旁人、结束回合便退回原处";
    if (!battle.selectSkill)
        return selected->CanMove() ? "点<color=#8fd0ff>蓝格</color>走位，再选一招出手"
                                   : "选一招出手，或结束行动";
    const std::string back = CommonTools::IsMobile() ? "" : "，右键收回";
    if (std::ranges::any_of(battle.castingSquareList,
                            [&](GridPos cell) { return !battle.HitIfAimedAt(cell).empty(); }))
        return "在<color=#ffd970>黄格</color>里点选目标" + back;
    if (!battle.selectSkill->skillData->targetCanEmpty)
        return "这一招够不着人" + back;
    return (battle.castingSquareList.empty() ? "四下无处落脚"
                                             : "在<color=#ffd970>黄格</color>里点选落点，落空也算出手") +
           back;
}
