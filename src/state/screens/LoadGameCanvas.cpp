#include "state/screens/LoadGameCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Layout.h"
#include "config/SystemConfig.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/LoadingCanvas.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"

#include <algorithm>

static constexpr const char* unreadable = "存档数据异常！";

void LoadGameCanvas::ShowView()
{
    LoadGameCanvas& view = GetInstance();
    view.Show();
    view.LoadSaveView(SaveManager::GetAllSaveDataPreviews());
}

stage::Routine LoadGameCanvas::PreloadView()
{
    const stage::Handle<LoadGameCanvas> view(GetInstance());
    for (int row = 0; row < SaveManager::maxSaveCount; row++)
        for (SaveView* LoadGameCanvas::* list : {&LoadGameCanvas::saveView, &LoadGameCanvas::autoSaveView})
        {
            (view.Get()->*list)->MakeRow(row);
            co_await stage::NextFixedStep();
            if (!view)
                co_return;
        }
}

void LoadGameCanvas::OnMade()
{
    saveView = &stage::Bind<SaveView>(Owner(), "存档列表");
    autoSaveView = &stage::Bind<SaveView>(Owner(), "自动存档列表");
    segmentControl = &stage::Bind<SegmentControl>(Owner(), "页签");
    segmentControl->startReset = false;
    segmentControl->AddButtonsOf(segmentControl->Owner());
    segmentControl->segmentCallback = [this](int tab)
    {
        ShowTab(tab);
    };
    stage::OnClick(Owner(), "关闭", [this] { GoBack(); });
}

bool LoadGameCanvas::OnInput()
{
    // The list still shows while the save is loaded, and a second press of the key would load it again.
    return loading.Running() || HideOrWalk(stage::Input::ActionDown("Cancel"));
}

// Whether a slot is as far as an autosave. Leaving right after saving makes an autosave of the same moment,
// which is no further.
static bool HoldsAsMuch(const SaveDataPreview& save, const SaveDataPreview& automatic)
{
    constexpr int moment = 30; // seconds of play
    return save.saveTime >= automatic.saveTime ||
           std::abs(automatic.gameDuration - save.gameDuration) < moment;
}

// For each run with an autosave that is further than all its slots, marks the newest slot. That needn't be
// the newest autosave: the player may have gone back to a slot since. True if the player may look for a run
// that has no slot: the one played last, or one that lasted longer than a first try.
static bool TellOfAutosaves(const std::vector<SaveDataPreview>& autoSaves, SaveView::Previews& saves)
{
    constexpr int firstTry = 300; // seconds of play
    bool isAnyWithoutSlot = false;
    for (const SaveDataPreview& automatic : autoSaves)
    {
        SaveDataPreview* newest = nullptr;
        bool isHeld = false;
        for (auto& save : saves)
            if (save && save->uuid == automatic.uuid)
            {
                isHeld |= HoldsAsMuch(*save, automatic);
                if (!newest || save->saveTime > newest->saveTime)
                    newest = &*save;
            }
        if (newest)
            newest->isBehind |= !isHeld;
        else
            isAnyWithoutSlot |= automatic.uuid == autoSaves.front().uuid || automatic.gameDuration > firstTry;
    }
    return isAnyWithoutSlot;
}

void LoadGameCanvas::LoadSaveView(Previews previewDatas)
{
    stage::RebuildLayout(Owner());
    saves = std::move(previewDatas);
    const auto newest = SaveManager::GetAutoSaveDataPreivews();
    autoSaves.assign(newest.begin(), newest.end());
    isAnyWithoutSlot = TellOfAutosaves(newest, saves);
    autoSaves.resize(std::max<std::size_t>(autoSaves.size(), SaveManager::maxSaveCount));
    segmentControl->SetSegmentIndex(0);
}

void LoadGameCanvas::ShowTab(int tab)
{
    const bool slots = tab == 0;
    saveView->Owner().SetActive(slots);
    autoSaveView->Owner().SetActive(!slots);
    stage::BindObject(Owner(), "近况").SetActive(slots && isAnyWithoutSlot);
    if (slots)
        saveView->ShowSlots(saves,
                            [this](const SaveViewCell& cell, int index)
                            {
                                if (cell.previewData)
                                    Choose(*cell.previewData,
                                           [index] { return SaveManager::GetSaveData(index); });
                                else if (SaveManager::IsTaken(index))
                                    ToastManager::ShowToast(unreadable);
                            });
    else
    {
        autoSaveView->ShowSaveView(autoSaves,
                                   [this](const SaveViewCell& cell, int)
                                   {
                                       if (cell.previewData)
                                           Choose(*cell.previewData, [preview = *cell.previewData]
                                                  { return SaveManager::GetAutoSaveData(preview); });
                                   });
        ShowWayBack();
    }
}

// In a rift, scrolls to the save that leads out of it, which the player is probably looking for.
void LoadGameCanvas::ShowWayBack()
{
    const GamePartyData& party = *GameParty::partyData;
    const auto wayBack = std::ranges::find_if(
        autoSaves, [&](const auto& save) { return save && save->isWayBack && save->uuid == party.uuid; });
    if (party.IsInRift() && wayBack != autoSaves.end())
        autoSaveView->ScrollToCell(static_cast<int>(wayBack - autoSaves.begin()));
}

void LoadGameCanvas::Choose(const SaveDataPreview& preview, Read read)
{
    if (preview.vesion < 1)
    {
        ToastManager::ShowToast("该存档版本过于老旧，无法正常游戏！");
        return;
    }
    const auto load = [this, level = preview.level, read = std::move(read)]
    {
        SaveManager::SaveAndLeave("自动存档失败，确定要读取其他进度？",
                                  [this, level, read] { loading = Owner().Run(LoadGame(level, read)); });
    };
    if (preview.userId == GameParty::CurrentUserId() || SystemConfig::CloseLoadTips())
    {
        load();
        return;
    }
    AlertViewManager::ShowAlertView(
        "提示", "当前存档非当前账号创建，通关产生的继承点当前账号将无法使用！确定继续？", "继续",
        [load]
        {
            SystemConfig::SetCloseLoadTips(true);
            load();
        },
        "取消");
}

// Waits until the loading screen shows, because the reading holds up the frames.
stage::Routine LoadGameCanvas::LoadGame(int level, Read read)
{
    LoadingCanvas::LoadingStart();
    co_await stage::NextFixedStep();
    // Pieces that were saved without affixes draw them while the save is read, by the party's difficulty. So
    // that has to be the save's.
    const int former = std::exchange(GameParty::partyData->level, level);
    std::unique_ptr<SaveData> save = read();
    GameParty::partyData->level = former;
    if (!save)
    {
        LoadingCanvas::LoadingEnd();
        ToastManager::ShowToast(unreadable);
        co_return;
    }
    co_await stage::NextFixedStep();
    GameParty::StartGame(std::move(save));
    co_await HideOnArrival();
}
