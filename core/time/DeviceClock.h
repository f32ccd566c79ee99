#pragma once

/// The device's own clock: what the player sees on the wall. Tests and the scripted player may turn it.
namespace DeviceClock {

/// Since 1970-01-01 00:00 UTC, with fraction.
double UtcMilliseconds();
/// The local date and time counted as if they were UTC: a whole multiple of a day is a local midnight.
double LocalMilliseconds();
/// How far local time is ahead of UTC at that moment.
double LocalOffsetMilliseconds(double utcMilliseconds);

/// Moves the clock on (or back) by that much from now on.
void Turn(double milliseconds);
/// Stands still at this UTC time with this offset, until `Resume`.
void Stop(double utcMilliseconds, double localOffsetMilliseconds = 0.0);
void Resume();

}  // namespace DeviceClock
