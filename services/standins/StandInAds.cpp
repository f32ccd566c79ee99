#include "services/standins/StandInAds.h"

#include "engine/system/Languages.h"
#include "services/standins/StandInDialog.h"

namespace {

AdEvent StandInAdEvent(AdKind kind, AdEvent::Step step, const std::string& unit) {
    AdInfo info{unit, "stand-in", unit, kind == AdKind::Rewarded ? "REWARDED" : "INTER"};
    info.Revenue = 0.001;  // ads that pay nothing are never chosen
    return {kind, step, info};
}

}  // namespace

void StandInAds::Start(const std::string&, std::function<void()> started,
                       std::function<void(const AdEvent&)> newListener) {
    listener = std::move(newListener);
    started();
}

void StandInAds::Load(AdKind kind, const std::string& unit) {
    ready.insert(unit);
    if (listener) listener(StandInAdEvent(kind, AdEvent::Step::Loaded, unit));
}

void StandInAds::Show(AdKind kind, const std::string& unit) {
    using enum AdEvent::Step;
    ready.erase(unit);
    listener(StandInAdEvent(kind, Displayed, unit));
    StandInDialog::Ask({Languages::Translate("StandIn_AdTitle"), Languages::Translate("StandIn_AdText")},
                       [tell = listener, kind, unit](bool isWatched) {
                           tell(StandInAdEvent(kind, RevenuePaid, unit));
                           if (isWatched) tell(StandInAdEvent(kind, RewardReceived, unit));
                           tell(StandInAdEvent(kind, Hidden, unit));
                       });
}
