#include "foundation/views/MessageShowManager.h"

#include "Button.h"
#include "Label.h"

void MessageShowManager::OnMade()
{
    stage::OnClick(Owner(), "关闭", [this] { OnClickExit(); });
}

MessageShowManager& MessageShowManager::Show(const std::string& message)
{
    MessageShowManager& manager = GetInstance();
    manager.View::Show();
    manager.ShowMessage(message);
    return manager;
}

void MessageShowManager::ShowMessage(const std::string& message)
{
    stage::Bind<stage::Label>(Owner(), "文字").SetText(message);
}
