#include "tools/tables/TableChecker.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>
#include <set>
#include <stdexcept>

#include "data/formulas/Globality.h"
#include "data/formulas/ModeBuff.h"
#include "data/rewards/ShowRewardType.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/FirstRow.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/assets/Assets.h"
#include "engine/base/Csv.h"
#include "engine/base/Numbers.h"
#include "tools/tables/CurrencyChecker.h"
#include "tools/tables/OfferChecker.h"
#include "tools/tables/TableRules.h"

namespace {

constexpr int EquipmentRewardStep = 10000;  // a key of equipment is the id + this number x the grade
constexpr int FirstBlueprint = 55;
constexpr int LastBlueprint = 60;

const Column* FindColumn(const SheetBase& sheet, std::string_view name) {
    const auto found = std::ranges::find(sheet.Columns(), name, &Column::name);
    return found == sheet.Columns().end() ? nullptr : &*found;
}

/// Finds the numbers in a text such as "2, 5005, 1".
std::vector<double> NumbersIn(std::string_view text) {
    std::vector<double> numbers;
    FieldText<std::vector<double>>::Read(text, numbers, {});
    return numbers;
}

template <class T>
const T* Cast(const Column& column, const void* row) {
    return *column.type->info == typeid(T) ? static_cast<const T*>(column.In(row)) : nullptr;
}

/// Gives the numbers in a cell, whatever type the column has.
std::vector<double> NumbersOf(const Column& column, const void* row) {
    if (const auto* number = Cast<int>(column, row)) return {static_cast<double>(*number)};
    if (const auto* number = Cast<float>(column, row)) return {*number};
    if (const auto* number = Cast<std::int64_t>(column, row)) return {static_cast<double>(*number)};
    if (const auto* text = Cast<std::string>(column, row)) return NumbersIn(*text);
    if (const auto* list = Cast<std::vector<int>>(column, row)) return {list->begin(), list->end()};
    if (const auto* list = Cast<std::vector<float>>(column, row)) return {list->begin(), list->end()};
    return {};
}

class TableChecker {
public:
    explicit TableChecker(const TBDataManager& tables) : tables(tables) {}

    std::vector<std::string> Check() {
        for (const std::string& name : tables.BrokenSheets())
            faults.push_back(name + ": can't be read");
        for (const ReferenceRule& rule : References)
            CheckReferences(rule);
        for (const FileRule& rule : Files)
            CheckFiles(rule);
        for (const TwinRule& rule : Twins)
            CheckTwins(rule);
        for (const ParallelRule& rule : Parallels)
            CheckParallels(rule);
        for (const RangeRule& rule : Ranges)
            CheckRange(rule);
        for (const NamedRowsRule& rule : NamedRows)
            CheckNamedRows(rule);
        CheckKinds<UnitType>("UnitSheet", FirstRow::Unit);
        CheckKinds<TrapType>("TrapSheet", FirstRow::Trap);
        for (const SheetType& type : SheetTypes())
            CheckTranslations(type.name);
        for (const SheetType& type : SheetTypes())
            CheckRewards(type.name);
        CheckTraits();
        CheckChests();
        CheckBuffs();
        CheckCampaign();
        return std::move(faults);
    }

private:
    template <class Visit>
    void ForEachRow(std::string_view name, Visit&& visit) {
        const SheetBase* sheet = tables.FindSheet(name);
        for (std::size_t place = 0; sheet && place < sheet->Size(); ++place) {
            visit(*sheet, sheet->ReadAt(place), sheet->KeyAt(place));
        }
    }

    void Report(std::string_view sheet, int key, std::string_view column, const std::string& problem) {
        faults.push_back(std::string(sheet) + ", row " + std::to_string(key) + ", " + std::string(column) +
                         ": " + problem);
    }

    bool HasRow(std::string_view sheet, int key) const {
        const SheetBase* target = tables.FindSheet(sheet);
        return target && target->FindPlace(key) >= 0;
    }

    void CheckReferences(const ReferenceRule& rule) {
        ForEachRow(rule.sheet, [&](const SheetBase& sheet, const void* row, int key) {
            for (const double number : NumbersOf(*FindColumn(sheet, rule.column), row)) {
                if (number <= 0 || HasRow(rule.target, Truncate(number))) continue;
                Report(rule.sheet, key, rule.column,
                       "there is no " + std::string(rule.target) + " " + NumberText(number));
            }
        });
    }

    void CheckFiles(const FileRule& rule) {
        for (const SheetType& type : SheetTypes()) {
            ForEachRow(type.name, [&](const SheetBase& sheet, const void* row, int key) {
                const Column* column = FindColumn(sheet, rule.column);
                const auto* name = column ? Cast<std::string>(*column, row) : nullptr;
                if (!name) return;
                const std::string file = std::string(rule.folder) + "/" + *name + ".txt";
                if (!HasAsset(file)) Report(type.name, key, rule.column, "there is no " + file);
            });
        }
    }

    void CheckTwins(const TwinRule& rule) {
        for (const auto& [sheet, twin] :
             {std::pair{rule.sheet, rule.twin}, std::pair{rule.twin, rule.sheet}}) {
            ForEachRow(sheet, [&](const SheetBase&, const void*, int key) {
                if (!HasRow(twin, key))
                    Report(sheet, key, "id", "there is no " + std::string(twin) + " of that number");
            });
        }
    }

    void CheckParallels(const ParallelRule& rule) {
        for (const SheetType& type : SheetTypes()) {
            if (rule.sheet.empty() || rule.sheet == type.name) CheckParallels(rule, type.name);
        }
    }

    void CheckParallels(const ParallelRule& rule, std::string_view name) {
        ForEachRow(name, [&](const SheetBase& sheet, const void* row, int key) {
            std::optional<std::size_t> length;
            for (const std::string_view columnName : rule.columns) {
                const Column* column = columnName.empty() ? nullptr : FindColumn(sheet, columnName);
                if (!column) {
                    if (!columnName.empty()) return;  // these lists belong to another sheet
                    continue;
                }
                const std::size_t found = NumbersOf(*column, row).size();
                if (length.value_or(found) != found) {
                    Report(name, key, columnName,
                           std::to_string(found) + " entries instead of " + std::to_string(*length));
                }
                if (!length) length = found;
            }
        });
    }

    void CheckRange(const RangeRule& rule) {
        ForEachRow(rule.sheet, [&](const SheetBase& sheet, const void* row, int key) {
            for (const double number : NumbersOf(*FindColumn(sheet, rule.column), row)) {
                if (number >= rule.least && number <= rule.most) continue;
                Report(rule.sheet, key, rule.column,
                       NumberText(static_cast<float>(number)) + " is out of range");
            }
        });
    }

    void CheckNamedRows(const NamedRowsRule& rule) {
        for (int key = rule.first; key <= rule.last; ++key) {
            if (!HasRow(rule.sheet, key)) Report(rule.sheet, key, "id", "the code needs this row");
        }
    }

    /// Checks that each row has its enumerator, by whose number the code knows it.
    template <class Kind>
    void CheckKinds(std::string_view name, int firstRow) {
        ForEachRow(name, [&](const SheetBase&, const void*, int key) {
            if (NameOf(static_cast<Kind>(key - firstRow)).empty())
                Report(name, key, "id", "data/GameTypes.h has no enumerator for it");
        });
    }

    /// Checks that a text is there in all languages for which the sheet has columns, or in none.
    void CheckTranslations(std::string_view name) {
        ForEachRow(name, [&](const SheetBase& sheet, const void* row, int key) {
            for (const Column& column : sheet.Columns()) {
                const auto* text = Cast<std::string>(column, row);
                for (const std::string_view language : {"_en", "_ja"}) {
                    const Column* translated =
                        text ? FindColumn(sheet, std::string(column.name) + std::string(language)) : nullptr;
                    if (!translated || Cast<std::string>(*translated, row)->empty() == text->empty())
                        continue;
                    Report(name, key, translated->name, "the text stands in one language only");
                }
            }
        });
    }

    void CheckRewards(std::string_view name) {
        ForEachRow(name, [&](const SheetBase& sheet, const void* row, int key) {
            for (const std::string_view keys : {"rdValueKey", "rdKeyList"}) {
                const Column* kindColumn = FindColumn(sheet, "rdTypeList");
                const Column* keyColumn = FindColumn(sheet, keys);
                const bool areAmounts = keys == "rdValueKey" && FindColumn(sheet, "rdKeyList");
                if (!kindColumn || !keyColumn || areAmounts) continue;
                const std::vector<double> kinds = NumbersOf(*kindColumn, row),
                                          rewardKeys = NumbersOf(*keyColumn, row);
                for (std::size_t i = 0; i < std::min(kinds.size(), rewardKeys.size()); ++i) {
                    CheckReward(name, key, keys, Truncate(kinds[i]), Truncate(rewardKeys[i]));
                }
            }
        });
        for (const std::string_view column : {"ClearanceRewards2", "victoryReward2"})
            CheckRewardText(name, column);
    }

    /// Checks a single reward that is written as "kind, key, amount".
    void CheckRewardText(std::string_view name, std::string_view columnName) {
        ForEachRow(name, [&](const SheetBase& sheet, const void* row, int key) {
            const Column* column = FindColumn(sheet, columnName);
            const std::vector<double> reward = column ? NumbersOf(*column, row) : std::vector<double>{};
            if (reward.empty()) return;
            if (reward.size() != 3) return Report(name, key, columnName, "a reward is three numbers");
            CheckReward(name, key, columnName, Truncate(reward[0]), Truncate(reward[1]));
        });
    }

    void CheckReward(std::string_view name, int row, std::string_view column, int kind, int key) {
        const auto needs = [&](std::string_view sheet, int id) {
            if (!HasRow(sheet, id))
                Report(name, row, column, "there is no " + std::string(sheet) + " " + std::to_string(id));
        };
        switch (static_cast<ShowRewardType>(kind)) {
            case ShowRewardType::Card:
            case ShowRewardType::CardChip:
                return needs("TrapSheet", key);
            case ShowRewardType::Chest:
                return needs("ShopSheet", key);
            case ShowRewardType::Role:
                return needs("GameRole", key);
            case ShowRewardType::ChestKey:
                return needs("Consumables", key);
            case ShowRewardType::Avatar:
                return needs("HeadIcon", key);
            case ShowRewardType::AvatarFrame:
                return needs("HeadFrame", key);
            case ShowRewardType::Equipment:
                return needs("Equipment", key % EquipmentRewardStep + EquipmentRewardStep);
            case ShowRewardType::RandomCard:
                if (key < 0 || key > 4)
                    Report(name, row, column, "there is no card grade " + std::to_string(key));
                return;
            case ShowRewardType::EquipmentBluePrint:
                if (key < FirstBlueprint || key > LastBlueprint)
                    Report(name, row, column, "blueprints are 55 to 60");
                return;
            default:
                return;  // these have no key
        }
    }

    /// Checks that each trap has two traits to choose from in each of its four tiers.
    void CheckTraits() {
        constexpr int DrummersRow = 7012;
        const auto firstOf = [](int trap) { return 6001 + 8 * (trap - FirstRow::Trap); };
        for (const TrapCharacter& trait : tables.GetList<TrapCharacter>()) {
            const int id = firstOf(trait.trapId) + 2 * (trait.characterRank - 1) + trait.characterNumber - 1;
            if (trait.id != id)
                Report("TrapCharacter", trait.id, "trapId",
                       "this tier and choice of the trap is " + std::to_string(id));
            if (trait.withBuff == DrummersRow)
                Report("TrapCharacter", trait.id, "withBuff", "the drummers use this row; 7044 is like it");
        }
        for (const TrapSheet& trap : tables.GetList<TrapSheet>()) {
            const int first = firstOf(trap.id);
            for (int id = first; id < first + 8; ++id) {
                if (!HasRow("TrapCharacter", id))
                    Report("TrapSheet", trap.id, "id", "there is no TrapCharacter " + std::to_string(id));
            }
        }
    }

    /// Checks the rows that chests draw from. Piggy banks use the same columns for other numbers.
    void CheckChests() {
        for (const ShopSheet& item : tables.GetList<ShopSheet>()) {
            if (std::ranges::find(Globality::piggyShopIds, item.id) != Globality::piggyShopIds.end())
                continue;
            for (const float package : {item.arg1, item.arg2, item.arg3, item.arg4}) {
                const int row = Truncate(package);
                if (row > 0 && !HasRow("RewardSheet", row))
                    Report("ShopSheet", item.id, "arg", "there is no RewardSheet " + std::to_string(row));
            }
        }
    }

    void CheckBuffs() {
        for (const std::string_view name : {"ChallengeBuff", "ModeBuffSheet"}) {
            ForEachRow(name, [&](const SheetBase& sheet, const void* row, int key) {
                const std::string& value = *Cast<std::string>(*FindColumn(sheet, "func"), row);
                if (!ModeBuff::Add(value, 0.0f)) Report(name, key, "func", "nothing is called " + value);
            });
        }
        // Values that are read only at the start of a battle, or never in the endless challenge
        constexpr auto TooLate = std::to_array<std::string_view>(
            {"InitalRoleHp", "InitalBloodStone", "RoleSkillCd", "TrapEquipLimit", "MissionDf",
             "TrapBuildCost", "UnitExp", "ResultGold"});
        for (const ChallengeBuff& buff : tables.GetList<ChallengeBuff>()) {
            if (std::ranges::any_of(TooLate,
                                    [&](auto part) { return buff.func.find(part) != std::string::npos; }))
                Report("ChallengeBuff", buff.id, "func", "does nothing in the middle of an endless run");
        }
    }

    void CheckCampaign() {
        int last = 0;
        for (const Levels& level : tables.GetList<Levels>()) {
            if (level.LevelDifficulty != 1) continue;
            const int id = 10900 + 100 * (level.Chapter - 100) + level.num;
            if (level.id != id)
                Report("Levels", level.id, "num", "this level of the chapter is " + std::to_string(id));
            if (level.id <= last) Report("Levels", level.id, "id", "levels stand in the order of play");
            last = level.id;
        }
        for (const TrapSheet& trap : tables.GetList<TrapSheet>())
            CheckUnlock(trap);
    }

    /// Checks that a card that the campaign unlocks is also given there, or owned from the start.
    void CheckUnlock(const TrapSheet& trap) {
        if (trap.unlock != 1) return;
        if (trap.unlockParam.size() != 2)
            return Report("TrapSheet", trap.id, "unlockParam", "needs chapter and level");
        const int id = 10900 + 100 * trap.unlockParam[0] + trap.unlockParam[1];
        const Levels* level = tables.Get<Levels>(id);
        if (!level)
            return Report("TrapSheet", trap.id, "unlockParam", "there is no level " + std::to_string(id));
        const std::vector<double> reward = NumbersIn(level->ClearanceRewards2);
        const bool isGiven = reward.size() == 3 && reward[0] == 2 && reward[1] == trap.id;
        if (!isGiven && level->Need != -1)
            Report("TrapSheet", trap.id, "unlockParam", "level " + std::to_string(id) + " doesn't give it");
    }

    const TBDataManager& tables;
    std::vector<std::string> faults;
};

/// Finds the parameters in a text: "{D} days, {H} hours" -> {D}, {H}
std::set<std::string> ParametersIn(const std::string& text) {
    std::set<std::string> parameters;
    for (std::size_t start = text.find('{'); start != text.npos; start = text.find('{', start + 1)) {
        parameters.insert(text.substr(start, text.find('}', start) - start));
    }
    return parameters;
}

}  // namespace

std::vector<std::string> CheckTables(const TBDataManager& tables) {
    std::vector<std::string> faults = TableChecker(tables).Check();
    for (std::string& fault : OfferChecker(tables).Check())
        faults.push_back(std::move(fault));
    for (std::string& fault : CurrencyChecker(tables).Check())
        faults.push_back(std::move(fault));
    return faults;
}

std::vector<std::string> CheckTerms(std::string_view csv, const std::string& address) try {
    std::vector<std::string> faults;
    const std::vector<CsvRow> rows = ParseCsv(csv);
    for (const CsvRow& row : rows) {
        const auto report = [&](const std::string& problem) {
            faults.push_back(address + ":" + std::to_string(row.line) + ": \"" + row.cells[0] + "\" " +
                             problem);
        };
        if (row.cells.size() != rows[0].cells.size() || std::ranges::count(row.cells, "") > 0) {
            report("doesn't stand in every language");
            continue;
        }
        for (std::size_t i = 2; i < row.cells.size(); ++i) {
            if (ParametersIn(row.cells[i]) != ParametersIn(row.cells[1]))
                report("has other parameters in " + rows[0].cells[i]);
        }
    }
    return faults;
} catch (const std::runtime_error& problem) {
    return {address + ": " + problem.what()};
}
