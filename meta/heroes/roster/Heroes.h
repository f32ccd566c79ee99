#pragma once

#include <optional>
#include <string>

#include "data/GameTypes.h"
#include "services/store/PaidOrder.h"

struct GameRole;

/// How a hero is won. These are the values of the column `UnlockConditions`.
enum class RoleLockType { Default, PayMent, Level, SpecialOffer, Gold, Gem, BattlePass, NoWay };

/// Buys heroes, and upgrades them and their skills. A purchase that is refused changes nothing.
namespace Heroes {
constexpr int Count = static_cast<int>(RoleType::Count);
constexpr int SkillLevelCap = 50;

const GameRole& RowOf(RoleType hero);
RoleLockType LockOf(RoleType hero);
int LevelPrice(RoleType hero);
int SkillPrice(RoleType hero, SkillType skill);
bool IsAtLevelCap(RoleType hero);
bool IsSkillAffordable(RoleType hero, SkillType skill);
/// Whether the hero's next level, or that of one of their skills, can be paid.
bool IsAnythingAffordable(RoleType hero);

/// Buys a hero for gold or gems.
bool Buy(RoleType hero);
/// With `Count` a level is free during a lesson, and is reported to the tasks of the main line.
enum class Errands { Count, DontCount };
bool Raise(RoleType hero, Errands errands = Errands::Count);
bool RaiseSkill(RoleType hero, SkillType skill, Errands errands = Errands::Count);
}  // namespace Heroes

/// The purchase of a hero in the store.
struct HeroOrder {
    static PaidOrder Of(RoleType hero);
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(HeroOrder);
