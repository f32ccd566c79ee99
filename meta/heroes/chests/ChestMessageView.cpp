#include "meta/heroes/chests/ChestMessageView.h"

#include <algorithm>
#include <string>
#include <vector>

#include "core/Tools.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/tables/NeededRow.h"
#include "data/tables/ShopSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Image.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/Rows.h"
#include "ui/rewards/RewardPicture.h"

namespace {

constexpr int HighestChestLevel = 10;

/// How the bonus of a chest level applies to a crate: its packages from `firstGrade` on get the bonus's
/// entries from `firstEntry` on.
struct CrateLine {
    int row;
    std::size_t firstGrade, firstEntry, entries;
};
constexpr CrateLine CrateLines[] = {{11542, 0, 0, 2}, {11543, 1, 2, 2}, {11544, 1, 4, 3}};

}  // namespace

ChestMessageView::Bonus ChestMessageView::GetChestLvBonus(int lv) {
    const float x = static_cast<float>(lv);
    const auto whole = [](float value) { return std::max(0, Truncate(value)); };
    const int even = whole(2.0f * x - 2.0f), rare = whole(0.0795f * x * x - 0.1538f * x - 0.1167f);
    return {even, whole(0.6955f * x + 0.0227f * x * x - 1.1f),  whole(13.802f * x + 0.0985f * x * x - 18.1f),
            rare, whole(25.038f * x + 1.0985f * x * x - 39.5f), even,
            rare};
}

void ChestMessageView::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    leftBtn->onClick.Listen(*this, [this] {
        const int level = std::max(1, curShowLv - 1);
        ShowUpgrade(level, level);
    });
    rightBtn->onClick.Listen(*this, [this] {
        const int level = std::min(HighestChestLevel, curShowLv + 1);
        ShowUpgrade(level - 1, level);
    });
}

void ChestMessageView::OnShow() {
    const int level = PlayerData::Instance().GetChestLv();
    ShowUpgrade(level, level);
}

void ChestMessageView::ShowUpgrade(int lastLv, int curLv) {
    GetObject().SetActive(true);
    curShowLv = curLv;
    txt_Lv->SetText(Tools::FormatLevel(curLv));
    const Bonus bonus = GetChestLvBonus(curLv), before = GetChestLvBonus(lastLv);
    FillRows(*crates, CrateLines, [&](Object& line, const CrateLine& crate) {
        const auto& row = NeededRow<ShopSheet>(crate.row);
        std::vector<int> counts;
        CalcUtility::SelectRewardPackageCardCount(row, counts);
        Tools::UpdateChestSpine(row, line.Get<Puppet>("chest"));
        line.GetChild("tip").SetActive(bonus[crate.firstEntry] < 1 && bonus[crate.firstEntry + 1] < 1);
        ShowRows(line.GetChild("cards"), crate.entries);
        for (std::size_t i = 0; i < crate.entries; ++i) {
            const Object& card = line.GetChild("cards").Child(i);
            const std::size_t grade = crate.firstGrade + i, entry = crate.firstEntry + i;
            card.Get<Image>("icon").SetSprite(
                GetRewardPicture({ShowRewardType::RandomCard, static_cast<int>(grade), 1}).sprite);
            card.Get<Text>("count").SetText(counts[grade] > 0 ? "x" + std::to_string(counts[grade]) : "");
            Text& gain = card.Get<Text>("bonus");
            gain.SetText(bonus[entry] > 0 ? "+" + std::to_string(bonus[entry]) : "");
            if (bonus[entry] != before[entry]) Bump(gain.GetObject(), 1.5f, 0.3f);
        }
    });
}
