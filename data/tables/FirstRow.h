#pragma once

/// The rows with which the sheets of things begin that also have an enumeration: a trap's row is
/// `FirstRow::Trap` plus the number of its `TrapType`.
namespace FirstRow {

constexpr int Chapter = 101;
constexpr int Role = 1001;
constexpr int Unit = 2001;
constexpr int Trap = 5001;  // in `TrapSheet` and in `TrapUpgradeSheet`
constexpr int State = 7001;
constexpr int Talent = 8001;

}  // namespace FirstRow
