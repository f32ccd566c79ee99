#pragma once

#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

class MonopolyMissionMono;
class MonopolyShopMono;
struct ShowRewardData;

/// The board event's missions and shop, as two tabs. Without a choice by its opener, it shows the last one
/// again.
class MonopolyMissionAndShopMono final : public BaseWindow, public Uncovered {
public:
    void MissionButtonOnClicked();
    void ShopButtonOnClicked();

    void InitProperty() override;
    /// "shop" shows the shop's tab.
    void ShowExample(std::string_view which) override;
    void OnShow() override;
    void OnUncovered() override { OnShow(); }
    void OnFrame() override;

private:
    void ShowTab(bool isShop);
    void JumpToEvent();
    void OnGainDice(const ShowRewardData& dice);

    int shownDice = -1;

    Ref<MonopolyMissionMono> missionList;
    Ref<MonopolyShopMono> shopList;
    Ref<Toggle> missionBtn, shopBtn;
    Ref<Button> spaceClickHide, closeBtn, diceImage;
    Ref<Text> diceCount;

    FIELDS(MonopolyMissionAndShopMono, missionList, shopList, missionBtn, shopBtn, spaceClickHide, closeBtn,
           diceImage, diceCount);
};
REGISTER_COMPONENT(MonopolyMissionAndShopMono);
