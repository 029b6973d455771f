#pragma once

#include "foundation/Action.h"

#include <string>

// The player's account, and the legal limits on when and how long minors may play.
class StoreAccountManager
{
public:
    // Empty without an account.
    static const std::string& StoreUserId() { return storeAccount; }
    static inline int complianceCode = 0;
    // The rules forbid to play now.
    static inline bool addictionFlag = false;

    // Whether somebody is signed in. If not, it starts the sign-in; the caller has to ask again later.
    static bool HasAccount();

    static void SDKInit();
    // The callback comes only after a successful sign-in.
    static void StoreInitAndLogin(Action<> callback = {});
    // Signs in with the account that is held. If there is none, or with `relogin`, the player is asked.
    static void LoginAsync(bool relogin, Action<> callback = {});
    static bool StartCompliance();
    static void RegisterComplianceCallback();
    // So far only tests call it.
    static void StoreLogout();
    // By its number. StoreTools takes its name.
    static void UnlockAchievement(const std::string& achievementId);

    // Once the rules forbid to play, tells the player so, then saves the run and returns to the title. To be
    // called only in frames in which nothing else waits for the player, or the messages pile up.
    static void ForcedBackToTitle();

private:
    static void SignedIn(const std::string& unionId, const Action<>& callback);
    static void Hear(int code);

    static inline std::string storeAccount;
    static inline bool initFlag = false;
};
