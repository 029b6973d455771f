#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace stage
{

// The account service on a machine without a store: one local account, made on first
// use and signed in at once; achievements are kept in the data folder. Answers come
// when the frame ends, on the main thread. A new listener replaces the one before.
class Account
{
public:
    struct Answer
    {
        enum Kind
        {
            SignedIn,
            Cancelled,
            Failed
        } kind = SignedIn;
        std::string unionId; // never empty when signed in
        std::string error;
    };

    // Throws when the service can't start.
    static void Initialise(const std::string& clientId, const std::string& clientToken);
    // The account still held from an earlier sign-in, if any.
    static void Current(std::function<void(std::optional<std::string> unionId)> callback);
    static void SignIn(std::function<void(const Answer&)> callback);
    static void SignOut();
    // Set by the game, and called at sign-in. Gets the id that is kept in the data folder, or "" if that is
    // lost; returns the id that the saves there belong to, or "" if they don't tell.
    static inline std::function<std::string(const std::string& kept)> findOwner = [](const std::string& kept)
    {
        return kept;
    };

    // Whether this account may play now: 500 yes, 1001 sign in again, 1030 not at this
    // time of day, 1050 no time left, 1200 the request failed. Told only between StartCompliance and
    // EndCompliance.
    static void ListenToCompliance(std::function<void(int code, const std::string& message)> listener);
    static void StartCompliance(const std::string& unionId);
    static void EndCompliance();

    static void UnlockAchievement(const std::string& id);
    static std::vector<std::string> Achievements();
    // Told once for each new one; the game shows its notice.
    static void ListenToAchievements(std::function<void(const std::string& id)> listener);

    // How the next answers turn out, for tests and for trying the rules.
    struct Fate
    {
        bool initialises = true;
        Answer::Kind signIn = Answer::SignedIn;
        int compliance = 500;
    };
    static void SetFate(const Fate& fate);
    // Sends this code to the compliance listener, as the service may do unasked.
    static void ReportCompliance(int code);

private:
    friend class Stage;
    static void EndFrame();
};

} // namespace stage
