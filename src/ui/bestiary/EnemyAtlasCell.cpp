#include "ui/bestiary/EnemyAtlasCell.h"

#include "Box.h"
#include "Figure.h"
#include "Label.h"
#include "Templates.h"
#include "content/EnemyData.h"

using namespace stage;

void EnemyAtlasCell::ShowEnemy(const EnemyData* kind)
{
    enemyData = kind;
    inView = false;
    Refresh();
}

void EnemyAtlasCell::SetInView(bool now)
{
    if (std::exchange(inView, now) != now)
        Refresh();
}

void EnemyAtlasCell::Refresh()
{
    if (content)
        content->Destroy();
    Owner().Get<Box>().tint.a = inView ? 1 : 0;
    if (!inView)
        return;
    content = Templates::Make(enemyData ? "Prefab/UI/敌人图鉴/已遇" : "Prefab/UI/敌人图鉴/未遇", Owner());
    if (!enemyData)
        return;
    Bind<Figure>(*content, "影人").DressInTurn(enemyData->look);
    Bind<Label>(*content, "品级").SetText(enemyData->GradeColorString());
    Bind<Label>(*content, "职业").SetText(NameOf(enemyData->role));
    Bind<Label>(*content, "名字").SetText(enemyData->battlerName);
}
