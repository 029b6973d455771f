#include "npc/Town.h"

#include "Costume.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/telling/Story.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "state/GameData.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"
#include "state/saves/SaveFields.h"

using enum CharacterIndex;

namespace
{

TEST_F(Town, FavourKeepsWithinItsBounds)
{
    GameCharacter& friendly = Person(洛羽);
    std::vector<int> heard;
    const auto listening = friendly.favorChangeActions.Add([&](int value) { heard.push_back(value); });
    const struct
    {
        int from, change, to, highest;
        const char *toast, *word;
    } cases[] = {
        {0, 99, 99, 99, "与洛羽的好感度+99", "冷漠"},       {99, 1, 100, 100, "与洛羽的好感度+1", "友好"},
        {100, 0, 100, 100, "与洛羽的好感度0", "友好"},      {599, 1, 600, 600, "与洛羽的好感度+1", "敬仰"},
        {990, 20, 999, 999, "与洛羽的好感度+9", "崇拜"},    {999, -1, 998, 999, "与洛羽的好感度-1", "敬仰"},
        {-990, -20, -999, 999, "与洛羽的好感度-9", "冷漠"},
    };
    for (const auto& [from, change, to, highest, toast, word] : cases)
    {
        friendly.favorability = from;
        heard.clear();
        friendly.ChangeFavorability(change);
        EXPECT_EQ(heard, std::vector{to});
        EXPECT_EQ(friendly.favorabilityMax, highest);
        EXPECT_EQ(driver.Text("ToastCanvas"), toast);
        EXPECT_EQ(friendly.GetRelationship(), word);
    }
    GameCharacter::ChangeFavorability({洛羽, 啸天, 其他NPC}, -10);
    EXPECT_EQ(driver.Text("ToastCanvas"), "与洛羽、啸天、其他NPC的好感度-10");
}

TEST_F(Town, TheLostSwordIsSeenOnNobody)
{
    const GameActor& fighter = *Person(呼延昭).actor();
    EXPECT_EQ(fighter.Look(), "呼延昭");
    EXPECT_EQ(LookOf(呼延昭), "呼延昭");
    GameData::SetVariable(VariableIndex::正魔恩怨, 3);
    for (const std::string& look : {fighter.Look(), LookOf(呼延昭)})
    {
        EXPECT_NE(look, "呼延昭");
        EXPECT_TRUE(stage::Costume::Exists(look)) << look;
    }
}

TEST_F(Town, PresentsAreCountedByTheDay)
{
    GameCharacter& smith = Person(张铁匠);
    for (const int left : {2, 1, 0, 0})
    {
        smith.CountGift();
        EXPECT_EQ(smith.GetCanGiftCount(), left);
    }
    GameParty::partyData->time += GameParty::stepPerDay;
    EXPECT_EQ(smith.GetCanGiftCount(), 3);
    smith.CountGift();
    EXPECT_EQ(smith.GetCanGiftCount(), 2);
}

TEST_F(Town, WhatSomebodyCarriesIsToldApartByThePiece)
{
    GameCharacter& elder = Person(青阳真人);
    const GameItemPtr stars = elder.carryItems.front(), alike = MakeItem(ItemIndex::星石, 2);
    EXPECT_FALSE(elder.RemoveCarrayItems(alike));
    EXPECT_TRUE(elder.RemoveCarrayItems(stars));
    EXPECT_FALSE(elder.RemoveCarrayItems(stars));
    EXPECT_EQ(elder.GetCarrayItems().size(), 1u);

    const GameItemList carried = Person(蒋三财).GetCarrayItems();
    ASSERT_EQ(carried.size(), 18u);
    EXPECT_EQ(carried.front()->itemIndex, ItemIndex::银锭);
    EXPECT_EQ(carried[2]->itemIndex, ItemIndex::气血丹);
}

TEST_F(Town, ARecordComesBackFromASave)
{
    GameCharacter& scholar = Person(崔文礼);
    scholar.ChangeFavorability(250, false);
    scholar.ChangeFavorability(-50, false);
    scholar.CountGift();
    scholar.dataValue1 = 3;
    const std::string text = SerializeObject(scholar);
    for (const char* key : {"\"refeshCarryItems\":[{", "\"gitfCount\":1", "\"randomTask\":null"})
        EXPECT_NE(text.find(key), std::string::npos) << key;

    CharacterConfig::Characters saved;
    saved[崔文礼] = DeserializeObject<GameCharacter>(text);
    saved[CharacterIndex{7777}] = std::make_unique<GameCharacter>(CharacterIndex{7777});
    bool heard = false;
    const auto listening = scholar.favorChangeActions.Add([&](int) { heard = true; });
    Morning();
    EXPECT_EQ(scholar.dataValue1, 0);
    CharacterConfig::LoadCharacter(std::move(saved));
    EXPECT_EQ(SerializeObject(scholar), text);
    EXPECT_EQ(CharacterConfig::GetGameCharacter(CharacterIndex{7777}), nullptr);
    scholar.ChangeFavorability(1);
    EXPECT_TRUE(heard) << "a load doesn't deafen the screens";
}

} // namespace
