#include "meta/shop/offers/PushedOffers.h"

#include <algorithm>
#include <any>

#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "data/GameTypes.h"
#include "data/save/PlayerData.h"
#include "data/save/ShopRecords.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "engine/scene/Object.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/newcomer/NewbiePackInP.h"
#include "meta/shop/offers/OfferPopup.h"
#include "meta/shop/offers/PackOffer.h"
#include "meta/shop/offers/SpecialOfferPopup.h"
#include "meta/shop/piggy/PiggyBankPopup.h"
#include "services/store/PaidOrder.h"

namespace {

constexpr int FirstPassPush = 11202, ImperfectFirstPassPush = 11203, FewStarsPush = 11204,
              EveryBattlePush = 11206, LossPush = 11207;

void RemindOfAssistPack(DailyTimer& timer, TrapType trap) {
    const CardAssistPack* pack = PlayerData::Instance().GetCAPack(trap);
    if (pack && !timer.HasCardAssistPushItem(trap)) timer.AddPack(Goods::GetRow<PackSheet>(pack->stId), trap);
}

void TryGoldCardPushLogic(DailyTimer& timer, bool isWin) {
    constexpr int PercentSparedAfterWin = 70;
    for (const auto& tried : GameManager::Instance().tryTrapDatas) {
        timer.GenCardAssistPack(tried.trapType);
        if (!isWin || Tools::RandomNum(1, 101) > PercentSparedAfterWin)
            RemindOfAssistPack(timer, tried.trapType);
    }
}

}  // namespace

void PreparePushedPage(Object& page, const PushItem& item) {
    if (auto* assist = page.Find<SpecialOfferPopup>()) assist->SetPackSheet(*item.packSheet, item.cardType);
    if (auto* offer = page.Find<OfferPopup>()) offer->SetIAPPackState(BP_IAP_PayClickState::Push);
    if (auto* bank = page.Find<PiggyBankPopup>()) bank->SetIAPPackState(BP_IAP_PayClickState::Push);
    const int* tier = std::any_cast<int>(&item.extraInfo);
    if (auto* packs = page.Find<NewbiePackInP>(); packs && tier) packs->Init(*tier);
}

void JudgeGeneratePack(int levelId, bool isFirstPass, bool isWin, int stars) {
    DailyTimer* timer = DailyTimer::FindInstance();
    if (!timer) return;
    const bool hasFewStars = stars < Tools::GetArrayItemSafe(Goods::GetRow<PushPack>(FewStarsPush).arg, 0);
    if (hasFewStars) timer->GenPushPack(FewStarsPush);
    if (isFirstPass && stars <= 2) timer->GenPushPack(ImperfectFirstPassPush);
    if (isFirstPass && std::ranges::count(Goods::GetRow<PushPack>(FirstPassPush).arg, levelId) > 0)
        timer->GenPushPack(FirstPassPush);
    timer->GenPushPack(EveryBattlePush);
    if (!isWin) timer->GenPushPack(LossPush);
    TryGoldCardPushLogic(*timer, isWin);
    if (isWin && !hasFewStars) return;

    const auto& trial = Goods::GetRow<PackSheet>(PackOffer::MainPushPack);
    if (PlayerData::Instance().HasTLPack(trial.id) && !timer->HasTLPushItem(trial.id))
        timer->AddPack(trial, TrapType::Count);
    RemindOfAssistPack(*timer, DataManager::Instance().GetTrapTypeById(trial.factor));
}
