#include "state/screens/AchievementNotice.h"

#include "Account.h"
#include "Label.h"
#include "Settings.h"
#include "Time.h"
#include "battle/BattleField.h"
#include "config/Names.h"
#include "config/Table.h"
#include "foundation/telling/Script.h"
#include "foundation/views/CoversWords.h"

#include <algorithm>

using stage::Bind;

namespace
{

constexpr float slideSeconds = 0.35f, staySeconds = 3;
constexpr float slideLength = -900; // out of the view

struct Title
{
    AchievementID achievement{};
    std::string words;
};

std::string_view TitleOf(AchievementID achievement)
{
    static const auto titles =
        ReadTable<Title>("achievements", {{Key("name"), &Title::achievement}, {"title", &Title::words}});
    const auto title = std::ranges::find(titles, achievement, &Title::achievement);
    return title == titles.end() ? NameOf(achievement) : title->words;
}

const ReadAtStart atStart([] { TitleOf({}); });

AchievementID Achievement(const std::string& id)
{
    return static_cast<AchievementID>(std::atoi(id.c_str()));
}

// The setting exists until the player has been told of the achievement.
std::string StoreKey(const std::string& id)
{
    return "achievementToTell" + id;
}

} // namespace

void AchievementNotice::TellTheRest()
{
    for (const std::string& id : stage::Account::Achievements())
        if (stage::Settings::GetInt(StoreKey(id)) > 0)
            Tell(id);
}

void AchievementNotice::Tell(const std::string& id)
{
    if (TitleOf(Achievement(id)).empty())
        return;
    stage::Settings::SetInt(StoreKey(id), 1);
    AchievementNotice& notice = GetInstance();
    notice.waiting.push_back(id);
    if (notice.waiting.size() > 1)
        return;
    notice.Show();
    notice.Owner().Run(notice.ShowAll());
}

void AchievementNotice::OnMade()
{
    sheet = &stage::BindObject(Owner(), "成就");
    nameText = &Bind<stage::Label>(Owner(), "名称");
}

// During a story the notice could give away what comes, such as a name; in a battle it could hide somebody,
// and on a screen its words.
static bool HasToWait(stage::Object& sheet)
{
    return Script::Running() || BattleField::Current() || CoversWordsOfAScreen(sheet);
}

stage::Routine AchievementNotice::ShowAll()
{
    const float place = sheet->position.x;
    while (!waiting.empty())
    {
        nameText->SetText(std::string(TitleOf(Achievement(waiting.front()))));
        for (float time = 0; time < 2 * slideSeconds + staySeconds;)
        {
            const float left = 2 * slideSeconds + staySeconds - time;
            const float out = 1 - std::clamp(std::min(time, left) / slideSeconds, 0.f, 1.f);
            sheet->position.x = place;
            sheet->SetActive(!HasToWait(*sheet));
            sheet->position.x += slideLength * out * out;
            co_await stage::NextFrame();
            if (sheet->Active())
                time += stage::Time::FrameSeconds();
        }
        sheet->position.x = place;
        stage::Settings::Delete(StoreKey(waiting.front()));
        waiting.pop_front();
    }
    Hide();
}
