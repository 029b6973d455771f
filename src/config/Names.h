#pragma once

#include <optional>
#include <span>
#include <string_view>

// Names of enumeration members are data: tables, save files, achievements and task clients
// find their members by them. Each enumeration has one list, names/<Enumeration>.inc, with a
// line for each member in the order of the values: X(2012, 龙纹剑). A name that can't stand in
// code keeps its text behind a plain one: X(-1, Null, "NULL").

// "" for a value that is no member.
template <class Enum>
std::string_view NameOf(Enum value);

template <class Enum>
std::optional<Enum> Parse(std::string_view name);

// All members, in the order of their values.
template <class Enum>
std::span<const Enum> Members();

#define X(value, name, ...) name = value,

// Achievements. They are unlocked by name: "洛羽入队", "击败熊王".
enum class AchievementID : int
{
#include "config/names/AchievementID.inc"
};

// Every number that describes a battle unit. "Base", "Extra" and "Addition" are its own, the flat
// and the relative bonus.
enum class AttributeType : int
{
#include "config/names/AttributeType.inc"
};

// The battle maps that have rules of their own.
enum class BattleGridIndex : int
{
#include "config/names/BattleGridIndex.inc"
};

// How a battle unit fights. Some roles prevail over others.
enum class BattlerRole : int
{
#include "config/names/BattlerRole.inc"
};

// What a person of some region may carry about.
enum class CarryItemType : int
{
#include "config/names/CarryItemType.inc"
};

// Where a skill can be aimed from its caster.
enum class CastingScopeType : int
{
#include "config/names/CastingScopeType.inc"
};

// Everyone who speaks: companions, people of the story, people of the towns. Markers frame each
// place.
enum class CharacterIndex : int
{
#include "config/names/CharacterIndex.inc"
};

// Every place with people in it. The tens digit is its region.
enum class CityIndex : int
{
#include "config/names/CityIndex.inc"
};

// The kind of a damage. Wind to Water are magic with an element.
enum class DamageType : int
{
#include "config/names/DamageType.inc"
};

// The four facings.
enum class Direction : int
{
#include "config/names/Direction.inc"
};

// The rank of an enemy among its kind.
enum class EnemyGrade : int
{
#include "config/names/EnemyGrade.inc"
};

// Every kind of enemy. A kind possessed by the demons follows its own kind, named like it with this ending.
inline constexpr std::string_view possessedEnding = "_魔";

enum class EnemyIndex : int
{
#include "config/names/EnemyIndex.inc"
};

// The slot of a piece of equipment, in the order of the slots.
enum class EquipmentType : int
{
#include "config/names/EquipmentType.inc"
};

// What an errand is about: bringing goods, taking something to somebody, the same and back to be
// paid, bringing something from somebody, equipment, a present of some sort, outlaws.
enum class ErrandKind : int
{
#include "config/names/ErrandKind.inc"
};

// How an event on the map, or the battle it led to, went.
enum class EventTriggerResult : int
{
#include "config/names/EventTriggerResult.inc"
};

// Bonds between companions who fight side by side.
enum class FetterIndex : int
{
#include "config/names/FetterIndex.inc"
};

// What stands on the world map. The bands of values, closed by the dividers, decide how it
// behaves.
enum class GameEventType : int
{
#include "config/names/GameEventType.inc"
};

// Every task. The range of the value is its kind; an errand is named by its client, "_" and what
// is asked.
enum class GameTaskIndex : int
{
#include "config/names/GameTaskIndex.inc"
};

// The kind of a task.
enum class GameTaskType : int
{
#include "config/names/GameTaskType.inc"
};

// Every kind of item, and the three rewards that are counted and never carried: 金钱, 声望, 星石.
enum class ItemIndex : int
{
#include "config/names/ItemIndex.inc"
};

// Lists of items that chests, shops, rewards and fallen foes draw from. Their members are in the
// table "pools".
enum class ItemPool : int
{
#include "config/names/ItemPool.inc"
};

// The category of an item. 钱财 to 玩物 are gifts.
enum class ItemType : int
{
#include "config/names/ItemType.inc"
};

// Chests, foes, vortexes and crops that have a fixed place on the world map.
enum class MapFixedEventType : int
{
#include "config/names/MapFixedEventType.inc"
};

// Luck on the road: better drops, more experience or gold for a while.
enum class PartyBuffIndex : int
{
#include "config/names/PartyBuffIndex.inc"
};

// The pools that the random attributes of items are drawn from.
enum class RandomAttrType : int
{
#include "config/names/RandomAttrType.inc"
};

// Areas of the world map by what appears in them.
enum class RandomEventMgrType : int
{
#include "config/names/RandomEventMgrType.inc"
};

// The scenes of the game.
enum class SceneIndex : int
{
#include "config/names/SceneIndex.inc"
};

// Boons of a dungeon. Each acts through the state of the same name, 2000 above.
enum class SecretPlaceBuffIndex : int
{
#include "config/names/SecretPlaceBuffIndex.inc"
};

// Every dungeon, and the rifts from 3000 on, whose values are those of their map events.
enum class SecretPlaceIndex : int
{
#include "config/names/SecretPlaceIndex.inc"
};

// What a lot of a dungeon holds.
enum class SecretPlaceLotType : int
{
#include "config/names/SecretPlaceLotType.inc"
};

// What the reward lot of a dungeon gives.
enum class SecretPlaceRewardType : int
{
#include "config/names/SecretPlaceRewardType.inc"
};

enum class Sex : int
{
#include "config/names/Sex.inc"
};

// What a shield absorbs: points of damage, or whole hits.
enum class ShieldType : int
{
#include "config/names/ShieldType.inc"
};

// The shops of a city.
enum class ShopType : int
{
#include "config/names/ShopType.inc"
};

// What the player can do with a key.
enum class ShortcutType : int
{
#include "config/names/ShortcutType.inc"
};

// What a skill is good for, as the computer player sees it.
enum class SkillEffectType : int
{
#include "config/names/SkillEffectType.inc"
};

// Every skill: of the party, of its foes, of their equipment, and what a consumable does when
// used.
enum class SkillIndex : int
{
#include "config/names/SkillIndex.inc"
};

// The kind of a skill.
enum class SkillType : int
{
#include "config/names/SkillType.inc"
};

// The element of a soul stone.
enum class SoulStoneType : int
{
#include "config/names/SoulStoneType.inc"
};

// Story events with a fixed place on the world map.
enum class SpecialEventIndex : int
{
#include "config/names/SpecialEventIndex.inc"
};

// The nodes of the star chart.
enum class StarDiskIndex : int
{
#include "config/names/StarDiskIndex.inc"
};

// Every state that a battle unit can be in.
enum class StateIndex : int
{
#include "config/names/StateIndex.inc"
};

// When the rounds of a state are counted. "NeedStart" spares the round in which it came.
enum class StateRemoveTiming : int
{
#include "config/names/StateRemoveTiming.inc"
};

// Sets of equipment.
enum class SuitType : int
{
#include "config/names/SuitType.inc"
};

// Which cells a skill hits around the aimed one.
enum class TargetScopeType : int
{
#include "config/names/TargetScopeType.inc"
};

// What the aimed cell must hold.
enum class TargetSquareType : int
{
#include "config/names/TargetSquareType.inc"
};

// Whom a skill affects, seen from its caster.
enum class TargetType : int
{
#include "config/names/TargetType.inc"
};

// What a question mark in a dungeon can turn out to be.
enum class UnknowLotType : int
{
#include "config/names/UnknowLotType.inc"
};

// The variables that remember how far each story has come.
enum class VariableIndex : int
{
#include "config/names/VariableIndex.inc"
};

// The kind of a weapon. A party member wields only some of them.
enum class WeaponType : int
{
#include "config/names/WeaponType.inc"
};

#undef X
