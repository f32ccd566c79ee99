#include "meta/heroes/merge/EquipMerge.h"

#include <algorithm>
#include <array>
#include <string>

#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/system/Languages.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"

namespace {

using Trio = std::array<EquipItem, 3>;

std::vector<Trio> FindTrios() {
    std::vector<EquipItem> items = PlayerData::Instance().data.equipAll;
    std::erase_if(items, [](const EquipItem& item) { return item->Quality > QualityState::Blue; });
    std::ranges::stable_sort(items, {}, [](const EquipItem& item) {
        // Of equals the worn one comes first, so that it isn't the one that is left over.
        return std::array{item->Id, -static_cast<int>(item->Quality), -item->Level,
                          static_cast<int>(item->apparel)};
    });
    std::vector<Trio> trios;
    for (std::size_t i = 0; i + 2 < items.size(); ++i) {
        if (items[i]->Id != items[i + 2]->Id || items[i]->Quality != items[i + 2]->Quality) continue;
        trios.push_back({items[i], items[i + 1], items[i + 2]});
        i += 2;
    }
    return trios;
}

/// The hero wears what comes out of a merge that uses up what was worn in its place.
void TakeOver(const BaseEquipItem& used, BaseEquipItem& main) {
    if (EquipRules::RowOf(used).area == EquipRules::RowOf(main).area &&
        used.apparel == ApparelState::Equipped)
        main.apparel = ApparelState::Equipped;
}

void Combine(const EquipItem& main, const std::vector<Backpack>& material, MergeResult& result) {
    PlayerData& player = PlayerData::Instance();
    for (const Backpack& entry : material) {
        if (entry.item) {
            result.refund.AddLevelsOf(*entry.item);
            TakeOver(*entry.item, *main);
            player.RemoveEquip(entry.item, DTLogEvent::equipment_spend_source::combine);
        } else {
            player.SetCompoundMar(entry.stoneKey / 10, entry.stoneKey % 10, -1);
        }
    }
    player.data.RebuildEquip();
    player.PromoteQuality(*main);
    result.raised.push_back(main);
    if (main->Quality < QualityState::Purple) return;
    SocialManager::Instance().LogEvent(
        "Game_Equipment", Languages::Format("Equipment_ID{0}_curQuality{1}{2}_times{3}",
                                            {std::to_string(PlayerData::GetEquipmentID(main->Id)),
                                             std::string(NameOf(main->Quality)), std::to_string(main->Star),
                                             std::to_string(++player.data.qualityCount)}));
}

void PayBack(const EquipRefund& refund) {
    PlayerData& player = PlayerData::Instance();
    for (const auto& [area, count] : refund.blueprints)
        player.SetBlueprint(area, count, DTLogEvent::equipment_blueprint_get_source::cancel);
    if (refund.gold > 0) player.AddGoldCount(refund.gold, DTLogEvent::gold_get_source::equipDemotion);
    EquipRules::TellChange();
}

bool IsHeld(const Backpack& entry) {
    const PlayerData& player = PlayerData::Instance();
    if (entry.item) return EquipRules::IsOwned(*entry.item);
    return entry.ordinal < player.GetCompoundMar(entry.stoneKey / 10, entry.stoneKey % 10);
}

}  // namespace

BaseEquipItem EquipMerge::Raised(BaseEquipItem item) {
    if (item.Quality < QualityState::Purple || (item.Quality == QualityState::Purple && item.Star >= 2)) {
        item.Quality = static_cast<QualityState>(static_cast<int>(item.Quality) + 1);
        item.Star = 0;
    } else {
        ++item.Star;
    }
    return item;
}

const Compose* EquipMerge::FindStep(const BaseEquipItem& main) {
    if (main.IsFullyGrown()) return nullptr;
    return DataManager::Instance().GetComposeSheetByQuality(EquipRules::GradeScore(main) + 1);
}

bool EquipMerge::IsListed(const BaseEquipItem& main, const Backpack& entry) {
    const Compose* step = FindStep(main);
    if (!step) return false;
    const int rule = step->area;
    const BaseEquipItem* item = entry.item.get();
    const int quality = item ? static_cast<int>(item->Quality) : entry.stoneKey / 10;
    const int area = item ? EquipRules::RowOf(*item).area : entry.stoneKey % 10;
    if (quality != static_cast<int>(main.Quality)) return false;
    if (rule <= 3 && (item ? item->Star : 0) != main.Star) return false;
    if (rule == 1) return item && item->Id == main.Id;
    return rule == 3 || rule == 5 || area == EquipRules::RowOf(main).area;
}

bool EquipMerge::CanFill(const EquipItem& main, const Backpack& entry) {
    if (entry.item == main || !IsListed(*main, entry)) return false;
    return FindStep(*main)->area <= 3 || !entry.item || entry.item->Star == 0;
}

MergeResult EquipMerge::Merge(const EquipItem& main, const std::vector<Backpack>& material) {
    const auto isUsable = [&](const Backpack& entry) {
        return IsHeld(entry) && CanFill(main, entry) && std::ranges::count(material, entry) == 1;
    };
    const Compose* step = FindStep(*main);
    MergeResult result;
    Settle({.check =
                [&] {
                    return step && IsHeld({main}) && std::ssize(material) == step->minQuality &&
                           std::ranges::all_of(material, isUsable);
                },
            .mark = [&] { Combine(main, material, result); },
            .afterGrant = [&] { PayBack(result.refund); }});
    return result;
}

bool EquipMerge::IsAllComp() {
    return !FindTrios().empty();
}

MergeResult EquipMerge::CompoundAll() {
    MergeResult result;
    Settle({.mark =
                [&] {
                    for (const Trio& trio : FindTrios())
                        Combine(trio[0], {{trio[2]}, {trio[1]}}, result);
                },
            .afterGrant = [&] { PayBack(result.refund); }});
    return result;
}
