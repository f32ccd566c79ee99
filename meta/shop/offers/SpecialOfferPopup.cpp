#include "meta/shop/offers/SpecialOfferPopup.h"

#include "core/Tools.h"
#include "core/time/DailyTimer.h"
#include "core/time/TimerSvc.h"
#include "data/PathDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "meta/shop/goods/Goods.h"

void SpecialOfferPopup::ShowExample(std::string_view which) {
    const TrapType trap = FindEnum<TrapType>(which).value_or(TrapType::Dart);
    const TrapSheet& sheet = *DataManager::Instance().GetTrapSheetByType(trap);
    const auto& row = Goods::GetRow<PackSheet>(DailyTimer::GetAssistPackIdByCardGrade(sheet.cardQuality));
    PlayerData::Instance().data.cardAssistPacks[trap] = {row.id, sheet.id, Truncate64(TimerSvc::serverTime)};
    SetPackSheet(row, trap);
}

PackOffer SpecialOfferPopup::ChooseOffer() {
    return offer;
}

void SpecialOfferPopup::ShowStar() {
    SetSkin();
    const TrapSheet& trap = *DataManager::Instance().GetTrapSheetByType(offer.trap);
    card->SetSprite(PathDefine::GetGradePicture("frame", trap.cardQuality));
    cardName->SetText(Tools::GetLanguageText(trap, "trapName"));
    Tools::UpdateTrapSpine(trap, *star);
    Tools::SetTrapSkin(trap, *star, trap.cardQuality);
}
