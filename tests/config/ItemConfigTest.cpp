#include "config/ItemConfig.h"
#include "Log.h"
#include "state/GameData.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

using enum ItemIndex;
using enum AttributeType;

TEST(ItemConfig, DefinesEveryKindWithoutAComplaint)
{
    std::vector<std::string> said;
    stage::Log::Listen([&](stage::LogLevel, const std::string& line) { said.push_back(line); });
    ItemConfig::SetInstance(nullptr);
    for (const ItemIndex index : Members<ItemIndex>())
    {
        const ItemData* item = ItemConfig::GetItemData(index);
        ASSERT_NE(item, nullptr) << NameOf(index);
        if (index == Item_null)
            continue;
        EXPECT_NE(item->type, ItemType::Null) << NameOf(index);
        EXPECT_FALSE(item->shape.empty()) << NameOf(index);
        EXPECT_EQ(item->Name().find('_'), std::string::npos) << NameOf(index);
        if (item->type == ItemType::装备)
            EXPECT_FALSE(item->isPeculiar && item->level > 5 && item->mythData.IsEmpty() &&
                         item->mythRandomAttrList.empty())
                << NameOf(index);
        else if (item->type != ItemType::魂石)
            EXPECT_FALSE(item->Description().empty()) << NameOf(index);
    }
    stage::Log::Listen({});
    EXPECT_EQ(said, std::vector<std::string>());
}

TEST(ItemConfig, PoolsHoldWhatTheyName)
{
    for (const ItemPool pool : Members<ItemPool>())
        EXPECT_FALSE(PoolItems(pool).empty()) << NameOf(pool);
    EXPECT_EQ(PoolItems(ItemPool::五阶散件).size(), 17u);
    EXPECT_EQ(PoolItems(ItemPool::神话材料橙色).size(), 31u);
}
