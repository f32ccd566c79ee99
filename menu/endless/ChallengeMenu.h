#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

struct ChallengeModeSheet;

/// The endless challenge on the world tab. The player chooses a difficulty and pays its fee.
class ChallengeMenu final : public BaseWindow, public Uncovered {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override { MatchChallengeListChange(); }

private:
    void MatchChallengeProgress();
    void MatchChallengeListChange();
    void ShowToken(Object& token, int number) const;
    void RefeashChallengeCoin();
    void ShowStartButton();
    void Step(int by);
    void OnBtnChallengeStartClick();
    void OnBtnChallengeReturnClick();
    const ChallengeModeSheet& Chosen() const;

    int challengeDifficultySelectNum = 1;
    int challengeDifficultyMaxNum = 1;
    int challengeDifficultyProgress = 0;  // the highest one that was won
    bool isLeaving = false;

    Ref<Object> list_challenge_levelList, rt_challenge_start_lock;
    Ref<Button> btn_challenge_arrowLeft, btn_challenge_arrowRight, btn_challenge_start, btn_challenge_shop,
        btn_challenge_return, btn_challenge_ranking;
    Ref<Text> txt_challenge_cost, txt_challenge_start_lock;

    FIELDS(ChallengeMenu, list_challenge_levelList, rt_challenge_start_lock, btn_challenge_arrowLeft,
           btn_challenge_arrowRight, btn_challenge_start, btn_challenge_shop, btn_challenge_return,
           btn_challenge_ranking, txt_challenge_cost, txt_challenge_start_lock);
};
REGISTER_COMPONENT(ChallengeMenu);
