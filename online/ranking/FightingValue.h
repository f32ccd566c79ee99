#pragma once

#include <cstdint>

/// Combat power: one number for the strength of the account. Its weights are in the sheet `CECalc`.
namespace FightingValue {

/// The highest value that a ranking shows.
constexpr std::int64_t MaxFight = 99'999'999;

/// Only calculates the value. Code that changes something calls `RankingSystem::CalcFighting` instead.
std::int64_t CalcFighting();

}  // namespace FightingValue
