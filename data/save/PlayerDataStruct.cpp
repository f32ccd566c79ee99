#include "data/save/PlayerDataStruct.h"

#include <algorithm>
#include <set>

#include "core/remote/Version.h"

namespace {

constexpr std::initializer_list<TrapType> StartingCards = {TrapType::Dart, TrapType::Push, TrapType::Spike};

}  // namespace

void PlayerDataStruct::SetDefaultValue() {
    isMusicOn = isSoundOn = true;
    level = 1;
    heart = 20;
    chapter = chapterProgress = 101;
    missionProgress = -1;
    cardCollection = equipTraps = StartingCards;
    for (const TrapType trap : cardCollection) {
        cardCount[trap] = 0;
        trapLv[trap] = 1;
        cardQuality[trap] = 0;
    }
    missionTaskId = missionTaskData.MissionTaskShowId = 13001;
    meetUnits = {2001};
    if (roleDatas.IsEmpty()) roleDatas[RoleType::WastelandMercenary] = {};
    version = GameVersion;
}

namespace {

bool IsCard(TrapType trap) {
    return trap >= TrapType::Dart && trap < TrapType::Count;
}

/// Keeps the first of each, in order.
void KeepKnownCards(std::vector<TrapType>& traps, auto isKnown) {
    std::set<TrapType> seen;
    std::erase_if(traps, [&](TrapType trap) { return !isKnown(trap) || !seen.insert(trap).second; });
}

void NotNegative(auto&... amounts) {
    ((amounts = std::max(amounts, std::remove_reference_t<decltype(amounts)>{0})), ...);
}

template <class Key>
void NoneNegative(OrderedMap<Key, int>& amounts) {
    for (auto& [key, amount] : amounts)
        NotNegative(amount);
}

void RepairCards(PlayerDataStruct& data) {
    KeepKnownCards(data.cardCollection, IsCard);
    if (data.cardCollection.empty()) data.cardCollection = StartingCards;
    KeepKnownCards(data.equipTraps, [&](TrapType trap) {
        return std::ranges::find(data.cardCollection, trap) != data.cardCollection.end();
    });
    for (const TrapType trap : data.cardCollection) {
        int& level = data.trapLv[trap];
        level = std::max(level, 1);
        data.cardCount[trap];
    }
    NoneNegative(data.cardCount);
    for (auto& [trap, grade] : data.cardQuality)
        grade = std::clamp(grade, 0, 4);
    data.cardGear = std::max(data.cardGear, -1);
}

void RepairHeroes(PlayerDataStruct& data) {
    std::vector<RoleType> owned;
    for (int role = 0; role < RoleTypeCount; ++role) {
        RoleData* const hero = data.roleDatas.Find(static_cast<RoleType>(role));
        if (!hero) continue;
        hero->id = static_cast<RoleType>(role);
        owned.push_back(hero->id);
        hero->Lv = std::max(hero->Lv, 1);
        for (auto& [skill, level] : hero->skillLv)
            level = std::max(level, 1);
    }
    if (owned.empty()) {
        owned.push_back(RoleType::WastelandMercenary);
        data.roleDatas[owned.front()] = {};
    }
    if (std::ranges::find(owned, data.curUsedRole) == owned.end()) data.curUsedRole = owned.front();
}

void RepairItems(PlayerDataStruct& data) {
    std::erase(data.equipAll, nullptr);
    for (const EquipItem& item : data.equipAll) {
        item->Quality = std::clamp(item->Quality, QualityState::Gray, QualityState::Golden);
        item->Star = std::clamp(item->Star, 0, 4);
        item->Level = std::max(item->Level, 1);
    }
    data.RebuildEquip();
}

}  // namespace

void PlayerDataStruct::Repair() {
    NotNegative(videoCount, levelPoint, chestExp, exp, gold, challengeCoin, gem, talent, talentCost, power,
                powerTime, goldModeTicket, cardModeTicket, videoTicketCount, piggyBankCount, piggyBankStep,
                shopData.equipmentChestTicket);
    level = std::max(level, 1);
    NoneNegative(blueprint);
    NoneNegative(compoundMar);
    NoneNegative(chestKeyDict);
    if (talentStudy.size() > TalentTypeCount) talentStudy.resize(TalentTypeCount);
    for (int& learned : talentStudy)
        NotNegative(learned);
    RepairCards(*this);
    RepairHeroes(*this);
    RepairItems(*this);
}

void PlayerDataStruct::RebuildEquip() {
    curEquip.Clear();
    for (const EquipItem& item : equipAll) {
        if (item->apparel != ApparelState::Equipped) continue;
        EquipItem& worn = curEquip[item->Id];
        if (worn)
            item->apparel = ApparelState::NotEquipped;  // one of a kind
        else
            worn = item;
    }
}
