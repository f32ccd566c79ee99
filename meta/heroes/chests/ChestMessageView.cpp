/*
 * Builds a line for each crate and, inside it, a cell for each kind of reward with its range of
 * amounts. Every candidate is first reduced to its kind and then merged with an equal kind found
 * earlier. The lists are built again whenever the page is shown.
 */
#include "meta/heroes/chests/ChestMessageView.h"

#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "core/Tools.h"
#include "data/rewards/RewardDraws.h"
#include "data/tables/NeededRow.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/RewardPicture.h"

namespace {

// These are rows of ShopSheet, and the page lists the crates in this order.
constexpr std::array CrateRows{11542, 11543, 11544};

/// A kind of thing that a crate can hold, with the smallest and the largest amount.
struct CrateContent {
    ShowRewardData reward;
    int least, most;
};

/// Turns a card into "some card of its grade", since the page tells grades and not single cards.
ShowRewardData KindOf(const ShowRewardData& reward) {
    if (reward.rewardType != ShowRewardType::Card && reward.rewardType != ShowRewardType::CardChip)
        return reward;
    // The card's quality takes the place of its row id, so two traps of one quality differ at most
    // in their amounts and can share a cell.
    return {ShowRewardType::RandomCard, NeededRow<TrapSheet>(reward.rdKey).cardQuality, reward.rdValue};
}

std::vector<CrateContent> ContentsOf(int crateRow) {
    std::vector<CrateContent> contents;
    for (const ShowRewardData& candidate : Tools::ListChestCandidates(crateRow)) {
        const ShowRewardData kind = KindOf(candidate);
        const auto known = std::ranges::find_if(
            contents, [&](const CrateContent& content) { return content.reward.IsSame(kind); });
        if (known == contents.end()) {
            contents.push_back({kind, kind.rdValue, kind.rdValue});
        } else {
            // Candidates of 5, 20 and 10 of one kind end with least 5 and most 20, which
            // AmountText turns into "x5-20". A single amount stays "x5".
            known->least = std::min(known->least, kind.rdValue);
            known->most = std::max(known->most, kind.rdValue);
        }
    }
    return contents;
}

std::string AmountText(const CrateContent& content) {
    const std::string least = "x" + std::to_string(content.least);
    return content.least == content.most ? least : least + "-" + std::to_string(content.most);
}

}  // namespace

void ChestMessageView::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
}

void ChestMessageView::OnShow() {
    FillRows(*crates, CrateRows, [](Object& line, int row) {
        Tools::UpdateChestSpine(NeededRow<ShopSheet>(row), line.Get<Puppet>("chest"));
        FillRows(line.GetChild("contents"), ContentsOf(row), [](Object& cell, const CrateContent& content) {
            cell.Get<Image>("icon").SetSprite(GetRewardPicture(content.reward).sprite);
            cell.Get<Text>("count").SetText(AmountText(content));
        });
    });
}
