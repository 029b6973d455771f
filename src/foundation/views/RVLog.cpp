#include "foundation/views/RVLog.h"

#include "foundation/views/AlertViewManager.h"

void RVLog::AddString(const std::string& str)
{
    logString += "\n" + str;
}

void RVLog::Clear()
{
    logString.clear();
}

void RVLog::ShowLogText()
{
    AlertViewManager::ShowAlertView("显示打印信息", logString, "确定", {});
}
