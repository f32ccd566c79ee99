#pragma once

#include <cstdint>
#include <functional>

#include "battle/modes/endless/ChallengeRun.h"
#include "battle/modes/result/ResultView.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

/// Closes an endless run: the score counts up and fills the chest, and a tap opens the chest.
class CMGameOver final : public ResultView {
public:
    void Init(const BattleResult& finished) override;

    void OnCreate() override;
    void ShowExample(std::string_view which) override;
    void OnDisable() override;

private:
    void Show(const ChallengeRun& finished);
    Routine RunSequence();
    Task<> CountUp(std::int64_t points, float speed, void (CMGameOver::*show)(std::int64_t));
    void ShowScore(std::int64_t points);
    void ShowChest(std::int64_t points);
    void ShowPrize();
    void BgClick();
    void OnCloseChestPanel();

    ChallengeRun run;
    int chestLv = 0;  // the level that is shown
    float scale = 1.0f;
    int clickCount = 0;
    int scoreSoundId = -1;

    float scoreSpeed = 0.0f;  // points a second, at first
    float chestLvSpeed = 0.0f;
    Ref<Text> txt_title, txt_total_score, txt_survival_time, txt_kill, txt_wave, txt_chestLv, txt_chestName,
        txt_chestGrade;
    Ref<Image> ribbon, chestFrame;
    Ref<Object> rays, node_tips, node_tap_continue;
    Ref<Slider> chestBar;
    Ref<Puppet> skeletonGraphic, chestIcon;
    Ref<Button> touchBtn;

    FIELDS(CMGameOver, scoreSpeed, chestLvSpeed, txt_title, txt_total_score, txt_survival_time, txt_kill,
           txt_wave, txt_chestLv, txt_chestName, txt_chestGrade, ribbon, chestFrame, rays, node_tips,
           node_tap_continue, chestBar, skeletonGraphic, chestIcon, touchBtn);
};
REGISTER_COMPONENT(CMGameOver);
