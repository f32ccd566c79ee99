#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/time/Tasks.h"
#include "ui/cards/TrapCell.h"
#include "ui/rewards/RewardInfoContainer.h"

/// An offer to open the same chest again, made after all rewards were shown.
struct OpenMoreOffer {
    /// Pays, draws and opens the window again.
    std::function<void()> openMoreBtnClicked = {};
    /// The price in gems, chest keys or equipment tickets. Empty when it is free.
    std::optional<ShowRewardData> costData = {};
    int openNum = 1;
    bool isAD = false;
};

/// What has come out of a chest. The player already owns it.
struct ChestReveal {
    std::vector<ShowRewardData> rewards = {};
    std::string chestSkinName = "Woodenchest";
    std::optional<OpenMoreOffer> openMore = {};
    /// How many openings it counts as for the achievements.
    int chestOpenNum = 1;
    /// Set for the equipment chest: its best items get a great entrance, and come first in the grid.
    bool fromShopEquipOpen = false;
    std::function<void()> closeCallBack = {};
};

/// Opens any chest: its rewards one at a time, then all of them in a grid. It grants nothing.
///     if (const Receipt receipt = ClaimChest()) EquipmentChestOpenPanel::Open(receipt.rewards,
///     chest->Skin());
class EquipmentChestOpenPanel final : public BaseWindow {
public:
    static void Open(ChestReveal reveal);
    static void Open(std::vector<ShowRewardData> rewards, std::string chestSkinName);
    /// Doesn't report the opening to the event of the seven days, because the purchase has done so. `Open`
    /// reports it.
    static void OpenUncounted(ChestReveal reveal);

    void ResetChest(ChestReveal reveal);
    /// Called by a tap anywhere.
    void OpenChest();
    void SkipBtnClick();

    void OnCreate() override;
    void ShowExample(std::string_view which) override;
    void OnShow() override;
    void Hide() override;

private:
    void MatchSprite(const OpenMoreOffer& offer);
    void OnOpenMoreClick();
    void OpenNext(bool isFirst);
    void OnChestEvent(std::string_view event);
    Routine Present(ShowRewardData reward);
    void TurnFlyingCard(float seconds);
    /// Shows the beam a moment later.
    Routine PlayAppear();
    void ShowPrize(const ShowRewardData& reward);
    void HidePrize();
    void ShowEnd();
    Routine ShowResult();
    void SortRewards();
    bool IsSpecial(const ShowRewardData& reward) const;

    ChestReveal chest;
    std::size_t curRewardProgress = 0;
    bool clickOpen = false;
    bool rewardShowOver = false;
    double openMoreAgainAt = 0.0;  // real time
    Routine step;  // the presentation or the grid that is running; there is never more than one

    float perOpenDelayTime = 0.5f;
    float showResultDelayTime = 0.2f;
    float delayPurpleAppear = 0.3f;
    float purpleFlySeconds = 0.5f;
    float purpleRotateDuration = 0.6f;
    float purpleFlyY = 560.0f;
    Curve purpleCardMoveCurve;

    Ref<Button> openChestBtn, btn_skipOpenChestProgress, openMoreBtn;
    Ref<Object> node_chest, node_reward, node_flyCard, node_result, beam, prize;
    Ref<Puppet> node_skeletonGraphic, resultChest;
    Ref<Image> rays;
    Ref<TrapCell> prizeCard;
    Ref<Text> prizeName, txt_click_tip;
    Ref<RewardInfoContainer> rewardNodeFly, node_result_content;
    Ref<RectTransform> resultShelf;
    Ref<ParticleSystem> openChestParticles, p_NormalAppear, p_PurpleAppear, cardChangeParticle;

    FIELDS(EquipmentChestOpenPanel, perOpenDelayTime, showResultDelayTime, delayPurpleAppear,
           purpleFlySeconds, purpleRotateDuration, purpleFlyY, purpleCardMoveCurve, openChestBtn,
           btn_skipOpenChestProgress, openMoreBtn, node_chest, node_reward, node_flyCard, node_result, beam,
           prize, node_skeletonGraphic, resultChest, rays, prizeCard, prizeName, txt_click_tip, rewardNodeFly,
           node_result_content, resultShelf, openChestParticles, p_NormalAppear, p_PurpleAppear,
           cardChangeParticle);
};
REGISTER_COMPONENT(EquipmentChestOpenPanel);
