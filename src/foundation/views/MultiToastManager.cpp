#include "foundation/views/MultiToastManager.h"

#include "Layout.h"
#include "foundation/effects/PoolManager.h"

void MultiToastManager::ShowToast(const std::string& text)
{
    MultiToastManager& manager = GetInstance();
    if (manager.toastTextViews.size() >= maxToastCount)
        return;
    stage::Object* line = PoolManager::GetInstance().GetObjectFromPool("Prefab/UI/Toast提示/ToastTextView");
    if (!line)
        return;
    manager.Show();
    line->MoveTo(stage::BindObject(manager.Owner(), "提示列"), false);
    line->SetActive(false); // one from the pool comes active, and would not grow in
    ToastTextView& view = line->Get<ToastTextView>();
    manager.toastTextViews.emplace_back(view);
    view.ShowText(text, [&manager, &view] { manager.Return(view); });
    stage::RebuildLayout(*line->Parent()); // the pool has moved it
}

void MultiToastManager::Return(ToastTextView& view)
{
    std::erase(toastTextViews, stage::Handle<ToastTextView>(view));
    PoolManager::GetInstance().PushGameObjcetIntoPool(view.Owner());
    if (toastTextViews.empty())
        Hide();
}
