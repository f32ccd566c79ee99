#pragma once

#include <string>
#include <string_view>

/// Which names a player may take, and what a new name costs.
namespace PlayerName {

constexpr int Longest = 15;
constexpr int consumeGem = 500;  // the first change is free

/// Counts UTF-16 units, as the ranking server does.
int LengthOf(std::string_view name);
/// Whether the name is neither empty nor too long, and has no white space.
bool VerifyFormat(std::string_view name);

enum class Outcome { Changed, NoGem, InvalidName };
/// Charges the price, saves the name, and tells the ranking server and the event bus.
Outcome Change(const std::string& name);

}  // namespace PlayerName
