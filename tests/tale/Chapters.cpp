#include "tale/Chapters.h"

#include "Random.h"
#include "tale/MainRoad.h"
#include "tale/OddJobs.h"
#include "tale/Player.h"
#include "tale/Reckoning.h"
#include "tale/SideRoads.h"
#include "tale/Strength.h"

namespace
{

// Seeds chance anew for each chapter, so that it comes out the same when it is played alone.
void Seed(std::string_view chapter)
{
    const char* wished = std::getenv("TALE_SEED");
    std::uint64_t seed = wished ? std::stoull(wished) : 1;
    for (const char letter : chapter)
        seed = seed * 31 + static_cast<unsigned char>(letter);
    stage::Random::Seed(seed);
}

} // namespace

std::span<const Chapter> Chapters()
{
    // clang-format off
    static constexpr Chapter chapters[] = {
        {"下山", LeaveTheSect},
        {"抚远镇", ChaseTheThieves},
        {"漠北", CrossTheDesert},
        {"黑风寨", HelpTheFrontier},
        {"关外群英", WinTheFrontier},
        {"长安", JoinTheCult},
        {"鼠患", EndThePlague},
        {"圣天教", BreakTheCult},
        {"洛阳街头", MeddleInTheStreet},
        {"正武派", CallOnTheSects},
        {"逆天盟", FindTheRebels},
        {"太玄门", HuntTheHiddenDemons},
        {"骷髅兵", BringTheSoldierHome},
        {"双绝门", CarryTheLetter},
        {"落霞山庄", EscortTheArms},
        {"中原群英", MakeFriendsInThePlains},
        {"武林大会", FightInTheTournament},
        {"同门", FetchTheSect},
        {"江南", GoSouth},
        {"海上寻仙", BorrowABoat},
        {"玄武", KeepPromisesInTheSouth},
        {"青丘宫", WinTheBlade},
        {"罗刹堂", FollowTheStolenGoods},
        {"江南群英", WinTheSouth},
        {"西蜀", CrossTheMountains},
        {"破界珠", FindThePearl},
        {"魔渊", SealTheAbyss},
        {"女娲石", WakeTheCrystals},
        {"神农鼎", FindTheCauldron},
        {"委托", RunErrands},
        {"悬赏", EarnBounties},
        {"正魔大战", StopTheWar},
        {"九黎城", DefendTheDemons},
        {"报仇", AvengeTheSect},
        {"禁地", DefendTheSect},
        {"最终决战", EndIt},
        {"盘点", TakeStock},
    };
    // clang-format on
    return chapters;
}

void BeginTheTale(Player& you)
{
    you.BeginChapter("the title");
    Seed("");
    you.BeginRun("普通");
    you.Save();
}

void PlayChapter(Player& you, const Chapter& chapter)
{
    you.BeginChapter(chapter.name);
    Seed(chapter.name);
    GrowStrong(you);
    chapter.play(you);
    you.SaveQuitAndLoad();
}
