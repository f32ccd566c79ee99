#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "data/rewards/RewardInfoContainer.h"
#include "data/rewards/ShowRewardData.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/heroes/chests/ChestMessageView.h"
#include "ui/cards/TrapCell.h"
#include "ui/pages/BaseWindow.h"

/// The earlier chest window: each reward is counted onto what the player has, then all are listed, and a
/// chest level that was reached is shown. Without rewards it shows the chest, and a tap closes it.
class ChestOpenPanel final : public BaseWindow {
public:
    /// The chest level before the last chest was opened; -1: none was.
    static inline int afterOpenCheckLv = -1;

    void CloneChestSpine(std::string_view skin);
    /// Grants it, and remembers it for the opening. `key`: 1 gems, 4 talent points, 11 challenge coins, the
    /// row of a trap its cards; all else is gold.
    void AddReward(int key, int amount);
    /// Begins to show what was added.
    void ReadyChestAnimation();
    /// The next tap goes on.
    void SetCanOpen() { canOpen = true; }

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    /// "rewards" gives the player some.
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
    std::size_t curRDIndex = 0;  // behind the last: the list; behind that: the end
    bool canOpen = true;
    bool showOver = true;

    float quickRatio = 2.5f;
    float flyStartY = -400.0f, flyDestY = 330.0f;
    float chestOpenAnchor = -420.0f, chestResultAnchor = 680.0f;

    Ref<Button> btn_Open;
    Ref<Puppet> chest;
    Ref<Object> chestLight, countTag, node_item, node_result, goldLight;
    Ref<Image> flyCard;
    Ref<ParticleSystem> lightning;
    Ref<TrapCell> rewardCard;
    Ref<RewardInfoContainer> rewardItem, resultList;
    Ref<Text> txt_count, txt_name, txt_total, txt_tips;
    Ref<ChestMessageView> chestLvUpView;

    FIELDS(ChestOpenPanel, quickRatio, flyStartY, flyDestY, chestOpenAnchor, chestResultAnchor, btn_Open,
           chest, chestLight, countTag, node_item, node_result, goldLight, flyCard, lightning, rewardCard,
           rewardItem, resultList, txt_count, txt_name, txt_total, txt_tips, chestLvUpView);
};
REGISTER_COMPONENT(ChestOpenPanel);
