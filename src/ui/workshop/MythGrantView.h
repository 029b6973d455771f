#pragma once

#include "ui/workshop/WorkView.h"

// Lets a piece of myth, or the one that lives in another piece, live in an ordinary piece of its type. A
// wearer who can't wear that any more takes it off.
class MythGrantView : public WorkView
{
private:
    bool Accepts(Slot slot, const GameItemPtr& item, bool showToast) const override;
    bool CheckTargetItem(const GameItem& item, bool showToast) const;
    bool CheckMythItem(const GameItem& item, bool showToast) const;
    bool ShowWork() override;
    void Work() override;
    void OnGranted();
};
