#include "battle/modes/endless/pages/ChallengeModeBuffPopup.h"

#include "battle/modes/dungeon/BuffLook.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "data/I2KeysDefine.h"
#include "data/PathDefine.h"
#include "data/tables/ChallengeSheets.h"
#include "engine/base/Numbers.h"
#include "engine/ui/Newcomers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/motion/FadeOut.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void ChallengeModeBuffPopup::OnCreate() {
    BaseWindow::OnCreate();
    refreshButton->onClick.Listen(*this, &ChallengeModeBuffPopup::OnRefreshClickAsync);
}

void ChallengeModeBuffPopup::ShowExample(std::string_view) {
    ChallengeMode* mode = ChallengeMode::Find();
    if (!mode) return;
    mode->buffs.AddExp(Ceiling(mode->buffs.ExpMax()));
    mode->buffs.MatchLevel();
    mode->buffs.Draw();
}

void ChallengeModeBuffPopup::OnShow() {
    if (!ChallengeMode::Find()) return;
    SoundManager::Instance().PlayUISound(SoundDefine::challengeMode_3_1);
    InitList();
}

void ChallengeModeBuffPopup::InitList() {
    const ChallengeBuffs& buffs = ChallengeMode::Current().buffs;
    level->SetText(Tools::FormatLevel(buffs.Level()));
    times->SetText(std::to_string(buffs.RedrawsLeft()) + "/1");
    FillRows(*panel, buffs.Offer(), [this](Object& card, const ChallengeBuff* buff, int index) {
        BuffLook::Show(card, PathDefine::GetGradePicture("pick", buff->quality - 1), buff->path);
        card.Get<Text>("Desc").SetText(ChallengeBuffs::MatchDesc(*buff, buff->arg1));
        card.Get<Button>().onClick.ListenAnew(*this, [this, index] { Pick(index); });
        DriftIn(card, {0.0f, 60.0f}, 0.2f, 0.08f * static_cast<float>(index));
    });
    GuardNewcomer(*panel);  // a tap on the card before isn't meant for the new one in its place
    challengeBuffView->Init();
}

void ChallengeModeBuffPopup::Pick(int index) {
    ChallengeMode& mode = ChallengeMode::Current();
    const auto place = static_cast<std::size_t>(index);
    if (place >= mode.buffs.Offer().size()) return;
    const ChallengeBuff& taken = *mode.buffs.Offer()[place];
    FadeOut::Hold(GetObject(), 0.45f);
    mode.PickBuff(place);
    SoundManager::Instance().PlayUISound(SoundDefine::challengeMode_3_1_select);
    if (mode.buffs.IsOwed()) return InitList();
    challengeBuffView->Receive(taken, panel->Child(place));
}

void ChallengeModeBuffPopup::OnRefreshClickAsync() {
    if (!ChallengeMode::Find()) return;
    ChallengeRun::ReportRedraw("buff", false, "BUFFTimes");
    if (ChallengeMode::Current().buffs.RedrawsLeft() < 1)
        return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOTIMES);
    SocialManager::Instance().RewardAdCheckTicket(
        [page = Ref(this)](bool isWatched) {
            if (isWatched && page && ChallengeMode::Current().buffs.Redraw()) page->InitList();
        },
        DTLogEvent::RewardADScene::challengeBuffRefresh.name, {}, {},
        AchievementSystem::AudioViewLogicStruct{AchievementSystem::AudioViewLogicType::challengeRefreshBuff});
}
