#include "services/analytics/DTLogEvent.h"

#include <algorithm>
#include <array>

#include "core/state/GameManager.h"
#include "core/time/DeviceClock.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "data/tables/FirstRow.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "services/facade/SocialManager.h"
#include "services/platform/DateText.h"
#include "services/platform/Platform.h"
#include "services/store/PaidOrder.h"

namespace {

using DTLogEvent::Details;
using DTLogEvent::Source;

constexpr std::string_view NoSourcesForIt = "Logresource_get resource_Type Error";

bool IsHeard() {
    return Platform::Instance().sinks->IsListening();
}

bool IsHeardIn(GameMode mode) {
    return GameManager::Instance().gameMode == mode && IsHeard();
}

void Send(std::string_view event, EventParameters parameters, const EventParameters& more = {}) {
    parameters.insert(parameters.end(), more.begin(), more.end());
    SocialManager::Instance().LogEvent_DIC(event, parameters);
}

std::string Name(Source source) {
    return std::string(source.name);
}

/// Gives the name under which a spending is reported. Spent blueprints use the sources of gained ones, and
/// analytics knows three of those only by a number.
std::string SpendName(Source resource, Source source) {
    using namespace DTLogEvent::equipment_blueprint_get_source;
    if (resource != DTLogEvent::resource_type::equipmentBluePrint) return Name(source);
    for (const auto& [gain, sent] : {std::pair{none, "lvup"}, {lvdown, "22"}, {lvup, "23"}, {cancel, "24"}}) {
        if (source == gain) return sent;
    }
    return Name(source);
}

std::string Joined(const Details& details, const char* between) {
    std::string joined;
    for (std::size_t i = 0; i < details.size(); ++i)
        joined += (i == 0 ? "" : between) + details[i];
    return joined;
}

/// Joins numbers to a line, "3-12\n"; enumerations are written as numbers.
template <class First, class... Others>
std::string Line(const char* between, First first, Others... others) {
    return (std::to_string(static_cast<std::int64_t>(first)) + ... +
            (between + std::to_string(static_cast<std::int64_t>(others)))) +
           "\n";
}

double Hundredths(double seconds) {
    return static_cast<double>(RoundHalfEven64(seconds * 100.0)) / 100.0;
}

std::string DateOrNothing(const SavedTime& time) {
    return time.IsNever() ? "" : DateText(time);
}

EventParameters ToDictionary(const TrapReport& trap) {
    return {{"trap_id", trap.id},
            {"trap_level", trap.level},
            {"trap_name", trap.trapName},
            {"trap_count", trap.count}};
}

std::vector<EventParameters> GetTrapDataLevelOut() {
    std::vector<EventParameters> traps;
    for (const auto& [trap, level] : PlayerData::Instance().data.trapLv) {
        if (const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(trap))
            traps.push_back(ToDictionary({std::to_string(row->id), row->trapName, level, 0}));
    }
    return traps;
}

std::vector<EventParameters> GetTrapDataLevelIn() {
    std::vector<EventParameters> traps;
    for (const auto& [row, trap] : GameManager::Instance().id_trapdatas)
        traps.push_back(ToDictionary(trap));
    return traps;
}

std::string GetpaymentinfoListString(const PaymentTimeRecord& history) {
    std::string lines;
    for (const PaymentInfo& payment : history.paymentinfoList) {
        const std::string source(NameOf(static_cast<BP_IAP_PayClickState>(payment.state)));
        lines += DateText(payment.paymentTime) + "-" + payment.paymentLogevent + "-" + source + "\n";
    }
    return lines;
}

EventParameters LevelIdentity() {
    const int id = GameManager::Instance().mission;
    const Levels* level = DataManager::Instance().GetData<Levels>(id);
    const int* plays = PlayerData::Instance().data.IAP_LogEventData.levelPlayCount.Find(id);
    return {{"chapter_id", level ? std::to_string(level->Chapter) : ""},
            {"difficultytype", level ? std::to_string(level->LevelDifficulty) : ""},
            {"level_id", std::to_string(id)},
            {"level_num", plays ? *plays : -1}};
}

EventParameters RunIdentity() {
    const int hard = GameManager::Instance().challengeDifficultySelect;
    const int* plays = PlayerData::Instance().data.IAP_LogEventData.endlessPlayCount.Find(hard);
    return {{"hard", std::to_string(hard)}, {"num", plays ? *plays : 0}};
}

EventParameters RunState() {
    EventParameters state = RunIdentity();
    state.push_back({"bloodstone", GameManager::Instance().bloodStone});
    state.push_back({"passtime", Hundredths(GameManager::Instance().gameTime)});
    return state;
}

}  // namespace

std::string DTLogEvent::CardLines() {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    std::string lines;
    for (const auto& [trap, level] : data.trapLv) {
        if (const int* cards = data.cardCount.Find(trap)) lines += Line("-", trap, level, *cards);
    }
    return lines;
}

// ---- The player

void DTLogEvent::LogUser_info() {
    if (!IsHeard()) return;
    const PlayerDataStruct& data = PlayerData::Instance().data;
    const PaymentTimeRecord& payments = data.paymentTimeRecord;
    std::string talents, chests,
        amounts = Line("-", data.gold, data.gem, data.talent, data.monopolyDataV2.monopolyPlayerData.score);
    amounts.pop_back();
    for (std::size_t talent = 0; talent < data.talentStudy.size(); ++talent)
        talents += Line("_", talent, data.talentStudy[talent]);
    for (const auto& [row, chest] : data.chestOpenRecord)
        chests += Line("_", chest.chestid, chest.chestType, chest.chestCount);
    const double away = DeviceClock::UtcMilliseconds() / 1000.0 - static_cast<double>(data.lastUpdate);
    Send("user_login", {{"user_leve", data.level},
                        {"user_info", CardLines()},
                        {"money_type_info", amounts},
                        {"talent_info", talents},
                        {"first_recharge_time", DateOrNothing(payments.first_recharge_time)},
                        {"last_recharge_time", DateOrNothing(payments.last_recharge_time)},
                        {"recharge_times", payments.paymentCount},
                        {"recharge_info", GetpaymentinfoListString(payments)},
                        {"online_time_total", data.IAP_LogEventData.gameTime},
                        {"duration", Hundredths(away)},
                        {"all_ad_num", data.videoCount},
                        {"today_ad_num", data.IAP_LogEventData.online_videoCount},
                        {"otc_num", chests},
                        {"trapdata", GetTrapDataLevelOut()}});
}

void DTLogEvent::Logresource_get(Source resource, Source source, double amount, const Details& details) {
    if (resource == resource_type::chestKey) return LogError(NoSourcesForIt);
    if (!IsHeard()) return;
    Send("resource_get", {{"resource_type", Name(resource)},
                          {"get_source", Name(source)},
                          {"get_amount", amount},
                          {"detailInfo", Joined(details, "-")}});
}

void DTLogEvent::Logresource_spend(Source resource, Source source, double amount, const Details& details) {
    constexpr std::array withoutSources{resource_type::monopolyScore, resource_type::monopolyRoleClip,
                                        resource_type::noobSevenDaysVitality, resource_type::challengeCoin};
    if (std::ranges::count(withoutSources, resource) > 0) return LogError(NoSourcesForIt);
    if (!IsHeard()) return;
    Send("resource_spend", {{"resource_type", Name(resource)},
                            {"spend_source", SpendName(resource, source)},
                            {"spend_amount", amount},
                            {"detailInfo", Joined(details, "-")}});
}

void DTLogEvent::Logui_enter(Source page, std::string_view detail) {
    Send("ui_enter", {{"page_type", Name(page)}, {"detail", std::string(detail)}});
}

void DTLogEvent::Logad_in_view(Source scene) {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    Send("ad_in_view",
         {{"rewardadscene", Name(scene)}, {"gold", data.gold}, {"gem", data.gem}, {"power", data.power}});
}

void DTLogEvent::Logbattlepass(const std::vector<ShowRewardData>& rewards, Source track, int itemLevel) {
    std::string lines;
    for (const ShowRewardData& reward : rewards)
        lines += Line("_", reward.rdKey, reward.rdValue);
    Logbattlepass(track, itemLevel, lines);
}

void DTLogEvent::Logbattlepass(Source track, int itemLevel, const std::string& bp_item) {
    const BattlePassSeason* season = BattlePassSystem::Instance().GetSeasonSheet();
    Send("battlepass", {{"bp_name", season ? season->name : ""},
                        {"bp_type", Name(track)},
                        {"bp_level", itemLevel},
                        {"bp_item", bp_item}});
}

void DTLogEvent::Logaccount_attribute(const std::string& attribute_content) {
    Send("account_attribute", {{"attribute_content", attribute_content}});
}

// ---- Levels

void DTLogEvent::Loglevel_start(int roleId) {
    if (!IsHeardIn(GameMode::Mission)) return;
    const PlayerDataStruct& data = PlayerData::Instance().data;
    const int heroType = roleId - FirstRow::Role;
    const RoleData* hero = data.roleDatas.Find(static_cast<RoleType>(heroType));
    if (!hero) return LogError("Loglevel_start roledata is null");
    std::string skills, traps;
    for (const auto& [skill, level] : hero->skillLv)
        skills += Line("-", skill, level);
    for (const TrapType trap : data.equipTraps) {
        if (const int* level = data.trapLv.Find(trap)) traps += Line("-", trap, *level);
    }
    Send("level_start", LevelIdentity(),
         {{"user_role", std::to_string(heroType)},
          {"user_rolelevel", hero->Lv},
          {"user_roleskilllevel", skills},
          {"equip_traps", traps},
          {"trapdata", GetTrapDataLevelIn()}});
}

void DTLogEvent::Loglevel_ing(Source action, const Details& details) {
    if (!IsHeardIn(GameMode::Mission)) return;
    const GameManager& game = GameManager::Instance();
    const auto ifItIs = [&](Source one) { return action == one ? Joined(details, "-") : ""; };
    Send("level_ing", LevelIdentity(),
         {{"passtime", Hundredths(game.gameTime)},
          {"trap_build", ifItIs(level_ing::trap_build)},
          {"trap_up", ifItIs(level_ing::trap_up)},
          {"tarp_down", ifItIs(level_ing::trap_down)},
          {"roleskill", ifItIs(level_ing::roleskill)},
          {"earlyrelease", ifItIs(level_ing::earlyrelease)},
          {"accelerate", game.nowSpeedType == GameManager::SpeedType::one ? "0" : "1"}});
}

void DTLogEvent::Loglevel_finish(Source result, int stars) {
    const GameManager& game = GameManager::Instance();
    if (game.gameMode != GameMode::Mission && !game.IsDungeonMode()) return LogError("level_Start-DataReady");
    Send("level_finish", LevelIdentity(),
         {{"result", Name(result)},
          {"stars", stars},
          {"level_duration", Hundredths(game.gameTime)},
          {"trapdata", GetTrapDataLevelIn()}});
}

// ---- The other modes

void DTLogEvent::Logendless_challenge_start() {
    Send("endless_challenge_start", RunIdentity());
}

void DTLogEvent::Logendless_challenge_ing(Source action, const Details& details) {
    using namespace endless_challenge_ing;
    if (!IsHeardIn(GameMode::Challenge)) return;
    const auto ifItIs = [&](Source one) { return action == one ? Joined(details, "_") : ""; };
    const auto ofRefresh = [&](std::size_t i) {
        return action == refresh && i < details.size() ? details[i] : "";
    };
    Send("endless_challenge_ing", RunState(),
         {{"block", ifItIs(block_select)},
          {"buff", ifItIs(buff_Select)},
          {"trap_buy", ifItIs(trap_buy)},
          {"trap_sell", ifItIs(trap_sell)},
          {"refresh", ofRefresh(0)},
          {"detailInfo", ofRefresh(1)}});
}

void DTLogEvent::Logendless_challenge_end(Source situation, int wave, int chestLevel) {
    if (!IsHeardIn(GameMode::Challenge)) return;
    Send("endless_challenge_end", RunState(),
         {{"situation", Name(situation)},
          {"chestlv", situation == endless_challenge_end::stop ? -1 : chestLevel},
          {"wave", wave}});
}

void DTLogEvent::Logextra_mode_end(Source dungeon, int hard, bool isWin, bool isQuick, int stars) {
    Send("extra_mode_end", {{"type", Name(dungeon)},
                            {"hard", std::to_string(hard)},
                            {"iswin", isWin ? "true" : "false"},
                            {"isquick", isQuick ? "true" : "false"},
                            {"star", stars}});
}
