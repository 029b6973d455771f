#include "dungeon/Arrival.h"

#include "config/GameConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/AudioPlayer.h"
#include "npc/GameCharacter.h"
#include "state/PartyMembers.h"
#include "story/Deeds.h"

using namespace Story;
using enum CharacterIndex;

static Script ExplainDungeons()
{
    const CharacterIndex leader =
        GameParty::GameCharacters().empty() ? zud : GameParty::GameCharacters().front()->index;
    Say(leader, "副本中击杀敌人会获得奖励进度，" +
                    GameConfig::GetConspicuousText("击杀精英和BOSS获得的奖励进度更多") + "。");
    Say(leader, "奖励进度每增加100%，通关后可以获得的[翻牌次数将额外增加一次]。");
    Say(leader, "副本中每次战斗完[不会自动恢复状态]，移动到泉水区块可以进行状态恢复。");
    Say(leader, "如战斗力不足时建议[优先前往增益区块]获取增益状态，增益状态将在战斗中生效直到退出副本为止。");
    co_await Say(leader,
                 "副本中每次移动到[未到达过的区块时将消耗一点体力]，当体力小于等于0时将无法进入副本。");
    Set(VariableIndex::副本提示, 1);
}

static Script MeetTheRearGuard()
{
    Stand({zud, 顾梦瑶}, {皇甫川});
    Wear(皇甫川, "裹伤");
    Say(皇甫川, "你们来得有些晚啊，青阳师兄和曦月师太已经带着弟子去前面开路了。");
    co_await Say(皇甫川, "我负责掩护你们，放心去吧！");
    Set(VariableIndex::最终决战, 5);
}

static Script OverhearLuoYu()
{
    AudioPlayer::GetBGM_Palyer().Pause();
    Stand({洛羽}, {炎舞});
    co_await Overlay("就在众人进入蝎子洞时，在蝎子洞的某处地方……", 0, 0.5f, 1);
    AudioPlayer::PlayBGM("环境音/被敌人包围", 1.5f, 2, 6);
    AudioPlayer::GetBGM_Palyer().Resume();
    Say(洛羽, "你要的东西就在前面，不过那里有许多毒蝎聚集，你们得找人把毒蝎清理掉。");
    Say(炎舞, "这毒蝎可真是难缠啊，我看还是你去帮我们把毒蝎引开吧~");
    Say(洛羽, "……");
    Say(炎舞, "怎么？你不愿意？");
    Say(洛羽, "……好……我去……但事成之后，你一定要放过黄土村的村民。");
    Say(炎舞, "这我不是进来之前就答应过你吗？怎么？怕我不守承诺？我们魔族可不像某些人一样那么无耻……");
    Say(炎舞, "放心，那些村民对我们没有任何威胁，我都懒得动手，不过嘛，比起那些村民，你更应该担心你自己~");
    Set(VariableIndex::救洛羽, 1);
    co_await Say(炎舞, "你能不能活着出去，可不好说啊~");
    AudioPlayer::PlayBGM(AudioPlayer::NextBGM(SecretPlace::themes));
}

Script TellOnArrival(SecretPlace place)
{
    if (Get(VariableIndex::副本提示) == 0)
        co_await ExplainDungeons();
    const int finale = Get(VariableIndex::最终决战);
    if (place.index == SecretPlaceIndex::西蜀_魔渊 && (finale == 3 || finale == 4))
        co_await MeetTheRearGuard();
    else if (place.index == SecretPlaceIndex::关外_蝎子洞 && HasTask(GameTaskIndex::救洛羽) &&
             Get(VariableIndex::救洛羽) == 0)
        co_await OverhearLuoYu();
}
