#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/time/Tasks.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

class DailyMission;

/// Shows a banner for each finished mission, one after the other, and last for a finished task of the main
/// line. Banners run on real time and let touches through, in a battle too. They give way to celebrations,
/// and come when those are over.
class DailyMissionTips final : public BaseWindow {
public:
    /// Shows the banners that are waiting. Does nothing while there are no pages.
    static void Open();

    void OnShow() override;
    void ShowExample(std::string_view) override;
    void OnDisable() override { Showing = false; }

private:
    struct Banner {
        const DailyMission* mission = nullptr;  // only to compare; null for a task of the main line
        std::string text;
        int target = 1;
        std::vector<ShowRewardData> rewards;
        bool needsPass = false;
    };

    static std::optional<Banner> FindNext();
    static void Forget(const Banner& shown);
    Routine GenPage();
    void Fill(const Banner& next);
    void SetDisplayProgress(float share, int target);

    bool Showing = false;
    int shownCount = -1;

    Ref<Image> banner;
    Ref<Object> usualPlace;
    Ref<Object> placeOnMissions;  // that page's points stand at the usual place
    Ref<Image> kind;
    Ref<Text> descTxt;
    Ref<Slider> bar;
    Ref<Text> progress;
    Ref<RewardInfoContainer> rdNode;
    Ref<Object> passMissionNode;

    FIELDS(DailyMissionTips, banner, usualPlace, placeOnMissions, kind, descTxt, bar, progress, rdNode,
           passMissionNode);
};
REGISTER_COMPONENT(DailyMissionTips);
