/*
 * Draws the chest bar for one track and handles taps on its chests. Show reads the score, the
 * share and the steps from ActivityChests and remembers the track, which later taps and flying
 * points refer to. After a claim it draws everything again, so the chests always follow the data
 * and not the tap.
 */
#include "meta/events/missions/LivenessUI.h"

#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/Rows.h"

using ActivityChests::StepGraphicType;

namespace {

std::string_view PictureOfPoints(ActivityChests::Track track) {
    return track == ActivityChests::Track::DailyMission    ? "treasure/reward/daily_score"
           : track == ActivityChests::Track::WeeklyMission ? "treasure/reward/week_score"
                                                           : "interface/icons/month";
}

}  // namespace

void LivenessUI::Show(ActivityChests::Track shownTrack) {
    track = shownTrack;
    const ActivityChests::Bar chests = ActivityChests::GetBar(track);
    rdDetailShow->GetObject().SetActive(false);
    // A growth begun by ShowGain may still be running, and would overwrite the value set on the
    // next line.
    KillTweensOf(bar->GetObject());
    bar->SetValue(chests.share);
    livenessTag->SetSprite(PictureOfPoints(track));
    curScoreText->SetText(std::to_string(chests.score) + (track == ActivityChests::Track::SignIn
                                                              ? Languages::Translate("Common_SignInTips")
                                                              : ""));
    FillRows(*allStepBtn, chests.steps, [this](Object& node, const ActivityChests::Step& step, int index) {
        const bool isOpened = step.state == StepGraphicType::Opened,
                   isReady = step.state == StepGraphicType::PreOpen;
        // Only the last chest is golden: with five steps that is index 4.
        const std::string look = index + 1 == ActivityChests::StepCount ? "gold" : "wood";
        node.Get<Image>("chest").SetSprite("treasure/puppet/chest_" + look + (isOpened ? "_open" : ""));
        node.GetChild("open").SetActive(isOpened);
        node.GetChild("light").SetActive(isReady);
        node.GetChild("badge").SetActive(isReady);
        node.Get<Text>("tagValue").SetText(step.threshold);
        node.Get<WidgetGroup>("tagValue").alpha = step.state == StepGraphicType::Short ? 0.55f : 1.0f;
        // Rows are filled again at each Show, so the listener is replaced and not added, or one
        // tap would count several times.
        node.Get<Button>().onClick.ListenAnew(*this, &LivenessUI::OnStepClick, index);
    });
}

// The caller has to read the share before Show sets the new one, since the old value can't be had
// from the bar afterwards.
void LivenessUI::ShowGain(const Object& from, float shareBefore) {
    FlyPictures(PictureOfPoints(track), from, livenessTag->GetObject());
    GrowFrom(*bar, shareBefore, 0.5f);
}

void LivenessUI::OnStepClick(int index) {
    // Tries to claim first. An empty receipt means that this chest can't be opened now, and the
    // tap shows its contents instead.
    if (const Receipt receipt = ActivityChests::Claim(track, index)) {
        Show(track);
        return receipt.Show();
    }
    const auto place = static_cast<std::size_t>(index);
    rdDetailShow->ShowBelow(*allStepBtn->Child(place).Rect(),
                            ActivityChests::GetBar(track).steps[place].rewards);
}

// Closes the detail box with the bar, so that it isn't still open when the bar is shown again.
void LivenessUI::OnDisable() {
    if (rdDetailShow) rdDetailShow->GetObject().SetActive(false);
}
