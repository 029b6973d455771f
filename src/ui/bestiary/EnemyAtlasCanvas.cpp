#include "ui/bestiary/EnemyAtlasCanvas.h"

#include "Box.h"
#include "Button.h"
#include "Figure.h"
#include "Input.h"
#include "Label.h"
#include "ScrollView.h"
#include "config/names/ShortcutType.h"
#include "content/EnemyData.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/SegmentControl.h"
#include "state/progress/Bestiary.h"
#include "ui/bestiary/EnemyAtlasAttributeView.h"
#include "ui/bestiary/EnemyAtlasCell.h"
#include "ui/bestiary/EnemyAtlasDropView.h"
#include "ui/bestiary/EnemyAtlasSkillView.h"

using namespace stage;

void EnemyAtlasCanvas::ShowEnemyAtlas()
{
    EnemyAtlasCanvas& view = GetInstance();
    view.ListKinds();
    view.Show();
    view.scrollView->SetPosition({0, 1});
    if (view.enemyDataList.empty())
        return;
    KeyWalk::BeginAt(view.enemyAtlasCells.At(0).Owner().Get<Button>());
    view.Owner().Run(view.SelectTheFirst());
}

// Shows the list two frames before the details, which take as long to make as the list.
Routine EnemyAtlasCanvas::SelectTheFirst()
{
    BindObject(Owner(), "详情").SetActive(false);
    co_await NextFrame();
    co_await NextFrame();
    segmentControl->SetSegmentIndex(0);
}

void EnemyAtlasCanvas::OnMade()
{
    scrollView = &Bind<ScrollView>(Owner(), "群敌");
    enemyAtlasCells = {scrollView->Owner(), "Prefab/UI/敌人图鉴/敌人图鉴Cell"};
    segmentControl = &scrollView->Content().Add<SegmentControl>();
    segmentControl->startReset = false;
    segmentControl->segmentCallback = [this](int index)
    {
        ShowDetails(index);
    };
    OnClick(Owner(), "关闭", [this] { Hide(); });
}

bool EnemyAtlasCanvas::OnInput()
{
    return HideOrWalk(Input::ActionDown("Cancel") ||
                      ShortcutKeyManager::CheckKeysDown(ShortcutType::EnemyAtlas));
}

void EnemyAtlasCanvas::OnLateFrame()
{
    // The list may still scroll in this frame, so cells within the margin count as in view.
    constexpr float margin = 150;
    const Box& opening = scrollView->Viewport().Get<Box>();
    const Vec2 middle = scrollView->Content().Place().Inverse()(opening.SceneCentre());
    for (std::size_t i = 0; i < enemyDataList.size(); i++)
    {
        EnemyAtlasCell& cell = *enemyAtlasCells.All()[i];
        const float reach = (opening.Size().y + cell.Owner().Get<Box>().Size().y) / 2 + margin;
        cell.SetInView(std::abs(cell.Owner().position.y - middle.y) < reach);
    }
}

void EnemyAtlasCanvas::ListKinds()
{
    enemyDataList = Bestiary::ListedKinds();
    int met = 0;
    enemyAtlasCells.Show(enemyDataList,
                         [&](EnemyAtlasCell& cell, const EnemyData* kind)
                         {
                             met += Bestiary::IsMet(*kind);
                             cell.ShowEnemy(Bestiary::IsMet(*kind) ? kind : nullptr);
                             if (!cell.Owner().Find<SegmentButton>())
                                 segmentControl->AddSegmentButton(cell.Owner().Add<SegmentButton>());
                         });
    Bind<Label>(Owner(), "见闻")
        .SetText("已遇 " + std::to_string(met) + "/" + std::to_string(enemyDataList.size()));
}

void EnemyAtlasCanvas::ShowDetails(int index)
{
    const bool listed = index >= 0 && index < std::ssize(enemyDataList);
    const EnemyData* kind = listed ? enemyDataList[static_cast<std::size_t>(index)] : nullptr;
    const bool met = kind && Bestiary::IsMet(*kind);
    Object& details = BindObject(Owner(), "详情");
    details.SetActive(met);
    BindObject(Owner(), "未曾谋面").SetActive(!met);
    if (!met)
        return;
    if (details.Children().empty())
        Templates::Make("Prefab/UI/敌人图鉴/敌人详情", details);
    Bind<Figure>(details, "全身").Dress(kind->look);
    Bind<Label>(details, "大名").SetText(kind->battlerName);
    Bind<Label>(details, "来路")
        .SetText(std::string(kind->GradeString()) + " · " + std::string(NameOf(kind->role)));
    Bind<EnemyAtlasAttributeView>(details, "属性").ShowEnemy(*kind);
    Bind<EnemyAtlasSkillView>(details, "技能").ShowEnemy(*kind);
    Bind<EnemyAtlasDropView>(details, "掉落").ShowEnemyDropItems(*kind);
}
