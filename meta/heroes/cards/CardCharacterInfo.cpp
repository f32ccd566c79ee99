#include "meta/heroes/cards/CardCharacterInfo.h"

#include "data/PathDefine.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/pages/Rows.h"

void CardCharacterInfo::UpdateInfo(TrapType trap, TrapDescPopup& bubble) {
    descPopip = &bubble;
    const int nodeNum = GetObject().SiblingIndex() + 1;
    FillRows(GetObject(), DataManager::Instance().GetTrapTierSheet(trap, nodeNum),
             [&](Object& cell, const TrapCharacter* row) {
                 cell.Get<Image>().SetSprite(PathDefine::GetGradePicture("cell", nodeNum));
                 cell.Get<Image>("img_cc").SetSprite("icons/trait/" + row->path);
                 cell.Get<Button>().onClick.ListenAnew(
                     *this, [this, row, &cell] { descPopip->ShowTrapCharacter(*cell.Rect(), *row); });
             });
}

void CardCharacterInfo::OnDisable() {
    if (descPopip) descPopip->GetObject().SetActive(false);
}
