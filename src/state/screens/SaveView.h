#pragma once

#include "foundation/views/ScrollViewNavigation.h"
#include "foundation/views/View.h"
#include "state/saves/SaveDataPreview.h"

#include <optional>

namespace stage
{
class Label;
class PictureBox;
} // namespace stage

// A companion's face and level.
class SavePortraitCell : public stage::Component
{
public:
    void ShowCharacter(const ActorPreview& actor);

private:
    void OnMade() override;
    stage::PictureBox* portraitImage = nullptr;
    stage::Label* levelText = nullptr;
};

// The faces of the party's first five members.
class SavePortraitView : public stage::Component
{
public:
    static constexpr std::size_t maxPortraitCount = 5;
    void ShowCharacterList(const std::vector<ActorPreview>& gameActors);

private:
    void OnMade() override;
    CellList<SavePortraitCell> cellList;
};

// One save in the list, or an empty slot.
class SaveViewCell : public stage::Component
{
public:
    void ShowSaveData(const std::optional<SaveDataPreview>& previewData, int index,
                      Action<SaveViewCell&> callback);
    // In place of an empty slot: there is a save, but it can't be read.
    void ShowDamage();
    std::optional<SaveDataPreview> previewData;
    stage::Object* newestMark = nullptr;

private:
    void OnMade() override;
    stage::Label *indexText = nullptr, *timeText = nullptr, *goldText = nullptr, *prestigeText = nullptr,
                 *gameDurationText = nullptr, *difficultyText = nullptr;
    stage::Object *dataView = nullptr, *emptyView = nullptr, *damagedView = nullptr;
    stage::Object *wayBackMark = nullptr, *behindMark = nullptr;
    SavePortraitView* portraitView = nullptr;
    Action<SaveViewCell&> callback;
};

// The scrolling list of slots or autosaves, with a row for each. The newest is marked and comes into view.
class SaveView : public stage::Component
{
public:
    using Previews = std::vector<std::optional<SaveDataPreview>>;

    void ShowSaveView(const Previews& previewDatas, Action<const SaveViewCell&, int> callback);
    // The same, and whichever slot holds a save that can't be read is shown as damaged, not as empty.
    void ShowSlots(const Previews& slots, Action<const SaveViewCell&, int> callback);
    void ScrollToCell(int index);
    // Makes the row before a list needs it, so that opening it is quick.
    void MakeRow(int index);

private:
    void OnMade() override;
    CellList<SaveViewCell> saveViewCells;
};
