#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/names/ItemIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ItemConfig.h"
#include "dungeon/lots/Leader.h"
#include "dungeon/screens/lots/BlindBoxCanvas.h"
#include "foundation/CommonTools.h"
#include "foundation/ExpandMethod.h"

using namespace Story;

namespace
{

struct Boxes
{
    SecretPlaceLotType lot{};
    int level = 0;
    int price = 0; // of the first one
    std::vector<int> grades;
    int promised = 0, better = 0;

    bool HoldEquipment() const { return lot == SecretPlaceLotType::装备盲盒; }
};

const std::vector<Boxes>& AllBoxes()
{
    static const auto rows = ReadTable<Boxes>("dungeon_boxes", {{Key("lot"), &Boxes::lot},
                                                                {Key("level"), &Boxes::level},
                                                                {"price", &Boxes::price},
                                                                {"grades", &Boxes::grades},
                                                                {"promised", &Boxes::promised},
                                                                {"better", &Boxes::better}});
    return rows;
}

const ReadAtStart atStart([] { AllBoxes(); });

const Boxes* BoxesOf(SecretPlaceLot lot)
{
    for (const Boxes& boxes : AllBoxes())
        if (boxes.lot == lot.LotType() && boxes.level == lot.place.level)
            return &boxes;
    return nullptr;
}

// Item_null if the dungeon has no equipment of that grade.
ItemIndex DrawKind(const Boxes& boxes, SecretPlace place, int grade)
{
    if (!boxes.HoldEquipment())
        return ItemConfig::GetRandomSoulStoneIndex(place.level, grade);
    const auto pool = place.GetEquipmentIndexList(grade);
    return pool.empty() ? ItemIndex::Item_null : ExpandMethod::RandomValue(pool);
}

std::vector<BlindBoxData> Fill(const Boxes& boxes, SecretPlace place)
{
    constexpr int count = 6;
    const int lucky = stage::Random::Int(count);
    const int luckyGrade = boxes.promised + (stage::Random::Int(100) < boxes.better ? 1 : 0);
    std::vector<BlindBoxData> filled;
    for (int i = 0; i < count; ++i)
    {
        const int grade = i == lucky ? luckyGrade : ItemConfig::GetRandomGrade(boxes.grades);
        if (const ItemIndex kind = DrawKind(boxes, place, grade); kind != ItemIndex::Item_null)
            filled.push_back({.gameItem = MakeItem(kind)});
    }
    return filled;
}

ScriptOf<bool> Tempt(Boxes boxes)
{
    if (Get(VariableIndex::盲盒提示) == 0)
    {
        Set(VariableIndex::盲盒提示, 1);
        Say(Leader(), "开启盲盒需要花费银两，且每次开启后，[开启下一个盲盒的花费将会大幅提高]。");
    }
    const std::string colour = CommonTools::GetColorTextString(
        GameConfig::GetItemColor(boxes.promised), GameConfig::GetItemColorString(boxes.promised));
    const std::string things = boxes.HoldEquipment() ? "装备" : "魂石";
    co_await SayAndStay(Leader(),
                        "当前盲盒里至少有一件" + colour + "及以上品质的" + things + "，是否开启盲盒？");
    co_return co_await Choose("开盲盒", "离开") == 0;
}

} // namespace

Script MoveToBlindBoxLot(SecretPlaceLot lot)
{
    const bool isNew = !lot.Explored() || !lot.Data().blindBoxes;
    lot.PartyLotIndexUpdate();
    const Boxes* boxes = BoxesOf(lot);
    if (!boxes)
        co_return;
    if (isNew)
    {
        lot.Data().blindBoxes = Fill(*boxes, lot.place);
        if (!co_await Tempt(*boxes))
            co_return;
    }
    BlindBoxCanvas::ShowBlindBoxCanvas(lot, boxes->price);
}
