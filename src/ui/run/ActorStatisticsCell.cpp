#include "ui/run/ActorStatisticsCell.h"

#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "foundation/CommonTools.h"
#include "model/GameActor.h"
#include "npc/CharacterData.h"
#include "npc/GameCharacter.h"
#include "state/progress/StatisticsData.h"

using namespace stage;

void ActorStatisticsCell::ShowStatisticsData(const GameCharacter& member, const ActorStatisticsData& data)
{
    using CommonTools::GetNumString, std::to_string;
    Bind<PictureBox>(Owner(), "立绘").ShowReduced("UIResource/小立绘/" + member.characterData()->Look());
    Bind<Label>(Owner(), "名字").SetText(member.Name());
    Bind<Label>(Owner(), "等级").SetText("LV" + to_string(member.actor()->level));
    Bind<Label>(Owner(), "战绩")
        .SetText("伤害：" + GetNumString(data.damage) + "\n承伤：" + GetNumString(data.hurt) + "\n治疗：" +
                 GetNumString(data.treat) + "\n击杀：" + to_string(data.kill) + "\n阵亡：" +
                 to_string(data.dead));
    Bind<Label>(Owner(), "场次")
        .SetText("战斗场次：" + to_string(data.victoryCount) + "/" + to_string(data.battleCount));
}
