#pragma once

#include "state/screens/SaveView.h"

// Where to save the running game.
class SaveGameCanvas : public ViewOf<SaveGameCanvas>
{
public:
    static constexpr const char* layout = "Prefab/UI/存档/存档Canvas";
    static constexpr bool lasting = false;

    static void ShowView();

private:
    void OnMade() override;
    bool OnInput() override;
    void LoadSaveView(const SaveView::Previews& previewDatas);
    void SaveGame(int index);

    SaveView* saveView = nullptr;
};
