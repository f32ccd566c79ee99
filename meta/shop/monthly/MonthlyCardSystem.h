#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "data/rewards/Deal.h"
#include "data/save/MonthlyCard.h"
#include "data/tables/PackSheets.h"
#include "engine/base/Registration.h"
#include "engine/base/Singleton.h"
#include "services/store/PaidOrder.h"
#include "ui/badges/RedDotRoot.h"

using MonthlyCardRow = TabulonGenerated::MonthlyCard;
/// The values are also the cards' rows.
enum class MonthlyCardType { MonthlyCardNormal = 1, MonthlyCardSenior = 2 };

/// The monthly cards and their daily rewards.
class MonthlyCardSystem final : public Singleton<MonthlyCardSystem> {
public:
    static constexpr int monthlyCardDays = MonthlyCard::DaysOfAPurchase;
    static constexpr std::array Types{MonthlyCardType::MonthlyCardNormal, MonthlyCardType::MonthlyCardSenior};

    static const MonthlyCardRow& RowOf(MonthlyCardType type);
    /// Leaves out amounts of 0.
    static std::vector<ShowRewardData> GemsAndTickets(int gems, int tickets);
    static bool IsUnlock(MonthlyCardType type) { return GetRemainDays(type) >= 0; }
    /// 0 on the card's last day; negative without a card.
    static int GetRemainDays(MonthlyCardType type);
    static bool IsClaimable(MonthlyCardType type);

    static Receipt BuyMonthlyCard(MonthlyCardType type);
    static Receipt SendCardDayReward(MonthlyCardType type);
    /// Sends the recorded rewards that can't be claimed any more by mail: those of past days. Records
    /// today's, so that the cloud's copy has them at once. Puts the letters of the game that is played now
    /// into the box.
    void CheckNotGetMonthlyReward();
    /// Records today's rewards until they are claimed. Called each time the menu begins.
    void CheckTodayMonthlyCard();
};

struct MonthlyCardOrder {
    static PaidOrder Of(MonthlyCardType type);
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(MonthlyCardOrder);

/// The badge of the cards. It shows while today's reward waits, and until the cards were opened once.
class RedDot_MonthlyCard_Root final : public RedDotGroup {
public:
    void Init() override;
    static void UpdateMonthlyCardRedDot();
};
REGISTER_COMPONENT(RedDot_MonthlyCard_Root);
