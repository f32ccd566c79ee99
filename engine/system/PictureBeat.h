#pragma once

#include <chrono>

/// Decides for how long each picture stays on the display: always for the same number of its refreshes, so
/// that all that moves does so evenly. As many as leave sixty pictures a second, which are enough and spare
/// the battery.
///
/// The graphics driver counts them where it can, and the game never waits for anything else. Where it can't,
/// the clock does; now and then a picture comes early then, to find out when exactly the display refreshes.
class PictureBeat {
public:
    using Clock = std::chrono::steady_clock;

    /// Begins on a display of `refreshRate` Hz as SDL tells it, without the fraction; 0 when nobody knows it.
    explicit PictureBeat(int refreshRate = 0);

    /// Returns for how many refreshes each picture stays.
    int Refreshes() const { return refreshes; }
    Clock::duration RefreshTime() const { return refreshTime; }

    /// Tells whether the driver has promised to count the refreshes. On Wayland it counts to one.
    void SetCountedByDriver(bool isCounted) { isCountedByDriver = isCounted; }
    /// Returns the earliest moment for the next picture.
    Clock::time_point NextPicture() const;
    /// Takes the moments at which a picture was handed to the driver, and at which that gave the game leave
    /// to go on.
    void OnPictureShown(Clock::time_point begin, Clock::time_point end);

private:
    Clock::duration StayTime() const { return refreshTime * refreshes; }
    void JudgeDriver(Clock::time_point now);
    void FollowClock(Clock::time_point now);
    void LookForRefresh(Clock::time_point begin, Clock::time_point end);

    int refreshes;
    Clock::duration refreshTime;
    bool isCountedByDriver = true;

    Clock::time_point judgedFrom;
    int picturesJudged = 0;

    Clock::time_point due;
    Clock::time_point refreshSeen;  // the last time that a driver has waited for one
    Clock::time_point nextLook;
    Clock::duration lookPause;
    int looksLeft;
};
