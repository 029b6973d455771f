#include "ui/party/AssistActorCell.h"

#include "Button.h"
#include "PictureBox.h"
#include "Templates.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "npc/CharacterData.h"

using namespace stage;

void AssistActorCell::OnMade()
{
    Owner().Get<Button>().clicked.Add(
        [this]
        {
            if (CheckOpen())
                Run(callback);
        });
}

void AssistActorCell::ShowView(const GameActor* actor, bool unlock)
{
    open = unlock;
    BindObject(Owner(), "锁").SetActive(!open);
    BindObject(Owner(), "内容").SetActive(open);
    BindObject(Owner(), "加").SetActive(!actor);
    auto& headSprite = Bind<PictureBox>(Owner(), "头像");
    headSprite.Owner().SetActive(actor != nullptr);
    if (actor)
        headSprite.Show("UIResource/头像/" + CharacterData::Of(actor->index)->Look());
}

bool AssistActorCell::CheckOpen()
{
    if (!open)
        ToastManager::ShowToast("助战位未解锁，请前往星图界面解锁！");
    return open;
}
