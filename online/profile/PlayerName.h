#pragma once

#include <string>
#include <string_view>

/// What a player may call himself, and what a new name costs.
namespace PlayerName {

constexpr int Longest = 15;
constexpr int consumeGem = 500;  // from the second change on

/// In UTF-16 units, as the ranking server counts.
int LengthOf(std::string_view name);
/// Not empty, not too long, and without white space.
bool VerifyFormat(std::string_view name);

enum class Outcome { Changed, NoGem, InvalidName };
/// Charges, saves, and tells the ranking server and the event bus.
Outcome Change(const std::string& name);

}  // namespace PlayerName
