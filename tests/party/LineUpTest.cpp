#include "Control.h"
#include "Input.h"
#include "Party.h"
#include "Picture.h"
#include "Templates.h"
#include "config/names/CharacterIndex.h"
#include "config/names/FetterIndex.h"
#include "config/names/StarDiskIndex.h"
#include "config/registries/ActorConfig.h"
#include "npc/GameCharacter.h"
#include "npc/StoryPlayer.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"
#include "state/progress/GameFetter.h"
#include "ui/party/AssistActorView.h"

using namespace stage;
using enum CharacterIndex;

namespace
{

using People = std::vector<CharacterIndex>;

class LineUpTest : public Party
{
protected:
    Vec2 Member(CharacterIndex index) { return Middle(*Bearing("众人", GameCharacter::GetName(index))); }
    Vec2 Slot(int slot) { return Middle(*driver.Find("阵位" + std::to_string(slot))); }
    void Drag(Vec2 from, Vec2 to, const char* picture = nullptr)
    {
        driver.PointAt(Canvas::ToWindow(from));
        Input::FeedButton(0, true);
        driver.Frames(1);
        driver.PointAt(Canvas::ToWindow(from + Vec2{0, 60}));
        driver.PointAt(Canvas::ToWindow(to));
        if (picture)
            KeepPicture(picture);
        Input::FeedButton(0, false);
        driver.Frames(2);
    }
    Object& AssistPlace(std::size_t slot) const { return *driver.Find("助战栏")->Children()[slot]; }
    static People Order()
    {
        People order;
        for (const GameCharacter* member : GameParty::GameCharacters())
            order.push_back(member->index);
        return order;
    }
    // Of the bond that comes first.
    std::string FirstCount() const
    {
        return Bind<Label>(*driver.Find("羁绊")->Children().front(), "人数").Text();
    }
};

TEST_F(LineUpTest, BondsHoldWhenAllTheirMembersAreThere)
{
    const auto actor = ActorConfig::GetGameActor;
    const auto fetters =
        GameFetter::GetFetterList({actor(啸天), actor(zud), nullptr, actor(萧凌云), actor(沈清雨)});
    ASSERT_GE(fetters.size(), 5u);
    EXPECT_EQ(fetters[0].index, FetterIndex::灵汐派);
    EXPECT_EQ(fetters[0].GetFetterLevel(), 1);
    EXPECT_TRUE(fetters[0].GetDescription().starts_with("<color=#FFFFFF>【弈长风】"));
    EXPECT_EQ(fetters[1].members, (People{啸天, zud}));
    EXPECT_EQ(fetters[1].GetFetterLevel(), 0);
    EXPECT_TRUE(fetters[1].GetDescription().starts_with("<color=#828282>"));
    for (const FetterIndex index : Members<FetterIndex>().subspan(5))
        EXPECT_TRUE(Pictures::Load(GameFetterData::GetFetterData(index).iconSprite())) << NameOf(index);
}

TEST_F(LineUpTest, DraggingDecidesWhoFightsAndLightsABond)
{
    BeginWith({萧凌云, 凛月, 沈清雨});
    GameData::SetVariable(VariableIndex::助战位提示, 0);
    driver.Click("栏/布阵");
    StoryPlayer player;
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_EQ(player.lines.back(), "助战角色可以激活上场角色的羁绊，但无法直接参与战斗！");
    EXPECT_EQ(FirstCount(), "2/3");

    Drag(Member(沈清雨), Slot(7), "line-up-drag");
    EXPECT_EQ(Toast(), "出战人数达到上限，星图中可以增加出战人数！");
    Drag(Member(沈清雨), Slot(2));
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), (People{zud, 萧凌云, 沈清雨}));
    EXPECT_EQ(FirstCount(), "3/3");
    driver.PointAt(Canvas::ToWindow(Middle(*driver.Find("羁绊")->Children().front())));
    EXPECT_EQ(driver.Text("羁绊信息Canvas"), "灵汐派");
    KeepPicture("line-up-bond");

    Drag(Slot(0) + Vec2{0, 200}, Slot(19)); // by the head
    Drag(Member(萧凌云), Slot(2));
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), (People{沈清雨, 萧凌云, zud}));
    EXPECT_EQ(GameParty::EmbattleIndexList()[19], zud);
    Drag(Slot(19), (Slot(0) + Slot(5)) * 0.5f);
    EXPECT_EQ(GameParty::EmbattleIndexList()[19], zud) << "between two slots nothing happens";
    for (const int slot : {19, 1, 2})
        Drag(Slot(slot), Member(凛月));
    EXPECT_EQ(Toast(), "上场角色至少一人！");
    EXPECT_EQ(driver.Text("出战人数"), "出战人数：1/3");
    driver.Click("自动上阵");
    EXPECT_FALSE(GameParty::partyData->embattleJoiner);
}

TEST_F(LineUpTest, DraggingReordersTheParty)
{
    BeginWith({凛月, 牛半山, 杨成});
    driver.Press('q');
    Drag(Member(凛月), Member(杨成) + Vec2{55, 0});
    EXPECT_EQ(Order(), (People{zud, 杨成, 牛半山, 凛月}));
    Drag(Member(杨成), Member(凛月) - Vec2{65, 0});
    EXPECT_EQ(Order(), (People{zud, 牛半山, 杨成, 凛月}));
    Drag(Member(zud), Member(凛月) + Vec2{65, 0});
    EXPECT_EQ(Order(), (People{牛半山, 杨成, 凛月, zud}));
}

TEST_F(LineUpTest, CanBeWorkedByKeysAlone)
{
    BeginWith({凛月});
    Press({'q', keyRight, keyReturn, keyRight, keyReturn});
    EXPECT_EQ(Order(), (People{凛月, zud}));
    Press({keyBackspace});
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), People{凛月});
    Press({keyReturn, keyLeft, keyLeft, keyDown, keyDown, keyEscape});
    EXPECT_EQ(GameParty::GetEmbattleCount(), 1) << "cancel puts back whoever is carried";
    Control::PutKeysOn(Bearing("众人", "弈长风")->Find<Control>());
    Press({keyReturn, keyLeft, keyLeft, keyDown, keyReturn});
    EXPECT_EQ(GameParty::GetEmbattleCount(), 2);
    Press({keyEscape});
    EXPECT_FALSE(driver.Shows("队列Canvas"));
}

TEST_F(LineUpTest, AssistsCountForBondsUntilTheyFight)
{
    BeginWith({});
    GameParty::StarPartyDic() = {
        {StarDiskIndex::出战人数Ⅲ, 3}, {StarDiskIndex::出战人数Ⅳ, 3}, {StarDiskIndex::助战位, 2}};
    for (const CharacterIndex index : {萧凌云, 凛月, 洛羽, 啸天, 戒空, 牛半山, 杨成, 岩刚, 沈清雨})
        GameParty::RecruitCharacter(index, false);
    for (const auto& [index, actor] : ActorConfig::GetInstance().actorDic)
        GameParty::RecruitCharacter(index, false);
    driver.Press('q');
    const auto clickAssist = [&](std::size_t slot)
    {
        driver.Click(Canvas::ToWindow(Middle(AssistPlace(slot))));
    };
    clickAssist(0);
    EXPECT_FALSE(Says("人选", "凛月"));
    Press({keyRight});
    EXPECT_TRUE(driver.Shows("羁绊信息Canvas")) << "of the card that the keys have come to";
    KeepPicture("line-up-assists");
    driver.ClickText("沈清雨");
    EXPECT_EQ(FirstCount(), "3/3");
    clickAssist(1);
    driver.ClickText("沈清雨");
    EXPECT_EQ(GameParty::AssistIndexList(), (People{Null, 沈清雨}));
    KeepPicture("line-up-full");
    clickAssist(2);
    EXPECT_EQ(Toast(), "助战位未解锁，请前往星图界面解锁！");
    Drag(Member(沈清雨), Slot(0));
    EXPECT_EQ(GameParty::AssistIndexList(), (People{Null, Null}));

    // With the lists of a battle, the view changes those and not the party's.
    std::vector<GameActor*> assists, fighters{ActorConfig::GetGameActor(zud)};
    driver.Find("助战栏")->Get<AssistActorView>().ShowView(assists, fighters);
    clickAssist(1);
    driver.ClickText("凛月");
    EXPECT_EQ(assists, (std::vector<GameActor*>{nullptr, ActorConfig::GetGameActor(凛月)}));
    EXPECT_EQ(GameParty::AssistIndexList(), (People{Null, Null}));
}

TEST_F(LineUpTest, WhoeverIsDroppedOnAPlaceForAssistsTakesIt)
{
    BeginWith({凛月, 洛羽});
    GameParty::StarPartyDic() = {{StarDiskIndex::助战位, 2}};
    driver.Press('q');
    Drag(Slot(0), Middle(AssistPlace(2)));
    EXPECT_EQ(Toast(), "助战位未解锁，请前往星图界面解锁！");
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), (People{zud, 凛月, 洛羽}));
    Drag(Slot(0), Middle(AssistPlace(0)));
    Drag(Member(凛月), Middle(AssistPlace(1)));
    EXPECT_EQ(GameParty::AssistIndexList(), (People{zud, 凛月}));
    Drag(Member(洛羽), Middle(AssistPlace(0)));
    EXPECT_EQ(Toast(), "上场角色至少一人！");
    for (Object* by : {Bearing("众人", "凛月"), &AssistPlace(0)})
    {
        Control::PutKeysOn(by->Find<Control>());
        Press({keyReturn});
    }
    EXPECT_EQ(GameParty::AssistIndexList(), (People{凛月, Null}));
    EXPECT_EQ(GameParty::GetEmbattleIndexList(), People{洛羽});
}

} // namespace
