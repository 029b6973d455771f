#include "Account.h"

#include "Files.h"
#include "Guarded.h"
#include "Log.h"

#include <algorithm>
#include <random>
#include <sstream>
#include <stdexcept>

namespace stage
{

namespace
{

constexpr const char* accountFile = "account.txt";
constexpr const char* achievementFile = "achievements.txt";
constexpr std::string_view idDigits = "0123456789abcdef";
constexpr std::size_t idLength = 32;

struct State
{
    Account::Fate fate;
    std::string held;
    bool compliance = false;
    std::function<void(int, const std::string&)> complianceListener;
    std::function<void(const std::string&)> achievementListener;
    std::vector<std::function<void()>> answers;
};

State& TheState()
{
    static State state;
    return state;
}

void AnswerLater(std::function<void()> answer)
{
    TheState().answers.push_back(std::move(answer));
}

// The id that the text holds, or "" if it is anything else. An editor may have added a line end.
std::string IdIn(std::string text)
{
    text.erase(text.find_last_not_of("\r\n") + 1);
    const bool wellFormed = text.size() == idLength && text.find_first_not_of(idDigits) == std::string::npos;
    return wellFormed ? text : "";
}

std::string NewId()
{
    std::random_device device;
    std::string id;
    while (id.size() < idLength)
        id += idDigits[device() % idDigits.size()];
    return id;
}

// Renames the account file instead of deleting it: finished runs may belong to the id in it, and it can be
// brought back by hand.
void SetAside(const char* as)
{
    Files::Rename(accountFile, std::string(accountFile) + as);
}

// The id of the local account, kept from one start to the next. If it can't be stored, it holds until the
// program ends.
std::string LocalId()
{
    static std::string id;
    const std::string stored = IdIn(Files::Read(accountFile).value_or(""));
    if (!stored.empty())
        id = stored;
    else if (Files::Exists(accountFile))
    {
        Log::Warning(accountFile, " holds no id, and is set aside");
        SetAside(".broken");
    }
    // Asked only while nobody is signed in: the account mustn't change in the middle of a run.
    const std::string owner = TheState().held.empty() ? IdIn(Account::findOwner(id)) : "";
    if (!owner.empty() && owner != id)
    {
        if (!stored.empty())
        {
            Log::Warning("the account ", stored, " has nothing here, and gives way to ", owner,
                         ", whose files these are");
            SetAside(".former");
        }
        id = owner;
    }
    if (id.empty())
        id = NewId();
    if (id != stored)
        Files::Write(accountFile, id);
    return id;
}

} // namespace

void Account::Initialise(const std::string&, const std::string&)
{
    if (!TheState().fate.initialises)
        throw std::runtime_error("account service can't be reached");
}

void Account::Current(std::function<void(std::optional<std::string>)> callback)
{
    AnswerLater([callback = std::move(callback), held = TheState().held]
                { callback(held.empty() ? std::nullopt : std::optional(held)); });
}

void Account::SignIn(std::function<void(const Answer&)> callback)
{
    Answer answer{TheState().fate.signIn, {}, {}};
    if (answer.kind == Answer::SignedIn)
        Files::WhileLocked([&] { answer.unionId = TheState().held = LocalId(); });
    if (answer.kind == Answer::Failed)
        answer.error = "account service can't be reached";
    AnswerLater([callback = std::move(callback), answer] { callback(answer); });
}

void Account::SignOut()
{
    TheState().held.clear();
    TheState().compliance = false;
}

void Account::ListenToCompliance(std::function<void(int, const std::string&)> listener)
{
    TheState().complianceListener = std::move(listener);
}

void Account::StartCompliance(const std::string&)
{
    TheState().compliance = true;
    ReportCompliance(TheState().fate.compliance);
}

void Account::EndCompliance()
{
    TheState().compliance = false;
}

void Account::ReportCompliance(int code)
{
    AnswerLater(
        [code]
        {
            if (const auto listener = TheState().complianceListener; listener && TheState().compliance)
                listener(code, {});
        });
}

std::vector<std::string> Account::Achievements()
{
    std::vector<std::string> ids;
    std::istringstream lines(Files::Read(achievementFile).value_or(""));
    for (std::string line; std::getline(lines, line);)
        if (!line.empty())
            ids.push_back(line);
    return ids;
}

void Account::UnlockAchievement(const std::string& id)
{
    bool isNew = false;
    // Another process of the game may unlock an achievement at this moment.
    Files::WhileLocked(
        [&]
        {
            const std::vector<std::string> ids = Achievements();
            isNew = !id.empty() && std::ranges::find(ids, id) == ids.end();
            std::string text;
            for (const std::string& each : ids)
                text += each + "\n";
            if (isNew)
                Files::Write(achievementFile, text + id + "\n");
        });
    if (!isNew)
        return;
    AnswerLater(
        [id]
        {
            if (const auto listener = TheState().achievementListener)
                listener(id);
        });
}

void Account::ListenToAchievements(std::function<void(const std::string&)> listener)
{
    TheState().achievementListener = std::move(listener);
}

void Account::SetFate(const Fate& fate)
{
    TheState().fate = fate;
}

void Account::EndFrame()
{
    const auto answers = std::move(TheState().answers);
    TheState().answers.clear();
    for (const auto& answer : answers)
        Guarded("an answer", "account service", answer);
}

} // namespace stage
