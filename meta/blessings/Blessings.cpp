#include "meta/blessings/Blessings.h"

#include <algorithm>

#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/ModeSheets.h"
#include "data/tables/PackSheets.h"
#include "meta/shop/goods/Goods.h"
#include "ui/pages/GUIManager.h"

std::span<const BlessingBuff> Blessings::RowsOfKind(int kind) {
    const std::vector<BlessingBuff>& rows = DataManager::Instance().GetRowDataList<BlessingBuff>();
    const auto found = std::ranges::equal_range(rows, kind, {}, &BlessingBuff::type);
    return {found.begin(), found.end()};
}

namespace {

const BlessingBuff& NearestRow(int kind, int place) {
    const std::span<const BlessingBuff> rows = Blessings::RowsOfKind(kind);
    if (rows.empty()) throw std::runtime_error("there are no blessings of kind " + std::to_string(kind));
    return rows[std::clamp(place, 0, static_cast<int>(rows.size()) - 1)];
}

}  // namespace

const BlessingBuff& Blessings::RowOfSlot(int slot) {
    return NearestRow(slot + 1, PlayerData::Instance().data.videoBuffLevels[slot]);
}

bool Blessings::IsActive(int slot) {
    return PlayerData::Instance().data.videoBuffTime[slot] > 0;
}

int Blessings::MinutesLeft(int slot) {
    const std::int64_t seconds =
        (Tools::GetTimestamp() - PlayerData::Instance().data.videoBuffTime[slot]) / 1000;
    const std::int64_t begunMinutes = (std::max<std::int64_t>(seconds, 0) + 59) / 60;
    return static_cast<int>(std::max<std::int64_t>(RowOfSlot(slot).duration - begunMinutes, 1));
}

float Blessings::VipReward(int kind, int level) {
    return level < 1 ? 0.0f : NearestRow(kind, level - 1).reward;
}

const PackSheet* Blessings::FindPack() {
    constexpr int BlessingPack = 14007;
    return DataManager::Instance().GetData<PackSheet>(BlessingPack);
}

// ---- The pack

PaidOrder VideoBuffPackOrder::Of(const PackSheet& pack) {
    return {.productId = pack.paymentID, .row = pack.id, .logsClick = false, .logsPayment = false};
}

Delivery VideoBuffPackOrder::Grant(const PaidOrder& order) {
    const auto bless = [] {
        PlayerData::Instance().data.isBuyVideoBuffPack = true;
        for (int slot = 0; slot < Blessings::Slots; ++slot)
            GameManager::Instance().EnableVideoBuff(slot);
    };
    const int gems = Goods::GetRow<PackSheet>(order.row).Diamond;
    return [show = Deliver(Settle({.rewards = {{ShowRewardType::Gem, -1, gems}}, .mark = bless}))] {
        GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_BUYSUCCESS);
        show();
    };
}

std::optional<PaidOrder> VideoBuffPackOrder::FindByProduct(std::string_view productId) {
    const PackSheet* pack = Blessings::FindPack();
    return pack && pack->paymentID == productId ? std::optional(Of(*pack)) : std::nullopt;
}
