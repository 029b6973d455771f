#include "state/screens/SaveGameCanvas.h"

#include "Button.h"
#include "Input.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ToastManager.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"
#include "state/saves/SaveManager.h"

void SaveGameCanvas::ShowView()
{
    SaveGameCanvas& view = GetInstance();
    view.Show();
    view.LoadSaveView(SaveManager::GetAllSaveDataPreviews());
}

void SaveGameCanvas::OnMade()
{
    saveView = &stage::Bind<SaveView>(Owner(), "存档列表");
    stage::OnClick(Owner(), "关闭", [this] { GoBack(); });
}

bool SaveGameCanvas::OnInput()
{
    return HideOrWalk(stage::Input::ActionDown("Cancel"));
}

void SaveGameCanvas::LoadSaveView(const SaveView::Previews& previewDatas)
{
    saveView->ShowSlots(previewDatas, [this](const SaveViewCell&, int index) { SaveGame(index); });
    if (const int own = GameParty::partyData->saveIndex; own >= 0 && own < SaveManager::maxSaveCount)
        saveView->ScrollToCell(own);
}

void SaveGameCanvas::SaveGame(int index)
{
    const auto save = [view = stage::Handle(*this), index]
    {
        const bool saved = SaveManager::SaveGame(index);
        ToastManager::ShowToast(saved ? "保存成功！" : "保存失败！");
        if (saved && view)
            view->GoBack();
    };
    if (SaveManager::IsTaken(index))
        AlertViewManager::ShowAlertView("提示", "确定覆盖当前存档？", "确定", save, "取消");
    else
        save();
}
