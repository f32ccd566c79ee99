#pragma once

#include <optional>
#include <string>

#include "data/GameTypes.h"
#include "services/store/PaidOrder.h"

struct GameRole;

/// How a hero is won: the column `UnlockConditions`.
enum class RoleLockType { Default, PayMent, Level, SpecialOffer, Gold, Gem, BattlePass, NoWay };

/// Buying heroes and raising them and their skills. What is refused changes nothing.
namespace Heroes {
constexpr int Count = static_cast<int>(RoleType::Count);
constexpr int SkillLevelCap = 50;

const GameRole& RowOf(RoleType hero);
RoleLockType LockOf(RoleType hero);
int LevelPrice(RoleType hero);
int SkillPrice(RoleType hero, SkillType skill);
bool IsSkillAffordable(RoleType hero, SkillType skill);
/// His next level, or that of one of his skills. Caps are not looked at.
bool IsAnythingAffordable(RoleType hero);

/// For gold or gems.
bool Buy(RoleType hero);
/// Where they count, a level is free during a lesson and is reported to the main line's tasks.
enum class Errands { Count, DontCount };
bool Raise(RoleType hero, Errands errands = Errands::Count);
bool RaiseSkill(RoleType hero, SkillType skill, Errands errands = Errands::Count);
}  // namespace Heroes

/// A hero from the store.
struct HeroOrder {
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(HeroOrder);
