/*
 * Draws a reward as a cell and explains it when its button is clicked. `Init` and `OnCreate` can
 * come in either order, and the later one does the drawing: `Init` only stores the reward while
 * `icon` is unbound, and `OnCreate` draws what it finds stored. Both go through `RefreshUI`, which
 * works from `rewardData` alone.
 */
#include "data/rewards/RewardShowItem.h"

#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/rewards/RewardPicture.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/ui/Button.h"
#include "ui/common/AboveTopCanvasManager.h"

namespace {

/// "×5"
std::string AmountOf(int value) {
    constexpr int longest = 10000;  // larger ones are cut to "10.0k"
    // Exactly 10000 still reads "×10000"; shortening begins at 10001.
    return "×" + (value > longest ? Tools::FormatNum(value) : std::to_string(value));
}

}  // namespace

void RewardShowItem::OnCreate() {
    BaseWindow::OnCreate();
    if (Button* button = GetObject().Find<Button>()) button->onClick.Listen(*this, [this] { Explain(); });
    if (rewardData.rewardType != ShowRewardType::None) RefreshUI();
}

void RewardShowItem::Init(const ShowRewardData& reward, bool hideText) {
    rewardData = reward;
    isTextHidden = hideText;
    if (icon) RefreshUI();  // else it hasn't been seen yet, and does so when it is
}

void RewardShowItem::RefreshUI() {
    const RewardPicture picture = GetRewardPicture(rewardData);
    GetObject().Find<Image>()->SetSprite(PathDefine::GetGradePicture("cell", picture.grade));
    icon->SetSprite(picture.sprite);
    amount->SetText(isTextHidden ? "" : AmountOf(rewardData.rdValue));
}

void RewardShowItem::Explain() {
    const DataManager& tables = DataManager::Instance();
    std::string title, text;
    tables.GetRewardNodeTitleAndDesc(rewardData.rewardType, title, text);
    const bool isCard =
        rewardData.rewardType == ShowRewardType::Card || rewardData.rewardType == ShowRewardType::CardChip;
    // Card chips have trap rows as keys just as cards do. For other types, or a key without a row,
    // the title and text of the type stay.
    if (const TrapSheet* trap = isCard ? tables.GetData<TrapSheet>(rewardData.rdKey) : nullptr) {
        title = Tools::GetLanguageText(*trap, "trapName");
        text = Tools::GetLanguageText(*trap, "trapDescription");
    }
    AboveTopCanvasManager::Instance().ShowClickHideAndDesc(*GetObject().Rect(), title, text);
}
