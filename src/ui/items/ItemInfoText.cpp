#include "ui/items/ItemInfoText.h"

#include "config/GameConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/SuitType.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/ItemConfig.h"
#include "config/registries/SkillConfig.h"
#include "foundation/CommonTools.h"
#include "npc/GameCharacter.h"
#include "state/PartyMembers.h"
#include "ui/pictures/ItemPlates.h"

using stage::Color;

namespace
{

constexpr Color plainColor = Color::Hex(0xf4e2be), headingColor = Color::Hex(0xe8b95a);
constexpr Color skillColor = Color::Hex(0x8fd0e0), descriptionColor = Color::Hex(0xc9b48a);
constexpr Color mutantColor = Color::Hex(0xf08ad0), mythColor = Color::Hex(0xff9478);
constexpr Color notActiveColor = Color::Hex(0xa39482), activeTextColor = Color::Hex(0x9adb7a);

const char* AffixTitle(const ItemData& kind)
{
    return kind.type == ItemType::魂石 ? "魂石属性" : "随机属性";
}

bool Wears(const GameCharacter* character, ItemIndex piece)
{
    const GameActor* actor = character ? character->actor() : nullptr;
    return actor && std::ranges::any_of(actor->equipmentSlots.GetEquipmmentList(),
                                        [&](const GameItemPtr& worn) { return worn->itemIndex == piece; });
}

} // namespace

std::string StudsOf(int grade)
{
    std::string studs;
    for (int lesser = 1; lesser < grade; lesser++)
        studs += "◆";
    return studs.empty() ? studs : " <size=20>" + studs + "</size>";
}

ItemInfoText::ItemInfoText(const GameItem& item, const GameCharacter* character)
{
    const ItemData& kind = *item.itemData;
    AddBase(kind, item.strengthenLevel);
    AddText(SkillConfig::GetSkillsDescription(item.GetSkillList()), skillColor);
    AddAffixes(item);
    if (const auto mutant = item.GetMutantAttribute())
    {
        AddHeading("异变属性", mutantColor);
        AddEntries({*mutant}, mutantColor);
    }
    AddClaspMaster(kind, item.claspMasterIndex,
                   SkillConfig::GetSkillsDescription(item.GetClaspMasterSkills()));
    AddMyth(item);
    AddSuit(kind, character);
    AddDescription(kind);
}

ItemInfoText::ItemInfoText(const ItemData& kind)
{
    AddBase(kind, 0);
    AddText(SkillConfig::GetSkillsDescription(kind.skillIndexes), skillColor);
    if (!kind.randomAttrTypeList.empty())
        AddHeading(AffixTitle(kind), headingColor);
    AddUnknown(kind.randomAttrTypeList.size(), notActiveColor);
    AddClaspMaster(kind, CharacterIndex::Null,
                   SkillConfig::GetSkillsDescription(kind.claspMasterData.skillList));
    if (!kind.mythData.IsEmpty())
    {
        AddHeading("神话属性", mythColor);
        AddEntries(kind.mythData.entryList, mythColor);
        AddUnknown(kind.mythRandomAttrList.size(), mythColor);
        AddText(SkillConfig::GetSkillsDescription(kind.mythData.skillList), mythColor);
    }
    AddSuit(kind, nullptr);
    AddDescription(kind);
}

void ItemInfoText::AddHeading(std::string text, Color color, std::string picture)
{
    lines.push_back({std::move(text), "", color, true, std::move(picture)});
}

void ItemInfoText::AddText(std::string text, Color color)
{
    if (!text.empty())
        lines.push_back({std::move(text), "", color, false, ""});
}

void ItemInfoText::AddEntries(const std::vector<AttributeEntry>& entries, Color color)
{
    for (const AttributeEntry& entry : entries)
        lines.push_back({std::string(entry.GetEntryString()), entry.GetEntryValueString(), color, false, ""});
}

void ItemInfoText::AddUnknown(std::size_t count, Color color)
{
    for (std::size_t i = 0; i < count; i++)
        AddText("未知属性", color);
}

void ItemInfoText::AddBase(const ItemData& kind, int strengthenLevel)
{
    std::vector<AttributeEntry> base = kind.baseAttr;
    if (strengthenLevel > 0)
        for (AttributeEntry& entry : base)
            entry.value += GameItem::GetStrengthenAdditionValue(strengthenLevel, entry);
    AddEntries(base, plainColor);
    AddEntries(kind.extraAttr, plainColor);
}

void ItemInfoText::AddAffixes(const GameItem& item)
{
    if (item.randomAttrList.empty())
        return;
    AddHeading(AffixTitle(*item.itemData), headingColor);
    for (std::size_t i = 0; const AttributeEntry& entry : item.randomAttrList)
    {
        const int grade = entry.GetEntryGrade(item.itemData->randomAttrTypeList[i], item.randomDatas[i]);
        AddEntries({entry}, GameConfig::GetItemColor(grade));
        lines.back().text += StudsOf(grade);
        i++;
    }
}

void ItemInfoText::AddClaspMaster(const ItemData& kind, CharacterIndex master, std::string skills)
{
    if (!kind.CanClaspMaster())
        return;
    const bool bound = master != CharacterIndex::Null;
    const GameActor* actor = bound ? ActorConfig::GetGameActor(master) : nullptr;
    AddHeading("认主属性（" + (actor ? actor->Name() : "未激活") + "）",
               bound ? headingColor : notActiveColor);
    AddEntries(kind.claspMasterData.entryList, bound ? activeTextColor : notActiveColor);
    AddText(std::move(skills), bound ? activeTextColor : notActiveColor);
    // Without this hint, the piece would seem worthless while its master is away.
    if (actor && !GameParty::IsCharacterInTeam(master))
        AddText("主人不在，锻造坊可改认他人。", descriptionColor);
}

void ItemInfoText::AddMyth(const GameItem& item)
{
    const GameItemPtr myth = item.GetMythItem();
    if (!myth)
        return;
    if (myth.get() == &item)
        AddHeading("神话属性", mythColor);
    else
        AddHeading(myth->Name(), mythColor, ItemPlates::PathOf(*myth->itemData));
    AddEntries(myth->itemData->mythData.entryList, mythColor);
    AddEntries(myth->mythRandomAttrList, mythColor);
    AddText(SkillConfig::GetSkillsDescription(myth->GetMythSkills()), mythColor);
    if (myth.get() != &item) // a piece of myth names its wearers in its description
        AddText(myth->itemData->equipConditions.GetEquipmentConditionsString(), descriptionColor);
}

void ItemInfoText::AddSuit(const ItemData& kind, const GameCharacter* character)
{
    if (kind.suitType == SuitType::Null)
        return;
    const SuitData& suit = SuitManager::GetSuitData(kind.suitType);
    AddHeading(suit.name, headingColor);
    int present = 0;
    for (int place = 0; const ItemIndex piece : ItemConfig::GetSuitParts(kind.suitType))
    {
        const bool there = piece == kind.index || Wears(character, piece);
        present += there;
        const std::string name = CommonTools::GetColorTextString(there ? activeTextColor : notActiveColor,
                                                                 ItemConfig::GetItemData(piece)->Name());
        // Two to a line.
        if (place++ % 2 == 0)
            AddText(name, plainColor);
        else
            lines.back().value = name;
    }
    for (const SuitAttr& tier : suit.suitAttrList)
    {
        const bool active = present >= tier.triggerCount;
        AddText("[" + std::to_string(tier.triggerCount) + "]件套效果",
                active ? headingColor : notActiveColor);
        AddEntries(tier.attrEntries, active ? activeTextColor : notActiveColor);
        AddText(SkillConfig::GetSkillsDescription(tier.skillIndexes),
                active ? activeTextColor : notActiveColor);
    }
}

void ItemInfoText::AddDescription(const ItemData& kind)
{
    std::string description = kind.Description();
    // An empty heading draws a line above the description.
    if (!lines.empty() && !description.empty())
        AddHeading("", descriptionColor);
    AddText(std::move(description), descriptionColor);
}
