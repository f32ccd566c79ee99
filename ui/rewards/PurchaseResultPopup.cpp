#include "ui/rewards/PurchaseResultPopup.h"

#include <utility>

#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Newcomers.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/common/AboveTopCanvasManager.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

/// What the window shows, and who fills it in, as soon as it has loaded.
struct UnseenRewards final : Singleton<UnseenRewards> {
    std::vector<ShowRewardData> rewards;
    std::vector<std::function<void(PurchaseResultPopup&)>> openers;
};

}  // namespace

void PurchaseResultPopup::Open(const std::vector<ShowRewardData>& rewards,
                               std::function<void(PurchaseResultPopup&)> onOpen) {
    UnseenRewards& unseen = UnseenRewards::Instance();
    unseen.rewards.insert(unseen.rewards.end(), rewards.begin(), rewards.end());
    const PageBean* const page = UIManager::Instance().GetPageBean(UIName::PurchaseResultPopup);
    if (!page || !page->isLoading) unseen.openers.clear();  // those of a scene that has ended meanwhile
    if (onOpen) unseen.openers.push_back(std::move(onOpen));
    GUIManager::Instance().ShowUI<PurchaseResultPopup>([](PurchaseResultPopup& opened) {
        for (const auto& opener : std::exchange(UnseenRewards::Instance().openers, {}))
            opener(opened);
    });
}

void PurchaseResultPopup::OnCreate() {
    BaseWindow::OnCreate();
    event_darken->onClick.Listen(*this, [this] { ClosePage(); });
    btn_close->onClick.Listen(*this, [this] { ClosePage(); });
    btn_videoGet->onClick.Listen(*this, [this] { WatchVideo(); });
    ShowOffer(false);
}

void PurchaseResultPopup::ShowExample(std::string_view) {
    rewards = {{ShowRewardType::Card, 5009, 1},
               {ShowRewardType::Gem, 0, 15},
               {ShowRewardType::Gold, 0, 400},
               {ShowRewardType::PassExp, 0, 10},
               {ShowRewardType::DailyScore, 0, 20}};
}

void PurchaseResultPopup::OnShow() {
    for (ShowRewardData& reward : std::exchange(UnseenRewards::Instance().rewards, {}))
        rewards.push_back(std::move(reward));
    rewardInfoContainer->AddDisplayItem(rewards);
    const std::size_t count = rewardInfoContainer->Count();
    auto& cells = rewardInfoContainer->GetObject().Get<GridLayout>();
    cells.columns = count > 9 ? 5 : 3;
    cells.cellSize = count > 9 ? Vec2{136.0f, 142.0f} : Vec2{226.0f, 234.0f};
    SoundManager::Instance().PlayUISound(SoundDefine::CardUpgrade);
}

// ---- More for an advert

void PurchaseResultPopup::SetBtnVideoGetOnClick(std::function<void(bool)> rewardAction,
                                                DTLogEvent::Source sceneName, std::string_view detailInfo,
                                                std::string_view actionName) {
    videoAction = std::move(rewardAction);
    videoScene = sceneName;
    videoDetail = detailInfo;
    videoActionName = actionName;
    ShowOffer(true);
    GuardNewcomer(btn_videoGet->GetObject());  // the tap was meant for the rewards alone
    DTLogEvent::Logad_in_view(sceneName);
    timer.Stop();
    timer = AllowClosing();
}

void PurchaseResultPopup::CloseVideoBtn() {
    btn_videoGet->GetObject().SetActive(false);
}

void PurchaseResultPopup::ShowOffer(bool isOffered) {
    btn_videoGet->GetObject().SetActive(isOffered);
    btn_close->GetObject().SetActive(isOffered);
    txt_Tips->SetActive(!isOffered);
    event_darken->SetInteractable(!isOffered);
}

Routine PurchaseResultPopup::AllowClosing() {
    canBack = false;
    co_await GameSeconds(1.0f);
    canBack = true;
}

void PurchaseResultPopup::WatchVideo() {
    timer.Stop();
    canBack = true;
    SocialManager::Instance().RewardAdCheckTicket(videoAction, videoScene.name, videoDetail, videoActionName);
}

// ---- Closing

Task<> PurchaseResultPopup::UntilSeen() {
    co_await RealSeconds(0.2f);  // the window may still be loading
    co_await Until([] { return !UIManager::Instance().IsOpen(UIName::PurchaseResultPopup); });
}

void PurchaseResultPopup::ClosePage() {
    if (canBack) GUIManager::Instance().CloseUI(UIName::PurchaseResultPopup);
}

void PurchaseResultPopup::OnClose() {
    BaseWindow::OnClose();
    AboveTopCanvasManager::Instance().FlyRewards(std::exchange(rewards, {}));
    GameManager::Instance().MatchGuide();
    ShowOffer(false);
    canBack = true;  // also ends the first second of an offer
    if (const auto action = std::exchange(closeAction, nullptr)) action();
}
