#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/VariableIndex.h"
#include "story/Deeds.h"
#include "tasks/GameTask.h"

// How some errands of 永安城 end.

using namespace Story;
using enum CharacterIndex;

Script GiveGiftToFengYaLan(GameTaskPtr task)
{
    Say(zud, "冯小姐，这是严公子为你精心准备的礼物，希望你能喜欢！");
    const bool isSuitor = Get(VariableIndex::落花有意流水无情) == 0 && RelationshipWith(严世豪) > 0;
    if (!isSuitor)
    {
        co_await Say(冯雅兰, "礼物我收下了，替我谢谢严公子。");
        co_await GameTask::StepIndexIncrease(task);
        co_return;
    }
    Say(冯雅兰, "谢谢严公子……");
    Say(冯雅兰, "严公子的心意我明白，只是我已心有所属……");
    Say(冯雅兰, "弈少侠能不能帮忙转告严公子，让他不要把心思放在我身上了。");
    if (RelationshipWith(严世豪) < 2)
        Say(冯雅兰, "这话不急着说。等你同他处熟了，由你开口，他也好受些。");
    co_await Say(zud, "好吧，我会将此事转告严公子的……");
    co_await GameTask::StepIndexIncrease(task);
    Accept(GameTaskIndex::落花有意流水无情);
    Set(VariableIndex::落花有意流水无情, 1);
}

Script ThankForToy(GameTaskPtr task)
{
    co_await Say(严世豪, task->difficulty < 2 ? "这玩意，还不错。" : "这玩意，我很喜欢！");
    co_await GameTask::StepIndexIncrease(task);
}
