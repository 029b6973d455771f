#include "config/names/CharacterIndex.h"
#include "config/names/VariableIndex.h"
#include "story/Deeds.h"
#include "tasks/GameTask.h"

// How an errand of 泾阳城 ends.

using namespace Story;
using enum CharacterIndex;

// Once the hero has seen the cult at work, he can't hold his tongue.
Script WarnOfTheCult(GameTaskPtr task)
{
    co_await Say(王天霸, "干得不错！有了这些东西，我就有机会加入圣天教了。");
    if (Get(VariableIndex::圣天教主线) >= 1)
    {
        Say(zud, "圣天教也许并没有你想象中的那么神，加入圣天教解决不了任何问题。");
        if (Get(VariableIndex::圣天教主线) >= 13)
            Say(zud, "何况那位圣主，已经关在长安大牢里了。");
        Say(王天霸, "哼，你懂什么？不要给我胡说，我的事不需要你指手画脚！");
        co_await Say(zud, "……");
    }
    co_await GameTask::StepIndexIncrease(task);
}
