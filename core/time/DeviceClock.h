#pragma once

/// The device's own clock, as players see it. Tests and the scripted player may change it.
namespace DeviceClock {

/// Returns the time since 1970-01-01 00:00 UTC, with its fraction.
double UtcMilliseconds();
/// Returns the local date and time, counted as if it were UTC: every whole multiple of a day is a local
/// midnight.
double LocalMilliseconds();
/// Returns how far local time is ahead of UTC at that moment.
double LocalOffsetMilliseconds(double utcMilliseconds);

/// Moves the clock forward by that much from now on, or back when it is negative.
void Turn(double milliseconds);
/// Stops the clock at this UTC time, with this offset of local time, until `Resume`.
void Stop(double utcMilliseconds, double localOffsetMilliseconds = 0.0);
void Resume();

}  // namespace DeviceClock
