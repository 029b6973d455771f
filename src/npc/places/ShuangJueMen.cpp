#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ItemConfig.h"
#include "npc/SmallTalk.h"
#include "state/StoreTools.h"
#include "state/StoryGains.h"
#include "story/Deeds.h"
#include "story/screens/CitySceneManager.h"

// 双绝门 in 即墨城, the sect of the hero's father.

using namespace Story;
using enum CharacterIndex;

// Off to the tournament. CheckCityEvent starts the script of 正武派, which begins with the same picture.
Script TalkWithFengYunYang()
{
    co_await SayAndStay(封云扬,
                        OwnStoryOf(封夫人) == 0
                            ? "长风，大会的日子近了。你[婶婶]还有话同你说，听完了，就随我去[洛阳城]吧。"
                            : "长风，大会的日子近了。行装兵刃都打点好，就随我去[洛阳城]吧。");
    if (co_await Choose("已经准备好了", "还没准备好") != 0)
        co_return;
    if (co_await PutOff(封云扬, "不急。这台上打一场，抵得过三年苦练。谁的火候到了，先安心突破，我等着。"))
        co_return;
    SpareCheckpoint();
    co_await Overlay("一行人赶到了洛阳，随后到了武林大会的日子，\n各派齐聚正武派中……", "厅堂/正武派");
    Set(VariableIndex::参加武林大会, 2);
    MoveTo(CityIndex::洛阳城, 1);
    CitySceneManager::CheckCityEvent();
}

Script TalkWithFengFuRen()
{
    Stand({zud}, {封夫人});
    Say(封夫人, "过来，让婶婶瞧瞧。当年你爹、你封师叔和我们一帮师兄妹，就在这院里练功。");
    Say(封夫人, "数你爹最皮，也最懒。我爹罚他跪香，他把香掐去半截，倒头便睡。");
    Say(封夫人, "可也怪，天大的事，只要他扛着枪往前头一站，大伙儿心里就踏实了。");
    Say(封夫人, "唉……一晃二十年了。");
    co_await Say(封夫人, "瞧我，光顾着说。你头一遭回家，连份礼都没给你备下。");
    ShowHandOver(封夫人, zud, ItemIndex::南宫琳的吊坠);
    co_await Say(封夫人, "这枚吊坠你收着，上头刻着我的闺名。不是给你戴的，将来有了心上的姑娘，替婶婶给她。");
    co_await Receive(MakeItem(ItemIndex::南宫琳的吊坠));
    SetOwnStory(封夫人, 1);
    StoreTools::UnlockAchievement(AchievementID::同心吊坠);
}

// After the sect has fallen.
Script TalkWithWangYujie()
{
    Say(王煜杰, "我是师父从雪地里捡回来的。别人说师门，我说家。");
    Say(王煜杰, "今早做饭，又淘了一大锅米。如今就剩我和玲露师姐了，我只有她一个亲人。");
    const bool avenged = Get(VariableIndex::正魔恩怨) >= 5;
    co_await Say(王煜杰, avenged ? "弈师兄，替我照看她。仇是报了，可活着的人，比报仇要紧。"
                                 : "弈师兄，替我照看她。仇报不报得成都好，你们要活着回来。");
    constexpr int level = 5, grade = 4, gaveAll = 2;
    StoryGains::DrawAsBefore();
    const ItemIndex stone = ItemConfig::GetRandomSoulStoneIndex(level, grade);
    ShowHandOver(王煜杰, zud, stone);
    co_await Say(王煜杰, "我武功不济，帮不上忙。这些是我攒下的，你们兴许用得着。");
    co_await Receive({.items = {MakeItem(stone), MakeItem(ItemIndex::魂石核心, 10)}});
    SetOwnStory(王煜杰, gaveAll);
}
