#include "ui/party/FetterListView.h"

#include "ui/party/FetterIcon.h"

void FetterListView::OnMade()
{
    fetterIconList = {Owner(), "Prefab/UI/人物信息/羁绊图标"};
}

void FetterListView::ShowFetterList(const std::vector<ActorFetter>& fetterList)
{
    fetterIconList.Show(fetterList,
                        [this](FetterIcon& icon, const ActorFetter& entry)
                        {
                            icon.inheritIcon = inheritIcon;
                            icon.ShowFetter(GameFetter(entry.fetterIndex));
                        });
}
