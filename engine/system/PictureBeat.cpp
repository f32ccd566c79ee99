#include "engine/system/PictureBeat.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int PicturesASecond = 60;
constexpr std::chrono::seconds FirstLookPause{1}, LongestLookPause{60};
/// The game may need longer than a refresh for a picture. Then the driver has nothing to wait for.
constexpr int LooksInARow = 8;

/// SDL calls 59.94 Hz 59 and 143.98 Hz 143.
int WithFraction(int refreshRate) {
    const auto isUsual = [](int rate) { return rate % 12 == 0 || rate % 5 == 0; };
    return !isUsual(refreshRate) && isUsual(refreshRate + 1) ? refreshRate + 1 : refreshRate;
}

}  // namespace

PictureBeat::PictureBeat(int refreshRate) : lookPause(FirstLookPause), looksLeft(LooksInARow) {
    const int rate = refreshRate > 0 ? WithFraction(refreshRate) : PicturesASecond;
    refreshes = std::max(1, rate / PicturesASecond);
    refreshTime = Clock::duration(std::chrono::seconds(1)) / rate;
}

PictureBeat::Clock::time_point PictureBeat::NextPicture() const {
    return isCountedByDriver || looksLeft > 0 ? Clock::time_point() : due;
}

void PictureBeat::OnPictureShown(Clock::time_point begin, Clock::time_point end) {
    if (isCountedByDriver) return JudgeDriver(end);
    FollowClock(begin);
    if (looksLeft > 0) {
        LookForRefresh(begin, end);
    } else if (end > nextLook) {
        looksLeft = LooksInARow;
    }
}

/// A driver that was told never to wait, or that has no display, promises to count and doesn't. Others take a
/// few pictures at once before they wait, so only many of them tell.
void PictureBeat::JudgeDriver(Clock::time_point now) {
    constexpr int Enough = 60;
    if (picturesJudged++ == 0) judgedFrom = now;
    if (picturesJudged <= Enough) return;
    picturesJudged = 0;
    isCountedByDriver = now - judgedFrom > StayTime() * Enough * 9 / 10;
}

/// After a late picture the next one is due as if it hadn't been; after a pause the beat begins anew.
void PictureBeat::FollowClock(Clock::time_point now) {
    due = now - due < StayTime() / 2 && now >= due ? due + StayTime() : now + StayTime();
}

/// A driver that already holds a picture waits for the refresh that shows it. Two such moments tell how long
/// a refresh really takes, the more exactly the further they lie apart.
void PictureBeat::LookForRefresh(Clock::time_point begin, Clock::time_point end) {
    --looksLeft;
    const bool hasWaited = end - begin > refreshTime / 5;
    if (hasWaited) {
        const double passed = std::round(std::chrono::duration<double>(end - refreshSeen) / refreshTime);
        if (refreshSeen != Clock::time_point() && end - refreshSeen < 2 * LongestLookPause)
            refreshTime = std::chrono::duration_cast<Clock::duration>((end - refreshSeen) / passed);
        refreshSeen = end;
        // In the middle between two refreshes nothing happens when a picture is a little early or late.
        due = end + refreshTime / 2 + StayTime();
        looksLeft = 0;
    }
    if (looksLeft > 0) return;
    nextLook = end + lookPause;
    lookPause = std::min<Clock::duration>(2 * lookPause, LongestLookPause);
}
