/*
 * Works out what things cost, how heroes and accounts grow, what passive skills are worth and how
 * random rewards are split up. Most prices start from a table row, take a linear step for each
 * level above the first, and then go through the ability bonuses. Hero skills pass through one
 * helper that joins a skill's row, its growth row and the player's level, so the values used in
 * play and the texts shown to the player rest on the same numbers. Rewards are mostly changed in
 * place, in the containers that the caller hands in.
 */
#include <algorithm>
#include <array>
#include <bit>
#include <charconv>

#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/CardSheets.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/FirstRow.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"

// Prices, growth outside of battles, and passive hero skills.

// ---- In a battle

int CalcUtility::CalculateTrapCost(TrapType trap) {
    // Takes the level from the player's save, without the lent levels and bonuses that
    // `GetTrapLevel` adds.
    return CalculateTrapCost(trap, PlayerData::Instance().GetTrapLv(trap));
}

int CalcUtility::CalculateTrapCost(TrapType trap, int level) {
    const TrapDatastruct rows = DataManager::Instance().GetTrapDatastruct(trap);
    // A trap without both rows costs nothing.
    if (!rows.trapSheet || !rows.upgradeSheet) return 0;
    const int base = GetTrapGradePropertyInSheet(trap, rows.trapSheet->gold);
    const int discount = GetTrapGradePropertyInSheet(trap, rows.upgradeSheet->reduceGold) *
                         GetTrapLevelMultiplier(level).upGradeMultiplier;
    // Levels can take off at most 245, and a negative discount counts as 0. A base of 500 with 10
    // off per level costs 450 at level 6.
    const float listed = static_cast<float>(base) - std::clamp(static_cast<float>(discount), 0.0f, 245.0f);

    // Each built trap of this kind beyond the third makes the next one dearer.
    const int crowd = std::max(GameManager::Instance().GetTrapBuildCount(trap) - 3, 0);
    // The ability softens just the surcharge, not the price. With 5 built, a listed 450 becomes
    // 540; an ability of 0.5 would make it 495.
    float price =
        listed *
        (static_cast<float>(crowd) * 0.1f * (1.0f - AllAbility::TrapBuildPunishReduceMultiplier()) + 1.0f);
    price = (1.0f - AllAbility::TrapBuildCostMultiplier()) * price;
    if (trap == TrapType::Barricade) {
        // The count is read but not lowered here, so asking for the price uses up no free
        // barricade.
        if (AllAbility::BarricadeFreeSurplusCount > 0) return 0;
        price *= std::max(1.0f - AllAbility::BarricadeBuildMultiplier(), 0.0f);
    }
    return RoundHalfEven(price);
}

int CalcUtility::CalculateSellTrapGold(int paid) {
    // Outside of running play the full price comes back.
    if (GameManager::Instance().GameState() != GameStateStruct::Gaming) return paid;
    // The loss is 20 percent, lessened by the ability: of 100 paid, 80 come back, or 90 with an
    // ability of 0.5.
    const float loss = (1.0f - AllAbility::RecycleTrapPunishReduceMultiplier()) * -0.2f;
    return RoundHalfEven((loss + 1.0f) * static_cast<float>(paid));
}

int CalcUtility::GetChallengeTrapGold(int price) {
    // The fraction is dropped, not rounded: 99 with a reduction of 0.25 gives 74. The clamp keeps
    // the price between 0 and the full one.
    return Truncate(std::clamp(1.0f - AllAbility::ChallengeTrapBuyCostMultiplier(), 0.0f, 1.0f) *
                    static_cast<float>(price));
}

int CalcUtility::CalculateTrapCharacterCost(const TrapCharacter& trait) {
    // Trait rows name their trap by sheet id; taking off the first row gives the enum's value.
    const auto trap = static_cast<TrapType>(trait.trapId - FirstRow::Trap);
    const bool isUltimate = trait.characterRank >= 4;
    const bool hasUltimate = GameManager::Instance().GetTrapUpgradeUltimateCCValue(trap) >= 1;
    const float ultimateDiscount = isUltimate ? AllAbility::UltimateCharacterCostMultiplier() : 0.0f;
    // The surcharge applies when the trap already has an ultimate trait and this is another one.
    const int extra = isUltimate && hasUltimate ? AllAbility::KindTrapUltimateCost() : 0;
    const float share = 1.0f - AllAbility::GetTrapUpgradeCCEconomizeMultiplier(trap) - ultimateDiscount;
    // Both discounts add up, and the surcharge comes after them in full. A cost of 300 with
    // discounts of 0.2 and 0.3 gives 150, plus the surcharge. Even a share of 0 leaves the
    // surcharge to pay.
    return RoundHalfEven(std::max(share, 0.0f) * static_cast<float>(trait.characterCost)) + extra;
}

// ---- Cards

CardLevelUpConsume CalcUtility::GetCardConsumeWithLv(int level) {
    // Level 0 is answered without the table, whose rows are looked up by level.
    if (level == 0) return {1, 1};
    const auto& row = NeededRow<UpgradeConsume>(level);
    return {row.costGold, row.costGear};
}

int CalcUtility::GetCardUpGradeConsume(TrapType trap) {
    const PlayerData& player = PlayerData::Instance();
    const bool isAtTop = player.IsCardMaxGrade(trap);
    // The order matters: layers open up at the top grade, so a card is finished when both are at
    // their end.
    if (isAtTop && player.IsCardMaxLayer(trap)) return NeverAffordable;
    // The row follows the grade in the sheet, while the position within it follows the player's
    // progress.
    const auto& row = NeededRow<BreakthroughConsume>(11001 + GetSheetCardGrade(trap));
    if (isAtTop) return Tools::GetArrayItemSafe(row.LayerCost, player.GetCardLayer(trap) + 1);
    // An empty column must not be read as a price of 0, which would make the upgrade look
    // affordable.
    return row.cost.empty() ? NeverAffordable
                            : Tools::GetArrayItemSafe(row.cost, player.GetCardQuality(trap));
}

void CalcUtility::GetCardRedDotInfo(TrapType trap, bool& canLvUp, bool& canGradeUp) {
    const PlayerData& player = PlayerData::Instance();
    canLvUp = canGradeUp = false;
    if (!player.HasTrap(trap)) return;
    // At the highest level no price is looked up and the flag stays false.
    if (!player.IsCardMaxLv(trap)) {
        const CardLevelUpConsume price = GetCardConsumeWithLv(player.GetTrapLv(trap));
        canLvUp = player.CampareGear(price.gear) && player.CampareGold(price.gold);
    }
    // Relies on `NeverAffordable` being the largest int, so that a finished card shows no dot.
    canGradeUp = player.CampareCardCount(trap, GetCardUpGradeConsume(trap));
}

// ---- Heroes

namespace {

const GameRole& HeroOf(RoleType role) {
    // Heroes are found by the enum's value counted from the first row, whereas skills below use
    // their value as the row id itself.
    return NeededRow<GameRole>(FirstRow::Role + static_cast<int>(role));
}

/// A hero's skill at the level that the player has reached, with what the levels add.
struct LevelledSkill {
    // `level` is declared before `steps` and so is set first; swapping the two members would make
    // `steps` read an unset level.
    LevelledSkill(RoleType role, SkillType skill)
        : row(NeededRow<GameRoleSkills>(static_cast<int>(skill))),
          growth(NeededRow<SkillBreakthroughSheet>(static_cast<int>(skill))),
          level(PlayerData::Instance().GetRoleSkillLv(role, skill)),
          steps(static_cast<float>(level - 1)) {}
    // Uses the hero chosen at the moment of the call, so the result must not be kept across a
    // change of hero.
    explicit LevelledSkill(SkillType skill) : LevelledSkill(PlayerData::Instance().GetCurRoleType(), skill) {}

    /// For skills that count whole things. Both numbers are cut before they are added.
    int Whole() const { return Truncate(row.param1) + Truncate(growth.param1) * (level - 1); }
    // For numbers that shrink with the level, but not below 1: 10 falling by 2 gives 4 at level 4
    // and 1 from level 6 on.
    int Falling() const { return std::max(1, Truncate(row.param1) - (level - 1) * Truncate(growth.param1)); }
    float Param1() const { return row.param1 + growth.param1 * steps; }
    float Param2() const { return row.param2 + growth.param2 * steps; }

    // The rows are referred to, not copied, so the object should stay as short-lived as the
    // tables' contents require.
    const GameRoleSkills& row;
    const SkillBreakthroughSheet& growth;
    int level;
    float steps;
};

}  // namespace

int CalcUtility::CalculateRoleUpGradeConsume(RoleType role, int level) {
    const GameRole& row = HeroOf(role);
    // Level 1 costs the initial amount: 100 with an increase of 50 gives 250 at level 4.
    return row.InitialUpgradeConsumption + row.UpgradeConsumptionIncreases * (level - 1);
}

int CalcUtility::CalculateRoleGoldAbilityValue(RoleType role, int level) {
    const GameRole& row = HeroOf(role);
    return row.ExtraGold + row.GoldOfAllLevelsIncreased * (level - 1);
}

int CalcUtility::CalculateRoleHpAbilityValue(RoleType role, int level) {
    const GameRole& row = HeroOf(role);
    return row.HP + row.LifeGrowthAteachLevel * (level - 1);
}

int CalcUtility::CalculateRoleSkillUpGradeConsume(SkillType skill, int level) {
    const auto& row = NeededRow<GameRoleSkills>(static_cast<int>(skill));
    return row.InitialUpgradeConsumption + row.UpgradeConsumption * (level - 1);
}

int CalcUtility::CalculateRoleKillExtraBonus() {
    // Cutting the growth first matters: 5 with a growth of 1.5 gives 5 + 1 * 2 = 7 at level 3, not
    // 8.
    return LevelledSkill(SkillType::Plunder).Whole();
}
int CalcUtility::CalculateRoleShieldAbilityValue() {
    return LevelledSkill(SkillType::Shield).Whole();
}
float CalcUtility::CalculateRoleBuildTrapPunish() {
    return LevelledSkill(SkillType::StandardProcess).Param1();
}
float CalcUtility::CalculateRoleEagleEye() {
    return LevelledSkill(SkillType::EagleEye).Param1();
}
float CalcUtility::CalculateFindSmallUnit() {
    return LevelledSkill(SkillType::FindSmallEnemy).Param1();
}
float CalcUtility::CalculateChristmasGift() {
    // Reads the second parameter; the first one is used for the count in the skill's text.
    return LevelledSkill(SkillType::ChristmasGift).Param2();
}

void CalcUtility::CalculateHarvestOfSoul(int& launchValue, int& recoverValue) {
    const LevelledSkill skill(SkillType::HarvestOfSoul);
    launchValue = skill.Falling();
    // This half doesn't grow with the level, unlike the launch value, which falls.
    recoverValue = Truncate(skill.row.param2);
}

float CalcUtility::CalculateHamsterBaseAtkMultiplier() {
    const LevelledSkill skill(SkillType::HamsterMultiThreading);
    // The growth comes from the damage coefficient, not from `param1`. The skill's text repeats
    // this sum, so change both together.
    return skill.row.param1 + skill.growth.DamageUpgradeCoefficient * skill.steps;
}

namespace {

std::string OneDecimal(float value) {
    // The largest float needs 39 digits before the point, so 64 characters hold any finite value
    // with its sign and one decimal.
    std::array<char, 64> text;
    return {text.data(), std::to_chars(text.begin(), text.end(), value, std::chars_format::fixed, 1).ptr};
}

std::string Replaced(std::string text, std::string_view place, std::string_view value) {
    // The search goes on behind the inserted value, so a value that contains the placeholder isn't
    // replaced again. `place` must not be empty, or the loop would never end.
    for (std::size_t at = text.find(place); at != text.npos; at = text.find(place, at + value.size())) {
        text.replace(at, place.size(), value);
    }
    return text;
}

}  // namespace

std::string CalcUtility::FixRoleSkillDescription(RoleType role, SkillType type, std::string_view origin) {
    const std::string text(origin);
    // Must come before the helper below, which needs the row; a skill without one keeps its text
    // as it is.
    if (!DataManager::Instance().GetData<GameRoleSkills>(static_cast<int>(type))) return text;
    const LevelledSkill skill(role, type);
    // The placeholder's name differs between skills and must match the text; one that isn't found
    // leaves the text unchanged.
    switch (type) {
        case SkillType::FrozenBomb:
        case SkillType::Portal:
        case SkillType::OverLoad:
        case SkillType::Repair:
        case SkillType::Chaos:
        case SkillType::IceFog:
            // The cooldown shrinks by a share of the first level's value: 20 with 0.05 per level
            // shows 18.0 at level 3.
            return Replaced(text, "[cd]",
                            OneDecimal((1.0f - skill.growth.reloadBonus * skill.steps) *
                                       static_cast<float>(skill.row.skillReleaseInterval)));
        case SkillType::DelayedBomb:
        case SkillType::DecoyBomb:
        case SkillType::BeastTrap:
        case SkillType::ArrowBomb:
        case SkillType::ArrowRain:
        case SkillType::CircleLightning:
        case SkillType::DeadlySickle:
        case SkillType::AutoFort:
        case SkillType::IntelligenceHamster:
        case SkillType::HamsterBombard:
        case SkillType::ChristmasSong:
        case SkillType::ChristmasSleigh:
            // Damage grows by a share of its base: 50 with 0.1 per level shows 70.0 at level 5.
            return Replaced(text, "[atk]",
                            OneDecimal((skill.growth.DamageUpgradeCoefficient * skill.steps + 1.0f) *
                                       static_cast<float>(skill.row.damage)));
        case SkillType::Plunder:
            return Replaced(text, "[g]", std::to_string(skill.Whole()));
        case SkillType::Shield:
            return Replaced(text, "[param1]", std::to_string(skill.Whole()));
        case SkillType::HarvestOfSoul:
            return Replaced(text, "[param]", std::to_string(skill.Falling()));
        case SkillType::Abduct:
            // The base is `param2` but the growth is `param1`. The sum is cut once at the end, so
            // fractions of a level add up, unlike in `Whole`.
            return Replaced(text, "[param]",
                            std::to_string(Truncate(skill.row.param2 + skill.growth.param1 * skill.steps)));
        case SkillType::Compound:
            return Replaced(text, "[param1]",
                            OneDecimal((skill.row.param2 + skill.growth.param1 * skill.steps) * 100.0f));
        case SkillType::Creator:
            return Replaced(text, "[param1]",
                            OneDecimal(skill.row.skillDuration + skill.growth.param1 * skill.steps));
        case SkillType::EagleEye:
        case SkillType::StandardProcess:
            // These values are shares, and the text shows them in percent: 0.15 becomes 15.0.
            return Replaced(text, "[param1]", OneDecimal(skill.Param1() * 100.0f));
        case SkillType::MagicMedicine:
            return Replaced(text, "[param]", OneDecimal(skill.Param1()));
        case SkillType::CurseBaby:
        case SkillType::FindSmallEnemy:
            return Replaced(text, "[param]", OneDecimal(skill.Param1() * 100.0f));
        case SkillType::BleedWheel:
            return Replaced(text, "[param1]",
                            OneDecimal(skill.row.param2 + skill.growth.param1 * skill.steps));
        case SkillType::HamsterMultiThreading:
            return Replaced(
                text, "[param1]",
                OneDecimal((skill.row.param1 + skill.growth.DamageUpgradeCoefficient * skill.steps) *
                           100.0f));
        case SkillType::ChristmasGift: {
            const int levelsForOne = Truncate(skill.growth.param1);
            // Counts full groups of levels, from the level itself and not from the steps above the
            // first. With 3 levels for one, level 6 adds 2. A growth below 1 is cut to 0 and must
            // not be divided by.
            const int more = levelsForOne == 0 ? 0 : skill.level / levelsForOne;
            // The count shown stops at 5, however high the level is.
            return Replaced(Replaced(text, "[param2]", OneDecimal(skill.Param2() * 100.0f)), "[param1]",
                            std::to_string(std::min(5, Truncate(skill.row.param1) + more)));
        }
        case SkillType::Count:
            break;
    }
    return text;
}

// ---- Account and equipment

std::int64_t CalcUtility::GetLevelTotalExp(int level) {
    // Levels below 1 count as 1. The 64 bits keep the square and the cube from overflowing an int.
    const std::int64_t lv = std::max(level, 1);
    const float square = static_cast<float>(lv * lv) * 0.1f;
    const float cube = static_cast<float>(lv * lv * lv) * 0.01f;
    // Both powers are cut before they are multiplied, so the curve rises in steps. Level 5 gives
    // 7000 * 2 + 22000 + 200 * 1 = 36200.
    return 7000 * Truncate64(square) + 2 * (2500 * lv - 1500) + 200 * Truncate64(cube);
}

int CalcUtility::CalculateEquipUpGradeConsume(int level) {
    return NeededRow<EquipmentConsume>(level).levelupGoldCost_green;
}

int CalcUtility::CalculateEquipUpGradeConsumeBlueprite(int level) {
    return NeededRow<EquipmentConsume>(level).levelupCardCost_green;
}

int CalcUtility::CalculatCoin(const BaseEquipItem& item) {
    std::int64_t sum = 0;
    // Adds the prices of all levels below the present one: an item at level 4 has paid rows 1, 2
    // and 3, one at level 1 nothing. The sum runs in 64 bits and is fitted to an int at the end.
    for (int level = item.Level - 1; level >= 1; --level)
        sum += CalculateEquipUpGradeConsume(level);
    return Saturate32(sum);
}

int CalcUtility::CalculatBlueprint(const BaseEquipItem& item) {
    std::int64_t sum = 0;
    for (int level = item.Level - 1; level >= 1; --level)
        sum += CalculateEquipUpGradeConsumeBlueprite(level);
    return Saturate32(sum);
}

// ---- Dungeon tickets

bool CalcUtility::CanGetGemTicket(GameMode mode) {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    // Just the gold and card modes sell tickets; any other mode gives false.
    return (mode == GameMode::Gold && data.goldModeTicketBuyCount > 0) ||
           (mode == GameMode::Card && data.cardModeTicketBuyCount > 0);
}

bool CalcUtility::CanGetFreeTicket(GameMode mode) {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    return (mode == GameMode::Gold && data.goldModeTicketADBuyCount > 0) ||
           (mode == GameMode::Card && data.cardModeTicketADBuyCount > 0);
}

// ---- Rewards

void CalcUtility::ConvertRewardKeyToEquipmentInfo(int rewardKey, int& row, int& grade) {
    // Undoes `ConvertEquipmentToRewardKey` for rows from 10000 to 19999. Row 10023 at grade 2 has
    // the key 30023, which gives 23 + 10000 and 3 - 1. Rows outside that range don't come back as
    // they were.
    row = rewardKey % 10000 + 10000;
    grade = rewardKey / 10000 - 1;
}

std::vector<ShowRewardData> CalcUtility::CalculateRandomEquipmentBlueprint(const ShowRewardData& reward) {
    std::vector<ShowRewardData> kinds;  // in the order in which they were drawn
    // Each blueprint is drawn on its own and equal kinds are merged: draws of 57, 55 and 57 give
    // two of 57 and one of 55.
    for (int i = 0; i < reward.rdValue; ++i) {
        const int kind = GameRandom().Range(55, 61);
        const auto drawn = std::ranges::find(kinds, kind, &ShowRewardData::rdKey);
        if (drawn == kinds.end()) {
            kinds.emplace_back(ShowRewardType::EquipmentBluePrint, kind, 1);
        } else {
            ++drawn->rdValue;
        }
    }
    return kinds;
}

void CalcUtility::CalculateRandomEquipmentBlueprint(RewardMap& rewards) {
    constexpr int Random = static_cast<int>(ShowRewardType::RandomEquipmentBluePrint);
    const auto* const random = rewards.Find(Random);
    if (!random) return;
    std::int64_t total = 0;
    for (const auto& [key, amount] : *random)
        total += amount;
    // Without a positive total the summary stays untouched, entry included.
    if (total < 1) return;
    // The total has to be summed before this, since `random` points to the entry that goes away
    // here.
    rewards.Remove(Random);
    auto& blueprints = rewards[static_cast<int>(ShowRewardType::EquipmentBluePrint)];
    for (const ShowRewardData& kind : CalculateRandomEquipmentBlueprint(
             {ShowRewardType::RandomEquipmentBluePrint, Random, Saturate32(total)})) {
        // Adds to blueprints that the summary may already hold, so fixed and random ones end up
        // together.
        blueprints[kind.rdKey] += kind.rdValue;
    }
}

void CalcUtility::SelectRewardPackageCardCount(const ShopSheet& chest, std::vector<int>& counts) {
    // A longer list keeps its length, and just its first four places can change.
    if (counts.size() < 4) counts.resize(4);
    const std::array packages{chest.arg1, chest.arg2, chest.arg3, chest.arg4};
    for (std::size_t i = 0; i < packages.size(); ++i) {
        // The arguments hold row ids as floats. A package of 1 or less keeps the count that was
        // there, which is 0 for a place just added.
        if (packages[i] > 1.0f) counts[i] = NeededRow<RewardSheet>(Truncate(packages[i])).count;
    }
}

TrapType CalcUtility::GetRandomCardType() {
    // Draws by type alone, whether or not the player has the card.
    return static_cast<TrapType>(GameRandom().Range(0, TrapTypeCount));
}

bool CalcUtility::IsWeek(std::chrono::local_days a, std::chrono::local_days b) {
    const auto monday = [](std::chrono::local_days day) {
        // Weekday differences wrap around to 0 to 6 days, so Wednesday goes back 2 days and Sunday
        // 6. Comparing the Mondays also tells apart equal weekdays of different weeks.
        return day - (std::chrono::weekday(day) - std::chrono::Monday);
    };
    return monday(a) == monday(b);
}

int CalcUtility::GetCountByBinary(int number) {
    // Counts the bits that are set: 13 is 1101 and gives 3. The cast is needed because `popcount`
    // takes unsigned types; -1 gives 32.
    return std::popcount(static_cast<unsigned>(number));
}
