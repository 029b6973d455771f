#include "ui/bestiary/EnemyAtlasCell.h"

#include "Figure.h"
#include "Label.h"
#include "Templates.h"
#include "content/EnemyData.h"

using namespace stage;

void EnemyAtlasCell::OnMade()
{
    puppet = &BindObject(Owner(), "影人");
}

void EnemyAtlasCell::ShowEnemy(const EnemyData* kind)
{
    Rest();
    enemyData = kind;
    BindObject(Owner(), "已遇").SetActive(kind != nullptr);
    BindObject(Owner(), "未遇").SetActive(!kind);
    if (!kind)
        return;
    Bind<Label>(Owner(), "品级").SetText(kind->GradeColorString());
    Bind<Label>(Owner(), "职业").SetText(NameOf(kind->role));
    Bind<Label>(Owner(), "名字").SetText(kind->battlerName);
}

bool EnemyAtlasCell::LightUp()
{
    if (!enemyData || puppet->Active())
        return false;
    puppet->Get<Figure>().Dress(enemyData->look);
    puppet->SetActive(true);
    return true;
}

void EnemyAtlasCell::Rest()
{
    if (!puppet->Active())
        return;
    puppet->Get<Figure>().Dress("");
    puppet->SetActive(false);
}
