/*
 * Fills a popup with the trap cards of one grade. SetInfo sets the heading and picture, picks
 * matching rows from the trap table and turns each into a cell.
 */
#include "meta/heroes/chests/ChestOpenSecondPopup.h"

#include <vector>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/system/Languages.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "ui/cards/TrapCell.h"
#include "ui/pages/Rows.h"

void ChestOpenSecondPopup::OnCreate() {
    BaseWindow::OnCreate();
    for (const Ref<Button>& button : {okBtn, closeBtn})
        button->onClick.Listen(*this, [this] { Hide(); });
}

void ChestOpenSecondPopup::SetInfo(int grade, std::string_view cardSprite, std::string heading) {
    constexpr int byChest = 2, byPass = 3;
    title->SetText(std::move(heading));
    card->SetSprite(cardSprite);
    std::vector<const TrapSheet*> rows;
    for (const TrapSheet& row : DataManager::Instance().GetRowDataList<TrapSheet>()) {
        // An owned trap is listed whatever its unlock value. An unowned one with unlock 2 or 4 is
        // listed too, while one with 1 or 3 is left out.
        const bool isOwned = PlayerData::Instance().HasTrap(DataManager::Instance().GetTrapTypeBySheet(row));
        if (row.cardQuality == grade && (isOwned || (row.unlock >= byChest && row.unlock != byPass)))
            rows.push_back(&row);
    }
    FillRows<TrapCell>(*content, rows, [grade](TrapCell& cell, const TrapSheet* row) {
        cell.SetTrap(*row, grade);
        cell.SetShowState(TrapCell::ShowState::OnlyTrap);
    });
    // The scroll position depends on the size of the content, so the new cells must be laid out
    // first.
    SettleLayouts();
    content->FindInParents<ScrollView>()->SetNormalizedPosition({0.0f, 0.0f});
}

void ChestOpenSecondPopup::ShowExample(std::string_view) {
    SetInfo(3, "treasure/reward/random_card_3", Languages::Translate(TrapCell::GradeTerm(3)));
}
