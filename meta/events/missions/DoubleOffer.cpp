/*
 * Opens the rewards window for a claim and, after a watched video, grants the claim again and
 * shows the second receipt in a fresh window.
 */
#include "meta/events/missions/DoubleOffer.h"

#include <memory>

#include "engine/time/Tasks.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/PurchaseResultPopup.h"

namespace {

// Takes the receipt by value, because the coroutine goes on after its caller has returned.
Task<> ShowSecondHelping(Receipt receipt) {
    GUIManager::Instance().CloseUI(UIName::PurchaseResultPopup);
    co_await RealSeconds(0.1f);
    receipt.Show();
}

}  // namespace

void ShowWithDoubleOffer(const Receipt& claimed, DTLogEvent::Source adScene, std::string detail,
                         std::function<Receipt()> grantAgain) {
    if (claimed.rewards.empty()) return;
    // The flag is shared by all copies of this callback, so a second watched video grants nothing.
    const auto onVideo = [grantAgain, isTaken = std::make_shared<bool>(false)](bool isWatched) {
        if (isWatched && !std::exchange(*isTaken, true)) (void)ShowSecondHelping(grantAgain());
    };
    PurchaseResultPopup::Open(claimed.rewards, [=](PurchaseResultPopup& page) {
        page.SetBtnVideoGetOnClick(onVideo, adScene, detail, "Double");
    });
}
