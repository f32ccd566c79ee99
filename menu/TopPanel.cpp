#include "menu/TopPanel.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "menu/Amounts.h"
#include "menu/MenuView.h"
#include "menu/Stamina.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr const char* Changes[] = {UIEvent::GOLD_CHANGE, UIEvent::GEM_CHANGE, UIEvent::POWER_CHANGE,
                                   UIEvent::CHAPTER_CHANGE, UIEvent::PROFILE_CHANGE};
constexpr int GoldSection = 0;
constexpr int GemSection = 1;

void OpenShopAt(const Object& bar, int section) {
    if (MenuView* menu = bar.FindInParents<MenuView>()) menu->OpenShopViewSetFocus(section);
}

}  // namespace

void TopPanel::OnCreate() {
    BaseWindow::OnCreate();
    GUIManager& gui = GUIManager::Instance();
    levelBtn->onClick.Listen(*this, [&gui] { gui.ShowUI(UIName::PersonalView); });
    powerBtn->onClick.Listen(*this, [&gui] { gui.ShowUI(UIName::PowerView); });
    goldBtn->onClick.Listen(*this, [this] { OpenShopAt(GetObject(), GoldSection); });
    gemBtn->onClick.Listen(*this, [this] { OpenShopAt(GetObject(), GemSection); });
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
    expNum->SetText(GroupedNumber(data.exp) + "/" + GroupedNumber(needed));
    expBar->fillAmount = std::clamp(static_cast<float>(data.exp) / static_cast<float>(needed), 0.0f, 1.0f);
    powerNum->SetText(std::to_string(data.power) + "/" + std::to_string(player.GetPlayerMaxPower()));
    goldNum->SetText(AmountText(data.gold));
    gemNum->SetText(AmountText(data.gem));
    head->SetPlayerHead(profile.avatarId, profile.avatarFrameId);
}

void TopPanel::MatchPowerTime() {
    const std::int64_t left = Stamina::Recover(Tools::GetTimestamp());
    powerTime->GetObject().SetActive(left > 0);
    if (left > 0) powerTime->SetText(Tools::FormatTime(left));
}
