#include "menu/unlocks/LevelUp.h"

#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TalentSheets.h"
#include "online/ranking/RankingSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"

LevelUp::Offer LevelUp::GetOffer() {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    const DataManager& tables = DataManager::Instance();
    const int earliest = data.level - data.levelPoint + 1;
    Offer offer;
    if (const auto* row = tables.GetData<PlayerLevel>(earliest)) {
        offer.rewards.emplace_back(ShowRewardType::TalentSP, -1, row->talentPointBonus);
        if (row->diamondBonus > 0) offer.rewards.emplace_back(ShowRewardType::Gem, -1, row->diamondBonus);
    }
    for (const PlayerLevel& row : tables.GetRowDataList<PlayerLevel>()) {
        if (row.level <= earliest || row.level > data.level) continue;
        offer.quality += row.qualityBonus;
        offer.quantity += row.quantityBonus;
    }
    return offer;
}

bool LevelUp::Choose(Choice choice) {
    PlayerData& player = PlayerData::Instance();
    const Offer offer = GetOffer();
    int& times = player.data.levelBonusCount[static_cast<std::size_t>(choice)];
    const Receipt receipt = Settle({.check = [&] { return player.data.levelPoint > 0; },
                                    .mark =
                                        [&] {
                                            if (choice != Choice::Quantity)
                                                player.data.qualityBonus += offer.quality;
                                            if (choice != Choice::Quality)
                                                player.data.quantityBonus += offer.quantity;
                                            player.CostLevelPoint(player.data.levelPoint);
                                            ++times;
                                        }});
    if (!receipt) return false;
    const std::string attribute =
        choice == Choice::Both ? "All" : std::to_string(static_cast<int>(choice) + 1);
    SocialManager::Instance().LogEvent("Game_AccountLevel",
                                       "attribute" + attribute + "_times" + std::to_string(times));
    DTLogEvent::Logaccount_attribute(attribute);
    RankingSystem::CalcFighting(true);
    return true;
}
