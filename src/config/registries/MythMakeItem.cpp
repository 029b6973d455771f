#include "config/registries/MythMakeItem.h"

#include "config/Table.h"

static const ReadAtStart atStart([] { MythMakeItem::MythMakeItemList(); });

const std::vector<MythMakeItem>& MythMakeItem::MythMakeItemList()
{
    static const auto recipes =
        ReadTable<MythMakeItem>("myth_recipes", {{Key("result"), &MythMakeItem::itemIndex},
                                                 {"materials", &MythMakeItem::materialList}});
    return recipes;
}
