/*
 * Builds a save in which nearly everything is unlocked, by writing some fields of the player's
 * data directly and changing others through PlayerData's methods. The levels, cards, heroes and
 * items come from the tables and the trap types, so new rows are included without a change here.
 * GivePlayerEverything runs the steps and saves once at the end.
 */
#include "tools/test_scenes/RichSave.h"

#include <algorithm>

#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"

namespace {

constexpr auto Gift = DTLogEvent::common_source::none;

template <class Row>
const auto& AllRows() {
    return DataManager::Instance().GetRowDataList<Row>();
}

void WinEveryLevel(PlayerDataStruct& save) {
    for (const Levels& level : AllRows<Levels>()) {
        save.missionStar[level.id] = 3;
        // Only levels of difficulty 1 move the progress, and the last of them in the sheet's order
        // wins.
        if (level.LevelDifficulty == 1) save.missionProgress = level.id;
    }
    // Each pass overwrites the one before, so the last chapter in the sheet remains.
    for (const Chapter& chapter : AllRows<Chapter>())
        save.chapterProgress = chapter.id;
    save.challengeModeProgress = 3;
    save.level = 48;
    for (const UnitSheet& unit : AllRows<UnitSheet>())
        save.handBookStruct.hasMetUnitid[unit.id] = {TimerSvc::GetServerTime()};
}

void FillPurses(PlayerData& player) {
    PlayerDataStruct& save = player.data;
    save.gold = 88'888'888;
    save.gem = save.challengeCoin = save.cardGear = 888'888;
    save.talent = save.power = save.videoCount = save.videoTicketCount = 888;
    save.goldModeTicket = save.cardModeTicket = save.shopData.equipmentChestTicket = 88;
    for (const ChestKeyType key : {ChestKeyType::key_1, ChestKeyType::key_2, ChestKeyType::key_3})
        player.AddChestKey(key, 888);
    player.AddMonopolyDice(888, Gift);
    player.AddMonopolyControlDice(88, Gift);
    player.AddMonopolyScore(88'888, Gift);
}

/// Gives every card. The cards get different grades, and some their highest level.
void GiveEveryCard(PlayerData& player) {
    for (int index = 0; index < TrapTypeCount; ++index) {
        const auto trap = static_cast<TrapType>(index);
        player.AddTrapCard(trap, 8888, Gift, false);
        // Grades run 4, 3, 2, 1, 0 and start again: index 0 gets 4 and index 6 gets 3. A card that
        // already has a higher grade keeps it.
        player.data.cardQuality[trap] = std::max(player.GetCardQuality(trap), 4 - index % 5);
        // Even indexes get the highest level, odd ones the level below it.
        player.data.trapLv[trap] = player.GetCardMaxLv(trap) - index % 2;
    }
}

void GiveEveryHero(PlayerData& player) {
    for (const GameRole& row : AllRows<GameRole>()) {
        const RoleType hero = DataManager::Instance().GetRoleTypeBySheetId(row.id);
        player.UnlockRole(hero);
        // One below the cap, so a hero isn't quite at the end.
        player.data.roleDatas[hero].Lv = row.RoleLevelCap - 1;
        for (const int skill : row.SkillList)
            player.UnlockSkill(hero, static_cast<SkillType>(skill));
    }
}

void GiveEveryItem(PlayerData& player) {
    for (const Equipment& row : AllRows<Equipment>()) {
        // Spreads the items over five qualities by row: 17001 gets 1, 17004 gets 4 and 17005 gets
        // 0.
        player.SetEquip(row.id, static_cast<QualityState>(row.id % 5), Gift);
        // Relies on SetEquip having put the new item at the end of the list.
        BaseEquipItem& item = *player.data.equipAll.back();
        item.Level = PlayerData::GetMaxLevel(item);
    }
    for (int area = 1; area <= 6; ++area)
        player.SetBlueprint(area, 8888, Gift);
}

}  // namespace

void GivePlayerEverything() {
    PlayerData& player = PlayerData::Instance();
    player.data.playerName = "Wilhelmina Wombat";
    WinEveryLevel(player.data);
    FillPurses(player);
    GiveEveryCard(player);
    GiveEveryHero(player);
    GiveEveryItem(player);
    // Has to come last, so that the save holds the changes of all the steps above.
    player.SaveNow();
}
