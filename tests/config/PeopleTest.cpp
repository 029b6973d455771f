#include "Errors.h"
#include "config/names/CarryItemType.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ItemConfig.h"
#include "npc/CharacterData.h"
#include "state/GameData.h"

#include "Random.h"

#include <gtest/gtest.h>

namespace
{

const CharacterData& Person(CharacterIndex index)
{
    return *CharacterData::Of(index);
}

TEST(People, EverybodyIsDescribed)
{
    const Errors errors;
    int people = 0, introduced = 0;
    for (const CharacterIndex index : Members<CharacterIndex>())
    {
        const std::string_view name = NameOf(index);
        if (index == CharacterIndex{-1} || name.ends_with("_起始") || name.ends_with("_结尾"))
            continue;
        ASSERT_NE(CharacterData::Of(index), nullptr) << name;
        people++;
        introduced += !Person(index).introduction.empty();
        for (const ItemCount& item : Person(index).carryItems)
            EXPECT_NE(ItemConfig::GetItemData(item.index), nullptr) << name;
        for (const ItemType like : Person(index).likeItems)
            EXPECT_TRUE(like >= ItemType::钱财 && like <= ItemType::玩物) << name;
    }
    EXPECT_GE(people, 173);
    EXPECT_GE(introduced, 138);
    EXPECT_EQ(errors.said, std::vector<std::string>());
}

TEST(People, PlacesGiveWhatTheirPeopleShare)
{
    using enum CharacterIndex;
    EXPECT_EQ(Person(zud).Name(), "弈长风");
    EXPECT_EQ(Person(萧凌云).initialFavorability, 100);
    EXPECT_TRUE(Person(萧凌云).carryItemTypeList.empty());

    const CharacterData& head = Person(青阳真人);
    EXPECT_EQ(head.initialFavorability, 100);
    EXPECT_FLOAT_EQ(head.giftRate, 1.2f);
    EXPECT_TRUE(head.carryItemTypeList.empty());
    EXPECT_EQ(head.carryItems, (std::vector<ItemCount>{{ItemIndex::星石, 2}, {ItemIndex::赋神石, 5}}));

    EXPECT_FLOAT_EQ(Person(冯雅兰).giftRate, 1.6f);
    EXPECT_EQ(Person(冯雅兰).carryItemTypeList, std::vector(15, CarryItemType::Type1_随机2));
    EXPECT_EQ(Person(胡长老).carryItemTypeList.size(), 15u);
    EXPECT_TRUE(Person(小女孩).carryItemTypeList.empty());
    EXPECT_EQ(Person(简平安).carryItemTypeList.front(), CarryItemType::Type5_随机1);
    EXPECT_EQ(Person(宁婆婆).carryItemTypeList.front(), CarryItemType::Type5_随机2);
}

TEST(People, SomeAreNotWhoTheySeem)
{
    const CharacterData &fairy = Person(CharacterIndex::苏晴儿), &widow = Person(CharacterIndex::汪夫人);
    EXPECT_EQ(fairy.Name(), "晴儿");
    EXPECT_NE(fairy.Introduction(), fairy.introduction);
    GameData::SetVariable(VariableIndex::狐姥姥的委托, 3);
    EXPECT_EQ(fairy.Name(), "苏晴儿");
    EXPECT_EQ(fairy.Introduction(), fairy.introduction);
    EXPECT_EQ(widow.Name(), "汪夫人");
    GameData::SetVariable(VariableIndex::狐姥姥的委托, 4);
    EXPECT_EQ(widow.Name(), "蜘蛛女王");
    GameData::SetInstance(nullptr);
}

TEST(People, CarryWhatTheirRegionHas)
{
    stage::Random::Seed(11);
    EXPECT_FALSE(CharacterData::GetRandomCarryItem(CarryItemType::Type6_随机1));
    constexpr int draws = 20000;
    double pieces = 0, stones = 0, strengthening = 0;
    for (int i = 0; i < draws; i++)
    {
        const ItemCount item = *CharacterData::GetRandomCarryItem(CarryItemType::Type1_随机1);
        const ItemData* data = ItemConfig::GetItemData(item.index);
        ASSERT_NE(data, nullptr);
        pieces += data->type == ItemType::装备;
        stones += data->type == ItemType::魂石;
        strengthening += item == ItemCount{ItemIndex::强化石_1, 2};
        EXPECT_NE(item.index, ItemIndex::狼牙吊坠);
    }
    EXPECT_NEAR(pieces / draws, 0.5, 0.02);
    EXPECT_NEAR(stones / draws, 0.1, 0.01);
    EXPECT_NEAR(strengthening / draws, 0.4 * 20 / 280, 0.01);
}

} // namespace
