#pragma once

#include <string>
#include <string_view>
#include <vector>

// What the game tells analytics about amounts, battles and pages. Every name is sent as it is spelled here,
// also where it reads oddly.
namespace DTLogEvent {

/// A name out of one of the lists below: `gold_get_source::shop`.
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

// Where a gain came from. The common places are members of each list.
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

/// An offer to watch an advert can be seen.
void Logad_in_view(Source scene);
void Logresource_get(Source resource, Source source, double amount, const Details& details = {});
void Logresource_spend(Source resource, Source source, double amount, const Details& details = {});
/// `detail`: the level, where the page shows one.
void Logui_enter(Source page, std::string_view detail = {});

}  // namespace DTLogEvent
