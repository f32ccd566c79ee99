#include "meta/board/MonopolyMissionAndShopMono.h"

#include "core/EventCenter.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/board/MonopolyShopMono.h"
#include "meta/board/rules/BoardCells.h"
#include "meta/board/rules/BoardSeason.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/common/AboveTopCanvasManager.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/FlyContainer.h"

void MonopolyMissionAndShopMono::InitProperty() {
    missionBtn->onChange.Listen(*this, [this](bool isOn) {
        if (isOn) MissionButtonOnClicked();
    });
    shopBtn->onChange.Listen(*this, [this](bool isOn) {
        if (isOn) ShopButtonOnClicked();
    });
    spaceClickHide->onClick.Listen(*this, &BaseWindow::Hide);
    closeBtn->onClick.Listen(*this, &BaseWindow::Hide);
    diceImage->onClick.Listen(*this, &MonopolyMissionAndShopMono::JumpToEvent);
    EventCenter::AddListener(UIEvent::MonopolyShop_GainDiceShowClose, this,
                             &MonopolyMissionAndShopMono::OnGainDice);
    ShowTab(false);
}

void MonopolyMissionAndShopMono::ShowExample(std::string_view which) {
    ShowTab(which == "shop");
}

void MonopolyMissionAndShopMono::OnShow() {
    missionList->OnShow();
    shopList->OnShow();
}

void MonopolyMissionAndShopMono::OnFrame() {
    if (BoardSeason::IsOutOfSeason()) return Hide();
    const int dice = GetMonopolyPlayerData().diceCount;
    if (dice != shownDice) diceCount->SetText(shownDice = dice);
}

void MonopolyMissionAndShopMono::MissionButtonOnClicked() {
    SocialManager::Instance().LogEvent("Game_UI", "Monopoly_Task");
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::monopolyMission);
    ShowTab(false);
}

void MonopolyMissionAndShopMono::ShopButtonOnClicked() {
    SocialManager::Instance().LogEvent("Game_UI", "Monopoly_shop");
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::monopolyShop);
    ShowTab(true);
}

void MonopolyMissionAndShopMono::ShowTab(bool isShop) {
    missionBtn->SetOnQuietly(!isShop);
    shopBtn->SetOnQuietly(isShop);
    missionList->GetObject().SetActive(!isShop);
    shopList->GetObject().SetActive(isShop);
}

void MonopolyMissionAndShopMono::JumpToEvent() {
    GUIManager::Instance().ShowUI(UIName::MonopolyEvent);
    Hide();
}

void MonopolyMissionAndShopMono::OnGainDice(const ShowRewardData& dice) {
    if (!IsActive()) return;
    FlyContainer& flights = AboveTopCanvasManager::Instance().Flights();
    flights.PlayFly(diceImage->GetObject().GetChild("icon"), dice);
    flights.AddSound(dice);
}
