#pragma once

#include <string>
#include <string_view>
#include <vector>

// What the game tells analytics about amounts, battles and pages. Every name is sent exactly as it is spelled
// here, even the misspelled ones.
namespace DTLogEvent {

/// A name from one of the lists below: `gold_get_source::shop`.
struct Source {
    std::string_view name;
    constexpr bool operator==(const Source&) const = default;
};

using Details = std::vector<std::string>;

/// Which amount changed.
namespace resource_type {
constexpr Source gold{"gold"}, gem{"gem"}, sp{"sp"}, power{"power"}, card{"card"},
    monopolydice{"monopolydice"}, monopolycontroldice{"monopolycontroldice"}, monopolyScore{"monopolyScore"},
    monopolyRoleClip{"monopolyRoleClip"}, noobSevenDaysVitality{"noobSevenDaysVitality"},
    equipmentTicket{"equipmentTicket"}, equipment{"equipment"}, equipmentBluePrint{"equipmentBluePrint"},
    challengeCoin{"challengeCoin"}, chestKey{"chestKey"}, videoTicket{"videoTicket"};
}

// Where a gain came from. The common sources are part of each list.
namespace common_source {
constexpr Source none{"none"}, dailymission{"dailymission"}, afk{"afk"}, flashsale{"flashsale"},
    newbiepack{"newbiepack"}, rolepack{"rolepack"}, specialoffer{"specialoffer"},
    shoppackitem{"shoppackitem"}, challengeMenuShop{"challengeMenuShop"}, dungeon_quick{"dungeon_quick"},
    battlePass{"battlePass"}, signIn{"signIn"}, collectStarsItem{"collectStarsItem"},
    missionTask{"missionTask"}, monopolyEvent{"monopolyEvent"}, achievement{"achievement"},
    noobSevenDay{"noobSevenDay"}, shop_chest{"shop_chest"},
    shop_equipChest_lottery{"shop_equipChest_lottery"}, shop_cardChest_lottery{"shop_cardChest_lottery"},
    dungeon{"dungeon"}, chest{"chest"};
}
namespace gold_get_source {
using namespace common_source;
constexpr Source cardMode{"cardMode"}, glodMode{"glodMode"}, missionMode{"missionMode"},
    battlePassGoldPool{"battlePassGoldPool"}, battlePassItem{"battlePassItem"}, chestOpen{"chestOpen"},
    shop{"shop"}, growthFund{"growthFund"}, equipDemotion{"equipDemotion"};
}  // namespace gold_get_source
namespace gem_get_source {
using namespace common_source;
constexpr Source levelUp{"levelUp"}, missionMode{"missionMode"}, battlePassItem{"battlePassItem"},
    piggyBank{"piggyBank"}, chestOpen{"chestOpen"}, shop{"shop"}, chain{"chain"}, growthFund{"growthFund"};
}  // namespace gem_get_source
namespace sp_get_source {
using namespace common_source;
constexpr Source levelUp{"levelUp"}, talentReset{"talentReset"};
}  // namespace sp_get_source
namespace power_get_source {
using namespace common_source;
constexpr Source editor{"editor"}, battlePassItem{"battlePassItem"},
    collectionStarsItem{"collectionStarsItem"}, costGem{"costGem"}, video{"video"},
    natureRecover{"natureRecover"}, growthFund{"growthFund"};
}  // namespace power_get_source
namespace challengeCoin_get_source {
using namespace common_source;
constexpr Source editor{"editor"}, battlePassItem{"battlePassItem"},
    collectionStarsItem{"collectionStarsItem"}, costGem{"costGem"}, video{"video"},
    natureRecover{"natureRecover"}, growthFund{"growthFund"}, chestOpen{"chestOpen"};
}  // namespace challengeCoin_get_source
namespace card_get_source {
using namespace common_source;
constexpr Source cardmode{"cardmode"}, missionmode{"missionmode"}, battlepass{"battlepass"},
    growthfund{"growthfund"}, purchase{"purchase"}, chestOpen{"chestOpen"}, shop{"shop"};
}  // namespace card_get_source
namespace equipment_get_source {
using namespace common_source;
constexpr Source combine{"combine"};
}  // namespace equipment_get_source
namespace equipment_blueprint_get_source {
using namespace common_source;
constexpr Source lvdown{"lvdown"}, lvup{"lvup"}, cancel{"cancel"};
}  // namespace equipment_blueprint_get_source

// What a spending was for.
namespace gold_spend_source {
constexpr Source buyRole{"buyRole"}, RoleUpgrade{"RoleUpgrade"}, RoleSkillUpgrade{"RoleSkillUpgrade"},
    CardUpgrade{"CardUpgrade"}, buyFlashSaleItem{"buyFlashSaleItem"}, shop{"shop"},
    challengeMode{"challengeMode"}, equipmentUpgrade{"equipmentUpgrade"};
}
namespace gem_spend_source {
constexpr Source quickAFKBonus{"quickAFKBonus"}, BattlePassUpgradeLevel{"BattlePassUpgradeLevel"},
    buyRole{"buyRole"}, buyFlashSaleItem{"buyFlashSaleItem"}, buyPower{"buyPower"}, openChest{"openChest"},
    shop{"shop"}, talentReset{"talentReset"}, talentLearn{"talentLearn"},
    challengeBuffRefresh{"challengeBuffRefresh"}, changeName{"changeName"},
    buyChallengeCoin{"buyChallengeCoin"}, dungeonTicket{"dungeonTicket"},
    monopolyEventBuyDice{"monopolyEventBuyDice"}, equipment_lottery{"equipment_lottery"},
    trap_lottery{"trap_lottery"};
}
namespace sp_spend_source {
constexpr Source telentLearn{"telentLearn"};
}
namespace power_spend_source {
constexpr Source editor{"editor"}, enterGame{"enterGame"};
}
namespace card_spend_source {
constexpr Source none{"none"}, cardUpgrade{"cardUpgrade"};
}
namespace monopolydice_spend_source {
constexpr Source none{"none"}, monoPolyEvent{"monoPolyEvent"};
}
namespace equipment_ticket_spend_source {
constexpr Source shop{"shop"};
}
namespace equipment_spend_source {
constexpr Source combine{"combine"};
}
namespace chestkey_spend_source {
constexpr Source cardLottery{"cardLottery"};
}

/// Where a rewarded ad is offered; the name is also what `SocialManager` takes as the scene.
namespace RewardADScene {
constexpr Source levelup{"levelup"}, quickAfkBouns{"quickAfkBouns"}, challengeRing{"challengeRing"},
    dailyMission_WayBtn{"dailyMission_WayBtn"}, dailyMission_RefreshBtn{"dailyMission_RefreshBtn"},
    dailyMission_ClaimBtn{"dailyMission_ClaimBtn"}, flashSale{"flashSale"}, power{"power"},
    shop_DailyRefreshBtn{"shop_DailyRefreshBtn"}, shop_DailyFree{"shop_DailyFree"},
    shop_DailyFreeGem{"shop_DailyFreeGem"}, shop_FreeGold{"shop_FreeGold"}, shop_BasicBox{"shop_BasicBox"},
    talent{"talent"}, purchaseTicket{"purchaseTicket"}, videoBuff{"videoBuff"},
    mapCellRefresh{"mapCellRefresh"}, challengeBuffRefresh{"challengeBuffRefresh"}, reborn{"reborn"},
    videoMail{"videoMail"}, challengeCoinBuy{"challengeCoinBuy"}, dungeonDouble{"dungeonDouble"},
    collectStar{"collectStar"}, dailyMissionDouble{"dailyMissionDouble"}, signInItem{"signInItem"},
    monopolyEventDouble{"monopolyEventDouble"}, monopolyEventShop{"monopolyEventShop"},
    achievementDouble{"achievementDouble"}, tryTrap{"tryTrap"};
}

/// Pages whose opening is reported.
namespace ui_enter {
constexpr Source battlepass{"battlepass"}, battlepass_passBuy{"battlepass_passBuy"}, timeshop{"timeshop"},
    piggybank{"piggybank"}, card{"card"}, shop_mainsheet{"shop_mainsheet"}, shop_packsheet{"shop_packsheet"},
    dailytask{"dailytask"}, collectstar{"collectstar"}, level{"level"}, AFK{"AFK"}, signin{"signin"},
    videoBuff{"videoBuff"}, growUP{"growUP"}, AFKQuick{"AFKQuick"}, inviteFriend{"inviteFriend"},
    fightRanking{"fightRanking"}, mainLevelRank{"mainLevelRank"}, monopolyMain{"monopolyMain"},
    monopolyMission{"monopolyMission"}, monopolyShop{"monopolyShop"};
}

/// What the player does in a level of the campaign. The notes list the details sent with each action.
namespace level_ing {
constexpr Source trap_build{"trap_build"};      // row
constexpr Source trap_up{"trap_up"};            // row, level, new tier, option from 1, pre-placed "1" or "0"
constexpr Source trap_down{"trap_down"};        // row, level, tier, pre-placed
constexpr Source roleskill{"roleskill"};        // the skill type's name, level
constexpr Source earlyrelease{"earlyrelease"};  // wave
}  // namespace level_ing
namespace level_finish {
constexpr Source win{"win"}, fail{"fail"}, other{"other"};
}
/// What the player does in the endless challenge, in the same way.
namespace endless_challenge_ing {
constexpr Source block_select{"block_select"};  // the piece's name
constexpr Source buff_Select{"buff_Select"};    // row
constexpr Source trap_buy{"trap_buy"};          // the trap type's name, count, price of all
constexpr Source trap_sell{"trap_sell"};        // the trap type's name, count
constexpr Source refresh{"refresh"};            // "trap", "buff" or "block"; "1" when paid by an ad, else "0"
}  // namespace endless_challenge_ing
namespace endless_challenge_end {
constexpr Source stop{"stop"}, win{"win"}, lose{"lose"};
}
namespace extra_mode_end {
constexpr Source gold{"gold"}, card{"card"};
}
namespace bp_type {
constexpr Source freePass{"freePass"}, goldPass{"goldPass"};
}

}  // namespace DTLogEvent
