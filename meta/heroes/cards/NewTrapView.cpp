/*
 * Fills the view from a trap's table row and plays a short turn of the card, which starts anew
 * with each `Init`.
 */
#include "meta/heroes/cards/NewTrapView.h"
#include <algorithm>
#include <cmath>

#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/tables/DataManager.h"
#include "engine/time/Tween.h"

void NewTrapView::OnCreate() {
    BaseWindow::OnCreate();
    btnClose->onClick.Listen(*this, [this] { Hide(); });
}

void NewTrapView::Init(const TrapSheet& sheet) {
    trapName->SetText(Tools::GetLanguageText(sheet, "trapName"));
    descText->SetText(Tools::GetLanguageText(sheet, "trapDescription"));
    trapCell->SetTrap(sheet, sheet.cardQuality);
    trapCell->SetShowState(TrapCell::ShowState::OnlyLevelDown);
    // Quality 0 takes the rays of grade 1.
    rays->SetSprite(PathDefine::GetGradePicture("rays", std::max(1, sheet.cardQuality)));
    TurnCardOver();
}

void NewTrapView::TurnCardOver() {
    KillTweensOf(*card);
    card->SetLocalScale({0.3f, 0.3f});
    StartTween(card.Get(), 0.4f, [this](float share) {
        const float size = Lerp(0.3f, 1.0f, share);
        // The cosine narrows the width to nothing and opens it again while the size grows: the
        // width is 0.3 at the start, 0 halfway, where the height is 0.65, and 1 at the end.
        card->SetLocalScale({size * std::abs(std::cos(share * Pi)), size});
    }).InRealTime();
}

void NewTrapView::ShowExample(std::string_view) {
    // Takes the table's last trap, so the table mustn't be empty.
    Init(DataManager::Instance().GetRowDataList<TrapSheet>().back());
}
