#include "Button.h"
#include "Random.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/telling/InteractiveSelectView.h"
#include "npc/SmallTalk.h"
#include "npc/Talks.h"
#include "npc/Town.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "state/PartyTasks.h"
#include "story/CityPeople.h"
#include "story/Deeds.h"
#include "tasks/Errand.h"
#include "tasks/GameTask.h"

#include <map>
#include <set>

// Whoever has neither a row nor a script answers with an error, and a gap between somebody's rows is enough
// for that.

namespace
{

class Everybody : public Town
{
protected:
    // The variables stand anywhere, not only where a run can bring them: many of them at 0, for most
    // conditions ask whether something has begun.
    static void ShuffleTheStory(int furthest)
    {
        for (const VariableIndex variable : Members<VariableIndex>())
            Story::Set(variable, stage::Random::Int(2) * stage::Random::Int(furthest + 1));
    }
    static std::vector<std::pair<GameCharacter*, CityIndex>> StandingAnywhere()
    {
        std::vector<std::pair<GameCharacter*, CityIndex>> people;
        for (const CityIndex place : Members<CityIndex>())
            for (const int region : {0, 1})
            {
                GameParty::CityIndex() = place;
                GameParty::RegionIndex() = region;
                for (GameCharacter* person : PeoplePresent())
                    people.emplace_back(person, place);
            }
        return people;
    }
    static bool HasScript(CharacterIndex who)
    {
        const Talks& listed = Talks::Listed();
        return listed.scenes.For(who) || listed.questions.For(who) || listed.talks.For(who);
    }
    static std::map<std::string, std::string> WordsAbout(std::string_view subject)
    {
        std::map<std::string, std::string> words;
        for (const auto& [person, place] : StandingAnywhere())
            if (const auto talk = SmallTalk::Of(person->index);
                talk && talk->says.find(subject) != std::string::npos)
                words[std::string(NameOf(person->index)) + ": " + talk->says] = NameOf(place);
        return words;
    }
};

TEST_F(Everybody, HasAnAnswerAtEveryPointOfTheStory)
{
    std::set<std::string_view> met, speechless;
    std::map<std::string, SmallTalk> talks;
    for (int shuffle = 0; shuffle < 600; shuffle++)
    {
        ShuffleTheStory(1 + shuffle % 15);
        for (const auto& [person, place] : StandingAnywhere())
        {
            person->dataValue1 = stage::Random::Int(4);
            met.insert(NameOf(person->index));
            if (const auto talk = SmallTalk::Of(person->index))
                talks.emplace(talk->says, *talk);
            else if (!HasScript(person->index))
                speechless.insert(NameOf(person->index));
        }
    }
    EXPECT_EQ(speechless, std::set<std::string_view>{});
    EXPECT_GE(met.size(), 113u);

    Morning();
    for (const auto& [says, talk] : talks)
        Tell(talk.Tell());
}

// A row of small talk without a condition would silence a script, and a script that gives something and
// forgets SetOwnStory would give it at each visit.
TEST_F(Everybody, TellsTheirOwnStoryOnce)
{
    int questions = 0; // in this visit
    player.interjects = [&]
    {
        if (!driver.Shows("交互选择视图") || questions++ > 0)
            return driver.Click("交互选择按钮"); // the last answer, which leaves
        InteractiveSelectView::GetInstance().SelectButtons().front()->Owner().Get<stage::Button>().Click();
        return true;
    };
    for (const auto& hook : Talks::Listed().talks.list)
    {
        GameCharacter* person = nullptr;
        const auto isHeard = [&]
        {
            return hook.when.Holds() && !SmallTalk::Of(hook.first);
        };
        for (int shuffle = 0; shuffle < 600 && !(person && isHeard()); shuffle++)
        {
            Morning();
            stage::Random::Seed(static_cast<std::uint64_t>(shuffle));
            ShuffleTheStory(1 + shuffle % 15);
            if (shuffle % 2 != 0)
                for (const GameTaskIndex task : Members<GameTaskIndex>())
                    if (stage::Random::Int(3) == 0)
                        GameParty::AcceptTasks().push_back(MakeTask(task));
            person = &Person(hook.first);
            person->dataValue1 = shuffle / 2 % 3;
            person->favorability = 50 * (shuffle % 4);
        }
        EXPECT_TRUE(isHeard()) << NameOf(hook.first) << " never comes to their script";
        GameParty::GainGold(10000);
        std::string before;
        for (int visit = 0; visit < 4; visit++)
        {
            before = State();
            questions = 0;
            Tell(person->behavior().TalkWith());
        }
        EXPECT_TRUE(State() == before) << NameOf(hook.first) << " goes on giving";
    }
}

// People who speak of these subjects must change their words once the story has changed the facts.
TEST_F(Everybody, NoticesWhatTheStoryHasChanged)
{
    using enum VariableIndex;
    const struct
    {
        const char* subject;
        VariableIndex variable;
        int change;
    } turns[] = {
        {"潼关", 圣天教主线, 13},    {"盟主", 参加武林大会, 6}, {"剑柄", 寻找轩辕剑, 4},
        {"赵天龙", 狐姥姥的委托, 5}, {"申屠", 正魔恩怨, 2},     {"师父师娘", 正魔恩怨, 3},
        {"岳掌门", 正魔恩怨, 6},     {"岳千山", 正魔恩怨, 6},   {"李方平", 骷髅兵支线, 7},
        {"魔劫", 最终决战, 7},       {"魔器", 最终决战, 8},     {"结界", 最终决战, 8},
    };
    std::set<std::string> unaware;
    for (int shuffle = 0; shuffle < 100; shuffle++)
    {
        ShuffleTheStory(1 + shuffle % 15);
        for (const auto& [subject, variable, change] : turns)
        {
            Story::Set(variable, change - 1);
            const auto before = WordsAbout(subject);
            Story::Set(variable, change);
            for (const auto& [words, place] : WordsAbout(subject))
                if (before.contains(words))
                    unaware.insert(place + ", " + words);
        }
    }
    EXPECT_EQ(unaware, std::set<std::string>{});
}

TEST_F(Everybody, StandsWhereErrandsLookForThem)
{
    std::set<CharacterIndex> found;
    for (int shuffle = 0; shuffle < 100; shuffle++)
    {
        ShuffleTheStory(1 + shuffle % 15);
        for (const auto& [person, place] : StandingAnywhere())
            if (Errand::CityOf(person->index) == place)
                found.insert(person->index);
    }
    for (const GameTaskIndex index : Members<GameTaskIndex>())
        if (const Errand* errand = Errand::Of(index))
        {
            EXPECT_TRUE(found.contains(errand->client)) << NameOf(index);
            for (const CharacterIndex recipient : errand->to)
                EXPECT_TRUE(found.contains(recipient)) << NameOf(index) << " to " << NameOf(recipient);
        }
}

} // namespace
