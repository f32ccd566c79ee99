/*
 * Flattens the player's save into amounts by name, so that holdings before and after a reward can
 * be compared as plain maps. Owned reads the save and Plus adds rewards to such a map. Both go
 * through AddTo, which alone decides the names, so equal things land under equal names.
 */
#include "tools/test_scenes/Holdings.h"

#include <algorithm>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"

namespace {

using Kind = ShowRewardType;

void AddTo(Holdings& holdings, Kind kind, int key, std::int64_t amount) {
    // Chips count as the card itself, so both end up in one entry.
    if (kind == Kind::CardChip) kind = Kind::Card;
    std::string name(NameOf(kind));
    // Only these kinds are told apart by key; for the others the key is ignored.
    if (kind == Kind::Card || kind == Kind::ChestKey || kind == Kind::EquipmentBluePrint ||
        kind == Kind::Role || kind == Kind::Equipment)
        name += " " + std::to_string(key);
    // The lookup creates a missing entry at 0, so an amount of 0 has to be erased again. Otherwise
    // two equal holdings could differ by an empty entry.
    if ((holdings[name] += amount) == 0) holdings.erase(name);
}

}  // namespace

Holdings Owned() {
    const PlayerData& player = PlayerData::Instance();
    const DataManager& tables = DataManager::Instance();
    const MonopolyPlayerData& board = player.data.monopolyDataV2.monopolyPlayerData;
    Holdings owned;
    AddTo(owned, Kind::Gold, 0, player.data.gold);
    AddTo(owned, Kind::Gem, 0, player.data.gem);
    AddTo(owned, Kind::Power, 0, player.data.power);
    AddTo(owned, Kind::CardGear, 0, player.data.cardGear);
    AddTo(owned, Kind::TalentSP, 0, player.data.talent);
    AddTo(owned, Kind::ChallengeCoin, 0, player.data.challengeCoin);
    AddTo(owned, Kind::VideoTicket, 0, player.data.videoTicketCount);
    AddTo(owned, Kind::EquipmentChestJYB, 0, player.data.shopData.equipmentChestTicket);
    AddTo(owned, Kind::MonopolyDice, 0, board.diceCount);
    AddTo(owned, Kind::MonopolyControlDice, 0, board.controlDiceCount);
    AddTo(owned, Kind::MonopolyScore, 0, board.score);
    AddTo(owned, Kind::MonopolyRoleClip, 0, player.data.monopolyDataV2.roleClipNum);
    AddTo(owned, Kind::NoobSevenDaysVitality, 0, player.data.noobSevenDaysStruct.vitalityValue);
    AddTo(owned, Kind::DailyScore, 0, player.data.dailyMission.dailyScore);
    AddTo(owned, Kind::WeekScore, 0, player.data.dailyMission.weekScore);
    for (const int key : {51, 52, 53})
        AddTo(owned, Kind::ChestKey, key, player.GetChestKeyCount(tables.GetChestKeyTypeById(key)));
    // Areas 1 to 6 become keys 55 to 60.
    for (int area = 1; area <= 6; ++area)
        AddTo(owned, Kind::EquipmentBluePrint, 54 + area, player.GetBlueprint(area));
    for (const auto& [trap, count] : player.data.cardCount)
        AddTo(owned, Kind::Card, tables.GetTrapIdByType(trap), count);
    // The quality goes into the key above the ID: 17001 with quality 2 becomes 37001. Each item
    // adds 1, so identical ones add up.
    for (const EquipItem& item : player.data.equipAll)
        AddTo(owned, Kind::Equipment,
              PlayerData::GetEquipmentID(item->Id) + 10'000 * static_cast<int>(item->Quality), 1);
    // A locked hero adds 0 and so leaves no entry.
    for (const GameRole& hero : tables.GetRowDataList<GameRole>())
        AddTo(owned, Kind::Role, hero.id, player.IsUnlockRole(tables.GetRoleTypeBySheetId(hero.id)) ? 1 : 0);
    return owned;
}

// Works on its own copy, so the caller's holdings stay as they were.
Holdings Plus(Holdings holdings, const std::vector<ShowRewardData>& rewards) {
    for (const ShowRewardData& reward : rewards)
        AddTo(holdings, reward.rewardType, reward.rdKey, reward.rdValue);
    return holdings;
}
