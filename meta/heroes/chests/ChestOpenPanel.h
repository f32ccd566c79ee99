#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/cards/TrapCell.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

/// The earlier chest window. It adds each reward to what the player has, and then lists all of them.
/// Without rewards it only shows the chest, and a tap closes it.
class ChestOpenPanel final : public BaseWindow {
public:
    void CloneChestSpine(std::string_view skin);
    /// Grants a reward and notes it for the show. `key` is 1 for gems, 4 for talent points, 11 for challenge
    /// coins, or the row of a trap for its cards. Any other key means gold.
    void AddReward(int key, int amount);
    /// Begins to show the rewards that were added.
    void ReadyChestAnimation();
    /// Lets the next tap open the chest.
    void SetCanOpen() { canOpen = true; }

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    /// "rewards" grants the player some.
    void ShowExample(std::string_view which) override;

private:
    struct Entry {
        ShowRewardData reward;
        std::int64_t heldBefore = 0;
        const TrapSheet* card = nullptr;
        bool isNew = false;
        std::int64_t powerFrom = 0, powerTo = 0;
    };

    void OnTap();
    void Leave();
    void OpenNext();
    Routine Present(Entry entry);
    void TurnFlyingCard(float share);
    void ShowReward(const Entry& entry);
    void ShowTotal(const Entry& entry, std::int64_t total);
    Routine ShowResult();
    void HideReward();

    std::vector<Entry> entries;
    std::size_t curRDIndex = 0;  // after the last reward come the list and then the end
    bool canOpen = true;
    bool showOver = true;

    float quickRatio = 2.5f;
    float flyStartY = -400.0f, flyDestY = 330.0f;
    float chestOpenAnchor = -420.0f, chestResultAnchor = 680.0f;

    Ref<Button> btn_Open;
    Ref<Puppet> chest;
    Ref<Object> chestLight, countTag, node_item, node_result, goldLight;
    Ref<Image> flyCard, flyPicture;
    Ref<ParticleSystem> lightning;
    Ref<TrapCell> rewardCard;
    Ref<RewardInfoContainer> rewardItem, resultList;
    Ref<Text> txt_count, txt_name, txt_total, txt_tips;

    FIELDS(ChestOpenPanel, quickRatio, flyStartY, flyDestY, chestOpenAnchor, chestResultAnchor, btn_Open,
           chest, chestLight, countTag, node_item, node_result, goldLight, flyCard, flyPicture, lightning,
           rewardCard, rewardItem, resultList, txt_count, txt_name, txt_total, txt_tips);
};
REGISTER_COMPONENT(ChestOpenPanel);
