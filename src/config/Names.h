#pragma once

#include <optional>
#include <span>
#include <string_view>

// Names of enumeration members are data: tables, save files, achievements and task clients
// find their members by them. Each enumeration has one list, names/<Enumeration>.inc, with a
// line for each member in the order of the values: X(2012, 龙纹剑). A name that can't stand in
// code keeps its text behind a plain one: X(-1, Null, "NULL").
//
// Here the enumerations are only declared. A file that uses a member includes names/<Enumeration>.h, so that
// a new member recompiles only those files. Avoid this in headers that many files include.

// "" for a value that is no member. Null is a member, and has a name.
template <class Enum>
std::string_view NameOf(Enum value);

template <class Enum>
std::optional<Enum> Parse(std::string_view name);

// All members, Null and dividers too, in the order of their values.
template <class Enum>
std::span<const Enum> Members();

// Stands for no member, in every list whose Null is -1.
template <class Enum>
inline constexpr Enum none = static_cast<Enum>(-1);

// Achievements. They are unlocked by name: "洛羽入队", "击败熊王".
enum class AchievementID : int;

// Every number that describes a battle unit. "Base" is the unit's own value, "Extra" a flat bonus,
// "Addition" a relative one.
enum class AttributeType : int;

// The rows in which the enemies stand on a battle map. Several maps may have the same.
enum class BattleGridIndex : int;

// How a battle unit fights. Some roles prevail over others.
enum class BattlerRole : int;

// What a person of some region may carry about.
enum class CarryItemType : int;

// Where a skill can be aimed from its caster.
enum class CastingScopeType : int;

// Everyone who speaks: companions, people of the story, people of the towns. The people of a place stand
// between two markers (_起始, _结尾).
enum class CharacterIndex : int;

// Every place with people in it. Below 1000, the tens digit is its region.
enum class CityIndex : int;

// Wind to Water are magic with an element. Defence doesn't help against Real and Poison.
enum class DamageType : int;

// The four facings.
enum class Direction : int;

// The rank of an enemy among its kind.
enum class EnemyGrade : int;

// Every kind of enemy. The form of a kind that is possessed by the demons has the next number, and the same
// name with this ending.
inline constexpr std::string_view possessedEnding = "_魔";

enum class EnemyIndex : int;

// The slot of a piece of equipment, in the order of the slots.
enum class EquipmentType : int;

// What an errand is about: bringing goods, taking something to somebody, the same and back to be
// paid, bringing something from somebody, equipment, a present of some sort, outlaws.
enum class ErrandKind : int;

// How an event on the map, or the battle it led to, went.
enum class EventTriggerResult : int;

// Bonds between companions who fight side by side.
enum class FetterIndex : int;

// What stands on the world map. The dividers split the values into ranges, and the range decides how an
// event behaves.
enum class GameEventType : int;

// Every task. The range of the value is its kind; an errand is named by its client, "_" and what
// is asked.
enum class GameTaskIndex : int;

enum class GameTaskType : int;

// Every kind of item, and the three rewards that are counted and never carried: 金钱, 声望, 星石.
enum class ItemIndex : int;

// Lists of items that chests, shops, rewards and fallen foes draw from. Their members are in the
// table "pools".
enum class ItemPool : int;

// The category of an item. 钱财 to 玩物 are gifts.
enum class ItemType : int;

// Chests, foes, vortexes and crops that have a fixed place on the world map.
enum class MapFixedEventType : int;

// Luck on the road: better drops, more experience or gold for a while.
enum class PartyBuffIndex : int;

// The pools that the random attributes of items are drawn from.
enum class RandomAttrType : int;

// Areas of the world map by what appears in them.
enum class RandomEventMgrType : int;

enum class SceneIndex : int;

// Boons of a dungeon. Each acts through the state of the same name, whose value is 2000 higher.
enum class SecretPlaceBuffIndex : int;

// Every dungeon, and the rifts from 3000 on, whose values are those of their map events.
enum class SecretPlaceIndex : int;

// What a lot of a dungeon holds.
enum class SecretPlaceLotType : int;

// What the reward lot of a dungeon gives.
enum class SecretPlaceRewardType : int;

enum class Sex : int;

// What a shield absorbs: points of damage, or whole hits.
enum class ShieldType : int;

enum class ShopType : int;

// What the player can do with a key.
enum class ShortcutType : int;

// What a skill is good for, as the computer player sees it.
enum class SkillEffectType : int;

// Every skill: of the party, of its foes, of their equipment, and what a consumable does when
// used.
enum class SkillIndex : int;

enum class SkillType : int;

// The element of a soul stone.
enum class SoulStoneType : int;

// Story events with a fixed place on the world map.
enum class SpecialEventIndex : int;

// The nodes of the star chart.
enum class StarDiskIndex : int;

// Every state that a battle unit can be in.
enum class StateIndex : int;

// When the rounds of a state are counted. With "NeedStart", the first count is skipped if the unit had
// already acted when the state came.
enum class StateRemoveTiming : int;

// Sets of equipment.
enum class SuitType : int;

// Which cells a skill hits around the aimed one.
enum class TargetScopeType : int;

// What the aimed cell must hold.
enum class TargetSquareType : int;

// Whom a skill affects, seen from its caster.
enum class TargetType : int;

// What a question mark in a dungeon can turn out to be.
enum class UnknowLotType : int;

// The variables that remember how far each story has come.
enum class VariableIndex : int;

// A party member wields only some of them.
enum class WeaponType : int;
