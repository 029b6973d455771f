#pragma once

#include "Routine.h"
#include "foundation/views/SegmentControl.h"
#include "state/screens/SaveView.h"

struct SaveData;

// The saves to go on with: the player's own and the automatic ones.
class LoadGameCanvas : public ViewOf<LoadGameCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/存档/读取存档Canvas";
    static constexpr bool lasting = true;

    static void ShowView();
    // Makes its many rows ahead of time, one after the other.
    static stage::Routine PreloadView();
    static bool LoadGameCanvasShow() { return GetInstanceActive(); }

private:
    using Previews = SaveView::Previews;
    using Read = std::function<std::unique_ptr<SaveData>()>;

    void OnMade() override;
    bool OnInput() override;
    void LoadSaveView(Previews previewDatas);
    void ShowTab(int tab);
    void ShowWayBack();
    void Choose(const SaveDataPreview& preview, Read read);
    stage::Routine LoadGame(int level, Read read);

    SaveView *saveView = nullptr, *autoSaveView = nullptr;
    SegmentControl* segmentControl = nullptr;
    Previews saves, autoSaves;
    bool isAnyWithoutSlot = false;
    stage::RoutineRun loading;
};
