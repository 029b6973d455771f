#include "state/StoreAccountManager.h"

#include "Account.h"
#include "Log.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"
#include "state/StoreTools.h"
#include "state/saves/SaveManager.h"

using stage::Account;
using stage::Log;

namespace
{

enum Code
{
    Allowed = 500,
    SignInAgain = 1001,
    WrongHour = 1030,
    NoTimeLeft = 1050,
    NoAnswer = 1200
};

} // namespace

void StoreAccountManager::SDKInit()
{
    if (initFlag)
        return;
    try
    {
        Account::Initialise(STORE_CLIENT_ID, STORE_CLIENT_TOKEN);
        initFlag = true;
    }
    catch (const std::exception& error)
    {
        ToastManager::ShowToast(std::string("账号服务初始化失败：") + error.what());
    }
}

bool StoreAccountManager::HasAccount()
{
    if (storeAccount.empty())
        StoreInitAndLogin();
    return !storeAccount.empty();
}

void StoreAccountManager::StoreInitAndLogin(Action<> callback)
{
    SDKInit();
    LoginAsync(false, std::move(callback));
}

void StoreAccountManager::LoginAsync(bool relogin, Action<> callback)
{
    const auto signIn = [callback]
    {
        Account::SignIn(
            [callback](const Account::Answer& answer)
            {
                if (answer.kind == Account::Answer::SignedIn)
                {
                    Log::Debug("登录成功，当前用户 ID：", answer.unionId);
                    SignedIn(answer.unionId, callback);
                }
                else if (answer.kind == Account::Answer::Cancelled)
                    Log::Debug("用户取消登录");
                else
                {
                    Log::Debug("登录失败，出现异常：", answer.error);
                    ToastManager::ShowToast("登录失败，出现异常：" + answer.error);
                }
            });
    };
    Account::Current(
        [=](const std::optional<std::string>& held)
        {
            if (!held || relogin)
                return signIn();
            Log::Debug("用户已登录，当前用户 ID：", *held);
            SignedIn(*held, callback);
        });
}

void StoreAccountManager::SignedIn(const std::string& unionId, const Action<>& callback)
{
    storeAccount = StoreTools::userId = unionId;
    if (!StartCompliance())
        return;
    RegisterComplianceCallback();
    Run(callback);
}

bool StoreAccountManager::StartCompliance()
{
    if (storeAccount.empty())
        return false;
    Account::StartCompliance(storeAccount);
    return true;
}

void StoreAccountManager::RegisterComplianceCallback()
{
    Account::ListenToCompliance([](int code, const std::string&) { Hear(code); });
}

void StoreAccountManager::Hear(int code)
{
    Log::Debug("合规认证 code = ", code);
    complianceCode = code;
    switch (code)
    {
    case Allowed:
        Log::Debug("合规认证成功！");
        addictionFlag = false;
        break;
    case SignInAgain:
        LoginAsync(true);
        break;
    case WrongHour:
        ToastManager::ShowToast("当前用户在该时段无法进行游戏！");
        addictionFlag = true;
        break;
    case NoTimeLeft:
        ToastManager::ShowToast("当前用户已无可玩时长！");
        addictionFlag = true;
        break;
    case NoAnswer:
        ToastManager::ShowToast("请求失败，请检查网络及配置是否正常！");
        break;
    }
}

void StoreAccountManager::StoreLogout()
{
    if (storeAccount.empty())
        return;
    Account::EndCompliance();
    Account::SignOut();
    storeAccount.clear();
    StoreTools::userId.clear();
}

void StoreAccountManager::UnlockAchievement(const std::string& achievementId)
{
    Account::UnlockAchievement(achievementId);
}

void StoreAccountManager::ForcedBackToTitle()
{
    if (!addictionFlag || !GameParty::gameStart)
        return;
    const std::string reason =
        complianceCode == WrongHour ? "当前用户无法在当前时段进行游戏，" : "当前用户游戏时长受到限制，";
    AlertViewManager::ShowAlertView("提示", reason + "将自动存档并返回至标题界面！", "确定",
                                    SaveManager::SaveAndGoToTitle);
}
