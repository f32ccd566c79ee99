#include "battle/modes/dungeon/Dungeon.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "data/formulas/Globality.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/RewardSheets.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"

namespace {

constexpr int AllStars = 3;

PlayerDataStruct& Record() {
    return PlayerData::Instance().data;
}

template <class Row>
std::vector<const Levels*> RowsOfDungeon() {
    std::vector<const Levels*> rows;
    for (const Row& row : DataManager::Instance().GetRowDataList<Row>())
        rows.push_back(&row);
    return rows;
}

}  // namespace

std::string_view Dungeon::TicketIcon() const {
    return IsGold() ? "interface/icons/ticket_gold" : "interface/icons/ticket_card";
}

// ---- Difficulties

std::vector<const Levels*> Dungeon::ModeLevels() const {
    return IsGold() ? RowsOfDungeon<GoldModeLevels>() : RowsOfDungeon<CardModeLevels>();
}

const Levels& Dungeon::LevelOf(int difficulty) const {
    return *ModeLevels().at(static_cast<std::size_t>(difficulty - 1));
}

OrderedMap<int, int>& Dungeon::Stars() const {
    return IsGold() ? Record().goldModeStar : Record().cardModeStar;
}

OrderedMap<int, bool>& Dungeon::Chests() const {
    return IsGold() ? Record().goldModeChest : Record().cardModeChest;
}

int Dungeon::NextDifficulty() const {
    return std::min(static_cast<int>(Chests().Size()) + 1, DifficultyCount());
}

int Dungeon::StarsOf(int difficulty) const {
    const int* stars = Stars().Find(LevelOf(difficulty).id);
    return stars ? std::clamp(*stars, 0, AllStars) : 0;
}

void Dungeon::RecordStars(const Levels& level, int stars) const {
    if (!Stars().Has(level.id)) Report(level.id + 1, "Unlock");
    int& best = Stars()[level.id];
    best = std::max(best, stars);
}

bool Dungeon::IsChestClaimed(int difficulty) const {
    const bool* isClaimed = Chests().Find(LevelOf(difficulty).id);
    return isClaimed && *isClaimed;
}

Receipt Dungeon::ClaimChest(int difficulty) const {
    const Levels& level = LevelOf(difficulty);
    return Settle({.source = DTLogEvent::common_source::chest,
                   .check = [&] { return StarsOf(difficulty) == AllStars && !IsChestClaimed(difficulty); },
                   .draw = [&] { return Tools::GetChestRewardByShopSheetId(level.ThreeStarRewards); },
                   .mark = [&] { Chests()[level.id] = true; },
                   .afterGrant = [&] { Report(level.id, "Threestar"); }});
}

// ---- Tickets

int& Dungeon::Tickets() const {
    return IsGold() ? Record().goldModeTicket : Record().cardModeTicket;
}

std::string Dungeon::TicketText() const {
    return std::to_string(Tickets()) + "/" +
           std::to_string(IsGold() ? Globality::goldModeTicketMax : Globality::cardModeTicketMax);
}

bool Dungeon::SpendTicket() const {
    if (Tickets() < 1) return false;
    --Tickets();
    PlayerData::Instance().SaveNow();
    UpdateBadges();
    return true;
}

void Dungeon::UpdateBadges() const {
    if (!IsGold()) RedDotSystem::Instance().UpdateRedDotState("Menu_DungeonMode_Card_Root");
    RedDotSystem::Instance().UpdateRedDotState("Menu_DungeonMode_Gold_Root");
}

bool Dungeon::Enter(int difficulty) const {
    if (!SpendTicket()) return false;
    GameManager& game = GameManager::Instance();
    game.gameMode = mode;
    game.mission = LevelOf(difficulty).id;
    game.dungeonDifficulty = difficulty;
    return true;
}

Receipt Dungeon::Sweep(int difficulty) const {
    const Levels& level = LevelOf(difficulty);
    const auto draw = [&]() -> std::vector<ShowRewardData> {
        if (IsGold())
            return {{ShowRewardType::Gold, 0, static_cast<const GoldModeLevels&>(level).ex_swapReward}};
        return Tools::GetChestReward(
            NeededRow<RewardSheet>(static_cast<const CardModeLevels&>(level).ex_swapReward));
    };
    const auto count = [&] {
        GameManager::Instance().dungeonDifficulty = difficulty;
        Report(level.id, "MopUP");
        ReportEnd(difficulty, true, true, AllStars);
        CountClear();
        // A difficulty with all its stars can't be fought again, so a sweep counts as a win.
        DailyMissionManager::ReportProgress(DailyMissionType::LevelPassDungeon, 1);
    };
    return Settle({.source = DTLogEvent::common_source::dungeon_quick,
                   .check = [&] { return StarsOf(difficulty) == AllStars && Tickets() > 0; },
                   .draw = draw,
                   .charge = [&] { return SpendTicket(); },
                   .afterGrant = count});
}

void Dungeon::CountClear() {
    ++Record().dungeonClearCount;
    MonopolyMissionMono::CheckMomopolyMissionAccomplish(MomopolyMissionDefine::Mission6);
}

int& Dungeon::BuysLeft(TicketSource source) const {
    if (source == TicketSource::Gem)
        return IsGold() ? Record().goldModeTicketBuyCount : Record().cardModeTicketBuyCount;
    return IsGold() ? Record().goldModeTicketADBuyCount : Record().cardModeTicketADBuyCount;
}

bool Dungeon::BuyTicket(TicketSource source) const {
    const auto charge = [&] {
        return source == TicketSource::Video ||
               PlayerData::Instance().CostGem(Globality::ModeTicketBuyConsume,
                                              DTLogEvent::gem_spend_source::dungeonTicket);
    };
    const auto give = [&] {
        --BuysLeft(source);
        ++Tickets();
    };
    if (!Settle({.check = [&] { return BuysLeft(source) > 0; }, .charge = charge, .mark = give}))
        return false;

    const std::string paidWith = source == TicketSource::Gem ? "gem" : "video";
    SocialManager& social = SocialManager::Instance();
    social.LogEvent(IsGold() ? "Game_GoldMode" : "Game_CarddMode",
                    paidWith + "ticket_times");  // the misspelt name is the one that reports know
    social.LogEvent_DIC("extra_mode_ticketbuy", {{"type", IsGold() ? "gold" : "card"}, {"source", paidWith}});
    EventCenter::Broadcast(UIEvent::MENU_UPDATE_MODETICKET_DISPLAY);
    UpdateBadges();
    return true;
}

// ---- Analytics

void Dungeon::Report(int number, std::string_view what) const {
    Report("difficulty" + std::to_string(number) + "_" + std::string(what));
}

void Dungeon::Report(std::string_view text) const {
    SocialManager::Instance().LogEvent(IsGold() ? "Game_GoldMode" : "Game_CardMode", text);
}

void Dungeon::ReportEnd(int difficulty, bool isWin, bool isSweep, int stars) const {
    DTLogEvent::Logextra_mode_end(
        IsGold() ? DTLogEvent::extra_mode_end::gold : DTLogEvent::extra_mode_end::card, difficulty, isWin,
        isSweep, stars);
}

std::string Dungeon::DoubleDetail(int difficulty, bool isCardSweep) const {
    return (IsGold() ? "0_" : "1_") + std::to_string(difficulty) + (isCardSweep ? "_1" : "_0");
}

void Dungeon::ReportDouble(int difficulty, std::string_view text, const std::string& parameter) const {
    Report(difficulty, text);
    SocialManager::Instance().LogEvent_DIC(IsGold() ? "game_goldmode" : "game_cardmode",
                                           {{parameter, std::to_string(difficulty)}});
}
