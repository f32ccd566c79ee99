#include "meta/heroes/cards/CardPanel.h"

#include <algorithm>
#include <string>
#include <vector>

#include "core/EventCenter.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "engine/system/Languages.h"
#include "meta/heroes/cards/CardItem.h"
#include "ui/UIEvent.h"
#include "ui/pages/Rows.h"

namespace {

int LockedCardKey(TrapType trap) {
    const auto& row = NeededRow<TrapSheet>(DataManager::Instance().GetTrapIdByType(trap));
    int key = (row.cardQuality + 1) * 1'000'000 + row.unlock * 10'000;
    for (std::size_t i = 0; row.unlock == 1 && i < row.unlockParam.size(); ++i)
        key += std::max(0, row.unlockParam[i]) * (i == 0 ? 100 : 1);
    return key;
}

}  // namespace

void CardPanel::OnCreate() {
    BaseWindow::OnCreate();
    btn_sort->onClick.Listen(*this, &CardPanel::SortCard);
    EventCenter::AddListener(UIEvent::UPDATE_CARD_PANEL_LIST, this, &CardPanel::Refresh);
    EventCenter::AddListener(UIEvent::ChangeLanguage, this, &CardPanel::Refresh);
}

void CardPanel::ShowExample(std::string_view which) {
    if (which != "stocked") return;
    PlayerData::Instance().AddTrapCard(TrapType::Dart, 5000, DTLogEvent::common_source::none, false);
    Refresh();
}

void CardPanel::Refresh() {
    const PlayerData& player = PlayerData::Instance();
    TextParameters counts;
    counts["TOTAL_CARD_COUNT"] = std::to_string(player.GetTotalCardCount());
    counts["COLLECT_CARD_COUNT"] = std::to_string(player.GetCollectCardCount());
    txt_des_mycard->SetText(Languages::Translate("Card_Found", counts));
    txt_sort->SetTerm(sortByLv ? "Common_Level" : "Common_Quality");

    std::vector<TrapType> ownList, lockList;
    for (int number = 0; number < TrapTypeCount; ++number) {
        const auto trap = static_cast<TrapType>(number);
        (player.HasTrap(trap) ? ownList : lockList).push_back(trap);
    }
    std::ranges::stable_sort(ownList, std::greater{}, [&](TrapType trap) {
        return sortByLv ? player.GetTrapLv(trap) : player.GetCardQuality(trap);
    });
    std::ranges::stable_sort(lockList, std::greater{}, LockedCardKey);
    FillRows<CardItem>(*node_unlock, ownList, [](CardItem& cell, TrapType trap) { cell.Show(trap, false); });
    FillRows<CardItem>(*node_lock, lockList, [](CardItem& cell, TrapType trap) { cell.Show(trap, true); });
}

void CardPanel::SortCard() {
    sortByLv = !sortByLv;
    Refresh();
}

Object* CardPanel::GetCardCell(TrapType trapType) const {
    for (std::size_t index = 0; index < node_unlock->ChildCount(); ++index) {
        Object& cell = node_unlock->Child(index);
        if (cell.IsActiveSelf() && cell.Get<CardItem>().Type() == trapType) return &cell;
    }
    return &node_unlock->Child(0);
}
