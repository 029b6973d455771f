#include "state/screens/SaveView.h"

#include "Button.h"
#include "Label.h"
#include "Layout.h"
#include "PictureBox.h"
#include "foundation/Numbers.h"
#include "foundation/views/KeyWalk.h"
#include "npc/CharacterData.h"
#include "state/GameParty.h"
#include "state/saves/SaveManager.h"
#include "ui/run/DifficultySelectCell.h"

#include <span>

using stage::Bind;
using stage::Label;

void SavePortraitCell::OnMade()
{
    portraitImage = &Bind<stage::PictureBox>(Owner(), "头像");
    levelText = &Bind<Label>(Owner(), "等级");
}

void SavePortraitCell::ShowCharacter(const ActorPreview& actor)
{
    levelText->SetText("Lv." + NumberText(actor.level));
    if (const CharacterData* character = CharacterData::Of(actor.index))
        portraitImage->ShowReduced("UIResource/头像/" + character->Look());
}

void SavePortraitView::OnMade()
{
    cellList = {Owner(), "Prefab/UI/存档/存档头像"};
}

void SavePortraitView::ShowCharacterList(const std::vector<ActorPreview>& gameActors)
{
    cellList.Show(std::span(gameActors).first(std::min(gameActors.size(), maxPortraitCount)),
                  [](SavePortraitCell& cell, const ActorPreview& actor) { cell.ShowCharacter(actor); });
}

void SaveViewCell::OnMade()
{
    indexText = &Bind<Label>(Owner(), "编号");
    timeText = &Bind<Label>(Owner(), "时间");
    goldText = &Bind<Label>(Owner(), "银两");
    prestigeText = &Bind<Label>(Owner(), "声望");
    gameDurationText = &Bind<Label>(Owner(), "时长");
    difficultyText = &Bind<Label>(Owner(), "难度");
    dataView = &stage::BindObject(Owner(), "内容");
    emptyView = &stage::BindObject(Owner(), "空位");
    damagedView = &stage::BindObject(Owner(), "残损");
    newestMark = &stage::BindObject(Owner(), "最新");
    wayBackMark = &stage::BindObject(Owner(), "退路");
    behindMark = &stage::BindObject(Owner(), "落后");
    portraitView = &Bind<SavePortraitView>(Owner(), "队伍");
    Owner().Get<stage::Button>().clicked.Add([this] { Run(callback, *this); });
}

void SaveViewCell::ShowSaveData(const std::optional<SaveDataPreview>& preview, int index,
                                Action<SaveViewCell&> onClick)
{
    previewData = preview;
    callback = std::move(onClick);
    newestMark->SetActive(false);
    indexText->SetText("存档" + NumberText(index + 1));
    dataView->SetActive(preview.has_value());
    emptyView->SetActive(!preview);
    damagedView->SetActive(false);
    wayBackMark->SetActive(preview && preview->isWayBack);
    behindMark->SetActive(preview && preview->isBehind);
    if (!preview)
        return;
    portraitView->ShowCharacterList(preview->actorPreviewList);
    goldText->SetText(NumberText(preview->gold));
    prestigeText->SetText(NumberText(preview->prestige));
    timeText->SetText(GameParty::GetCurrentTimeString(preview->time, false));
    gameDurationText->SetText("游戏时长：" + GameParty::GetGameDurationString(preview->gameDuration));
    difficultyText->SetText(DifficultySelectCell::GetLevelName(preview->level));
    difficultyText->SetColor(DifficultySelectCell::GetLevelColor(preview->level));
}

void SaveViewCell::ShowDamage()
{
    emptyView->SetActive(false);
    damagedView->SetActive(true);
}

void SaveView::OnMade()
{
    saveViewCells = {Owner(), "Prefab/UI/存档/存档Cell"};
}

void SaveView::MakeRow(int index)
{
    if (const auto place = static_cast<std::size_t>(index); place >= saveViewCells.All().size())
        saveViewCells.At(place).Owner().SetActive(false);
}

void SaveView::ShowSlots(const Previews& slots, Action<const SaveViewCell&, int> callback)
{
    ShowSaveView(slots, std::move(callback));
    for (std::size_t i = 0; i < slots.size(); i++)
        if (!slots[i] && SaveManager::IsTaken(static_cast<int>(i)))
            saveViewCells.At(i).ShowDamage();
}

void SaveView::ShowSaveView(const Previews& previewDatas, Action<const SaveViewCell&, int> callback)
{
    int newest = -1;
    std::int64_t newestTime = 0;
    for (int i = 0; const auto& preview : previewDatas)
    {
        saveViewCells.At(static_cast<std::size_t>(i))
            .ShowSaveData(preview, i, [=](SaveViewCell& cell) { Run(callback, cell, i); });
        if (preview && (newest < 0 || preview->saveTime > newestTime))
        {
            newest = i;
            newestTime = preview->saveTime;
        }
        i++;
    }
    saveViewCells.HideFrom(previewDatas.size());
    stage::RebuildLayout(Owner());
    if (newest < 0)
        return;
    SaveViewCell& newestCell = saveViewCells.At(static_cast<std::size_t>(newest));
    newestCell.newestMark->SetActive(!newestCell.previewData->isBehind);
    ScrollToCell(newest);
}

void SaveView::ScrollToCell(int index)
{
    const SaveViewCell& cell = saveViewCells.At(static_cast<std::size_t>(index));
    Owner().Get<ScrollViewNavigation>().Nevigate(cell.Owner().Get<stage::Box>());
    KeyWalk::BeginAt(cell.Owner().Get<stage::Button>());
}
