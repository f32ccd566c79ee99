#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/events/missions/ActivityChests.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/ItemDetailShow.h"

/// The bar of five chests at the top of the mission window. A tap opens a chest that is ready, and shows what
/// any other one holds.
class LivenessUI final : public BaseWindow {
public:
    void Show(ActivityChests::Track shownTrack);

    float Share() const { return bar->Value(); }
    /// Lets points fly from an object to the bar, which then grows.
    void ShowGain(const Object& from, float shareBefore);

    void OnDisable() override;

private:
    void OnStepClick(int index);

    ActivityChests::Track track = ActivityChests::Track::DailyMission;

    Ref<Slider> bar;
    Ref<Text> curScoreText;
    Ref<Image> livenessTag;
    Ref<Object> allStepBtn;
    Ref<ItemDetailShow> rdDetailShow;

    FIELDS(LivenessUI, bar, curScoreText, livenessTag, allStepBtn, rdDetailShow);
};
REGISTER_COMPONENT(LivenessUI);
