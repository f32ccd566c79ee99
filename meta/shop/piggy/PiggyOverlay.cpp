/*
 * Plays the filling of the piggy bank over the page behind it and then hides itself. ShowPiggy
 * activates the object and starts Fill, which works from one snapshot of the bank. Both the end of
 * Fill and a tap on the dark cover lead to Uncover.
 */
#include "meta/shop/piggy/PiggyOverlay.h"

#include <algorithm>

#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"
#include "engine/time/Tween.h"
#include "engine/ui/Newcomers.h"
#include "meta/shop/piggy/PiggyBank.h"
#include "ui/pages/BaseWindow.h"

void PiggyOverlay::OnCreate() {
    BaseWindow::OnCreate();
    piggyDarken->onClick.Listen(*this, [this] { Uncover(); });
}

/// Whoever still taps the pig doesn't mean the buttons that lay behind it.
void PiggyOverlay::Uncover() {
    GetObject().SetActive(false);
    GuardNewcomer(*GetObject().Parent());
}

void PiggyOverlay::ShowPiggy(int countBefore) {
    if (!PiggyBank::IsUnlocked()) return;
    GetObject().SetActive(true);
    Fill(countBefore);
}

Routine PiggyOverlay::Fill(int countBefore) {
    const PiggyBank bank = PiggyBank::Current();
    bank.ShowOn(*piggyGauge, *piggyPig);
    PiggyBank::DropGemInto(*piggyPig);
    // Starts no higher than the present count, so the number can't run backwards: with 80 before
    // and 50 now it stays at 50.
    ValueTo<float>(this, static_cast<float>(std::min(countBefore, bank.current)),
                   static_cast<float>(bank.current), 0.5f,
                   [this, bank](float count) { bank.ShowCount(*piggyGauge, RoundHalfEven(count)); })
        .InRealTime();
    co_await RealSeconds(1.0f);
    MoveTo(piggyPig->GetObject(), piggyEndPoint->Position(), 0.5f).InRealTime();
    ScaleTo(piggyPig->GetObject(), 0.25f, 0.5f).InRealTime();
    co_await RealSeconds(1.0f);
    Uncover();
}
