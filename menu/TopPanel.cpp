#include "menu/TopPanel.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/ShowRewardData.h"
#include "data/save/PlayerData.h"
#include "menu/MenuView.h"
#include "menu/Stamina.h"
#include "meta/shop/window/ShopView.h"
#include "ui/UIEvent.h"
#include "ui/common/Amounts.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr const char* Changes[] = {UIEvent::GOLD_CHANGE, UIEvent::GEM_CHANGE, UIEvent::POWER_CHANGE,
                                   UIEvent::CHAPTER_CHANGE, UIEvent::PROFILE_CHANGE};

void OpenShopAt(const Object& bar, ShopSection section) {
    if (MenuView* menu = bar.FindInParents<MenuView>()) menu->OpenShopViewSetFocus(section);
}

}  // namespace

TopPanel* TopPanel::Find() {
    const MenuView* home = MenuView::Find();
    return home ? home->GetObject().FindInChildren<TopPanel>() : nullptr;
}

void TopPanel::OnCreate() {
    BaseWindow::OnCreate();
    GUIManager& gui = GUIManager::Instance();
    levelBtn->onClick.Listen(*this, [&gui] { gui.ShowUI(UIName::PersonalView); });
    powerBtn->onClick.Listen(*this, [&gui] { gui.ShowUI(UIName::PowerView); });
    goldBtn->onClick.Listen(*this, [this] { OpenShopAt(GetObject(), ShopSection::Gold); });
    gemBtn->onClick.Listen(*this, [this] { OpenShopAt(GetObject(), ShopSection::Gems); });
    for (const char* change : Changes)
        EventCenter::AddListener(change, this, &TopPanel::SetTopUI);
    PlayerData::Instance().DetectBindingProfile();
    SetTopUI();
    MatchPowerTime();
}

void TopPanel::OnDestroy() {
    for (const char* change : Changes)
        EventCenter::RemoveListener(change, this, &TopPanel::SetTopUI);
}

void TopPanel::SetTopUI() {
    PlayerData& player = PlayerData::Instance();
    const PlayerDataStruct& data = player.data;
    const PlayerProfile& profile = player.GetProfile();
    playerName->SetText(data.playerName);
    levelNum->SetText(data.level);
    const std::int64_t needed = std::max<std::int64_t>(CalcUtility::GetLevelTotalExp(data.level), 1);
    expNum->SetText(std::to_string(data.exp) + "/" + std::to_string(needed));
    expBar->fillAmount = std::clamp(static_cast<float>(data.exp) / static_cast<float>(needed), 0.0f, 1.0f);
    ShowAmounts();
    head->SetPlayerHead(profile.avatarId, profile.avatarFrameId);
}

void TopPanel::ShowAmounts() {
    PlayerData& player = PlayerData::Instance();
    const auto arrived = [](std::int64_t owned, std::int64_t flying) {
        return std::max<std::int64_t>(owned - flying, 0);
    };
    powerNum->SetText(std::to_string(arrived(player.data.power, flyingPower)) + "/" +
                      std::to_string(player.GetPlayerMaxPower()));
    goldNum->SetText(AmountText(arrived(player.data.gold, flyingGold)));
    gemNum->SetText(AmountText(arrived(player.data.gem, flyingGems)));
}

void TopPanel::CountUp(const ShowRewardData& won, float flightSeconds) {
    const auto count = [&](Object& counter, std::int64_t& flying) {
        const std::int64_t amount = won.rdValue;
        flying += amount;
        ShowAmounts();
        // Counts in steps, because several prizes may be flying to the same counter.
        StartTween(
            this, 0.5f,
            [this, &flying, amount, counted = std::int64_t{0}](float share) mutable {
                const std::int64_t now = std::llround(static_cast<double>(amount) * share);
                flying -= now - std::exchange(counted, now);
                ShowAmounts();
            },
            [&counter] { Bump(counter, 1.15f, 0.3f); })
            .Delay(flightSeconds)
            .Ease(Easing::Linear)
            .InRealTime();
    };
    if (won.rewardType == ShowRewardType::Power) count(powerBtn->GetObject(), flyingPower);
    if (won.rewardType == ShowRewardType::Gold) count(goldBtn->GetObject(), flyingGold);
    if (won.rewardType == ShowRewardType::Gem) count(gemBtn->GetObject(), flyingGems);
}

void TopPanel::MatchPowerTime() {
    const std::int64_t left = Stamina::Recover(Tools::GetTimestamp());
    powerTime->GetObject().SetActive(left > 0);
    if (left > 0) powerTime->SetText(Tools::FormatTime(left));
}
