#pragma once

#include "foundation/Action.h"

struct SaveData;

namespace GameParty
{

// Checkpoints in memory, for fights that must not be lost. Going back keeps the player's present choice of
// auto battle and quick slots. The callback gets the checkpoint just before it is loaded; if there is none,
// an alert says so instead.
void TemporarySave();
void SpareSave();
bool HasSpareSave();
// With `showAlert`, which is the default, it loads only once the player has read that the fight is lost.
void TemporaryLoad();
void TemporaryLoad(bool showAlert, Action<SaveData&> callback = {});
// Asks whether to fight again or to go back to the spare checkpoint.
void TemporaryAndSpareLoad(Action<SaveData&> callback = {});

} // namespace GameParty
