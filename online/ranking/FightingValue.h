#pragma once

#include <cstdint>

/// Combat power: one number for the strength of the account. Its weights stand in `CECalc`.
namespace FightingValue {

/// The most that a ranking shows.
constexpr std::int64_t MaxFight = 99'999'999;

/// Only reckons it; whoever has changed something calls `RankingSystem::CalcFighting`.
std::int64_t CalcFighting();

}  // namespace FightingValue
