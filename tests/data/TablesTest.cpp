#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "data/CardAbilityDisplayContainer.h"
#include "data/PathDefine.h"
#include "data/tables/CardSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TalentSheets.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Csv.h"
#include "engine/puppet/PuppetData.h"
#include "tests/ExpectedErrors.h"
#include "tools/tables/TableChecker.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

std::string ReadContent(std::string_view address) {
    std::ifstream file("content/" + std::string(address));
    if (!file) throw std::runtime_error("no such file: " + std::string(address));
    std::stringstream text;
    text << file.rdbuf();
    return text.str();
}

/// The game's tables, with a text replaced in some of the files.
class ChangedTables {
public:
    void Replace(const std::string& address, std::string what, std::string by) {
        changes[address].emplace_back(std::move(what), std::move(by));
    }

    TBDataManager Load() const {
        TBDataManager tables([this](std::string_view address) {
            std::string text = ReadContent(address);
            const auto found = changes.find(std::string(address));
            if (found == changes.end()) return text;
            for (const auto& [what, by] : found->second) {
                const std::size_t place = text.find(what);
                EXPECT_NE(place, text.npos) << address << " no longer holds " << what;
                text.replace(place, what.size(), by);
            }
            return text;
        });
        tables.Load();
        return tables;
    }

private:
    std::map<std::string, std::vector<std::pair<std::string, std::string>>> changes;
};

}  // namespace

TEST(Csv, ReadsWhatSpreadsheetsWrite) {
    const auto rows = ParseCsv("\xEF\xBB\xBFid,name\r\n\r\n1,\"a \"\"b\"\",\nc\"\r\n2,\r\n,\r\n");
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_THAT(rows[0].cells, ElementsAre("id", "name"));
    EXPECT_THAT(rows[1].cells, ElementsAre("1", "a \"b\",\nc"));
    EXPECT_THAT(rows[2].cells, ElementsAre("2", ""));
    EXPECT_EQ(rows[2].line, 5);
    EXPECT_THROW(ParseCsv("id\n\"never closed"), std::runtime_error);
    for (const char* foreign : {"id\nM\xFChle", "id\n\xC4\xE0", "id\n\xE6\x9C"})
        EXPECT_THROW(ParseCsv(foreign), std::runtime_error) << "not in UTF-8";
}

TEST(Tables, KeepTheirRules) {
    EXPECT_THAT(CheckTables(ChangedTables().Load()), IsEmpty());
}

TEST(Tables, TheCheckerNamesSheetRowAndColumn) {
    ChangedTables tables;
    tables.Replace("tables/TrapCharacter.csv", "7002", "7999");
    tables.Replace("tables/TrapCharacter.csv", "\n6232,", "\n6233,");
    tables.Replace("tables/UnitSheet.csv", "0.8,0.1,", "1.45,0.1,");
    tables.Replace("tables/UnitSheet.csv", "\n2072,", "\n2999,");
    tables.Replace("tables/ShopSheet.csv", "\n11544,", "\n11545,");
    tables.Replace("tables/ModeBuffSheet.csv", "_goldMode_ResultGoldMultiplier", "_goldMode_Gold");
    tables.Replace("tables/RewardSheet.csv", "\n201,", "\n200,");
    tables.Replace("tables/Levels.csv", "101_03,101_03,", "101_3,,");
    EXPECT_THAT(CheckTables(tables.Load()),
                AllOf(Contains("Levels, row 11003, MapFile: there is no MapData/101_3.txt"),
                      Contains("Levels, row 11003, MonsterFile: there is no WaveData/.txt"),
                      Contains("TrapCharacter, row 6004, withBuff: there is no StateSheet 7999"),
                      Contains("TrapSheet, row 5029, id: there is no TrapCharacter 6232"),
                      Contains("UnitSheet, row 2028, physicResistance: 1.45 is out of range"),
                      Contains("UnitSheet, row 2999, id: data/GameTypes.h has no enumerator for it"),
                      Contains("ShopSheet, row 11544, id: the code needs this row"),
                      Contains("ShopSheet, row 11541, arg: there is no RewardSheet 201"),
                      Contains("ModeBuffSheet, row 1, func: nothing is called _goldMode_Gold")));
}

TEST(Tables, TheCheckerFindsOffersThatBreakTheirPromise) {
    ChangedTables tables;
    tables.Replace("tables/RewardSheet.csv", "0,2,\"20, 10\",\"0, 51\"", "0,1,\"20, 8\",\"0, 1\"");
    tables.Replace("tables/PackSheet.csv", "goldcardpack,goldcardpack,3", "newbiepack,goldcardpack,1");
    tables.Replace("tables/PackSheet.csv", ",560,,0.99", ",1000,,0.99");
    tables.Replace("tables/TotalRecharge.csv", "\n5,5,", "\n5,10,");
    tables.Replace("tables/ShopSheet.csv", ",207,", ",206,");
    tables.Replace("tables/ShopSheet.csv", ",520,", ",240,");
    tables.Replace("tables/Talent.csv", "costs no heart", "is sent back");
    tables.Replace("tables/Equipment.csv", "50% less", "20% less");
    tables.Replace("tables/TrapCharacter.csv", "7044", "7012");
    EXPECT_THAT(
        CheckTables(tables.Load()),
        AllOf(Contains("RewardSheet, row 101, count: a draw gives 2"),
              Contains("RewardSheet, row 101, rdTypeList: sooner or later a random card may be any card; "
                       "name the card, or give a key"),
              Contains("ShopSheet, row 11502, num: smaller packs are a better bargain"),
              Contains("PackSheet, row 14010, type: a pack without a page must be of type 3"),
              Contains("PackSheet, row 14010, paymentID: newbiepack has another price elsewhere"),
              Contains(StartsWith("PackSheet, row 14001, valueDisplay: the pack is worth")),
              Contains("Talent, row 8031, desc_en: nobody is sent back from the portal"),
              Contains("Equipment, row 17012, arg2desc: the rocket's traits cost 50% less"),
              Contains("TrapCharacter, row 6062, withBuff: the drummers use this row; 7044 is like it"),
              Contains("TotalRecharge, row 5, day: this row is day 5"),
              Contains("RewardSheet, row 206, rdValueKey: 5004 is no epic card")));
}

TEST(Tables, TheCheckerFindsCurrenciesWithoutSourceOrUse) {
    ChangedTables tables;
    const std::string lastCard = std::to_string(5000 + TrapTypeCount),
                      noCard = std::to_string(5001 + TrapTypeCount);
    tables.Replace("tables/MonopolyCellReward.csv", "2004, ",
                   "2003, ");  // the only ones left are in packs that cost money
    tables.Replace("tables/ActivityReward.csv", "\n2,1,", "\n2,0,");
    tables.Replace("tables/Consumables.csv", "\n53,", "\n54,");
    tables.Replace("tables/ShopSheet.csv", ",500,,203,", ",500,,,");
    tables.Replace("tables/TrapSheet.csv", "\n" + lastCard + ",", "\n" + noCard + ",");
    tables.Replace("tables/NoobSevenDayStepRewards.csv", "\n5,300,", "\n5,400,");
    EXPECT_THAT(
        CheckTables(tables.Load()),
        AllOf(Contains("MonopolyRoleClip: no row gives it without money"),
              Contains("WeekScore: no row has a use for it"),
              Contains("ChestKey 54: no row gives it without money"),
              Contains("ChestKey 54: no row has a use for it"),
              Contains("ChestKey 52: no row has a use for it"),
              Contains("Card " + noCard + ": no row gives it without money"),
              Contains("NoobSevenDayStepRewards, row 5, vitalityNeed: all missions together give 350")));
}

TEST(Terms, StandInEveryLanguage) {
    for (const auto& file : std::filesystem::directory_iterator("content/terms")) {
        const std::string address = "terms/" + file.path().filename().string();
        EXPECT_THAT(CheckTerms(ReadContent(address), address), IsEmpty());
    }
    EXPECT_THAT(CheckTerms("key,en,ja\nLeft,{D} days,{D}日\nGo,,行\nBack,{0} back,戻る\n", "terms/x.csv"),
                ElementsAre("terms/x.csv:3: \"Go\" doesn't stand in every language",
                            "terms/x.csv:4: \"Back\" has other parameters in ja"));
}

TEST(Tables, ABrokenSheetIsNamedAndTheOthersServe) {
    ChangedTables tables;
    tables.Replace("tables/Levels.csv", "11002,2,1,1,", "11002,2,1,hard,");
    tables.Replace("tables/GameRole.csv", "1002,", "1001,");
    tables.Replace("tables/Talent.csv", "levelLimit", "levelLimits");
    ExpectedErrors::Expect("tables/Levels.csv: line 3, column \"df\" can't hold \"hard\"");
    ExpectedErrors::Expect("tables/GameRole.csv: line 3, column \"id\": 1001 is there twice");
    ExpectedErrors::Expect(
        "tables/Talent.csv: line 1, column 10 is \"levelLimits\" instead of \"levelLimit\"");
    ExpectedErrors::Expect("SheetError:");
    const TBDataManager loaded = tables.Load();

    EXPECT_EQ(loaded.BrokenSheets().size(), 3u);
    EXPECT_EQ(loaded.Get<Levels>(11001), nullptr);
    EXPECT_THAT(loaded.GetList<TabulonGenerated::Talent>(), IsEmpty());
    EXPECT_NE(loaded.Get<TrapSheet>(5001), nullptr);
    EXPECT_NE(loaded.Get<GuideLevels>(1), nullptr) << "has its own rows, though it derives from Levels";
}

TEST(DataManager, FindsRowsByTheKindsOfTheGame) {
    DataManager& data = DataManager::Instance();
    EXPECT_THAT(data.GetRowDataList<TrapSheet>(), IsEmpty()) << "asked for too early";
    data.Use(ChangedTables().Load());

    EXPECT_EQ(data.GetTrapSheetByType(TrapType::Spike)->id, 5003);
    EXPECT_EQ(data.GetTrapTypeById(5029), TrapType::SnowMan);
    EXPECT_EQ(data.GetTrapDatastruct(TrapType::Harvester).upgradeSheet, nullptr);
    const auto traits = data.GetTrapTierSheet(TrapType::Spike, 2);
    ASSERT_EQ(traits.size(), 2u);
    EXPECT_EQ(traits[0]->id, 6019);
    EXPECT_EQ(data.GetRoleSheetByType(RoleType::Caribou)->SkillList.front(), 1241);
    EXPECT_EQ(data.GetLevelSheetByLevelNum(2)->id, 11002);
    EXPECT_EQ(data.GetChestKeySheetByType(ChestKeyType::key_3)->id, 53);
    EXPECT_EQ(data.GetHeadIconIdByRoleType(RoleType::Count), data.GetDefaultHeadIconId());
    EXPECT_EQ(data.GetRandomRowData<GameRole>(-1, [] { return std::vector{0, 0, 3, 0, 0, 0, 0, 0}; }).id,
              1003);
    EXPECT_EQ(*FindColumn<int>(data.GetRowDataList<Levels>().front(), "star1"), 11101);
    EXPECT_EQ(FindColumn<std::string>(data.GetRowDataList<Levels>().front(), "star1"), nullptr);
}

TEST(PathDefine, FindsTemplatesAndPuppetsByTheirKinds) {
    EXPECT_EQ(PathDefine::GetTrapPath(5001), "Trap_5001_Dart");
    EXPECT_EQ(PathDefine::GetTrapPath(TrapType::SnowMan), "Trap_5029_SnowMan");
    EXPECT_EQ(PathDefine::GetUnitPath(UnitType::Peasant), "Unit_2001_Peasant");
    const TBDataManager tables = ChangedTables().Load();
    for (const UnitSheet& unit : tables.GetList<UnitSheet>()) {
        const PuppetData* puppet = FindPuppet(PathDefine::GetUnitSpinePath(unit.spine));
        ASSERT_TRUE(puppet) << unit.id;
        EXPECT_GE(puppet->FindSkin(unit.spineSkin), 0) << unit.id << " has no look " << unit.spineSkin;
    }
}

TEST(CardAbilities, StandInTheOrderOfTheTraps) {
    const TBDataManager tables = ChangedTables().Load();
    const auto& cards = CardAbilityDisplayContainer::Game().Containers;
    ASSERT_EQ(cards.size(), static_cast<std::size_t>(TrapType::Count));
    for (std::size_t i = 0; i < cards.size(); ++i) {
        EXPECT_EQ(cards[i].desc, NameOf(static_cast<TrapType>(i)));
        for (const AbilityItem& item : cards[i].abilityItems)
            EXPECT_TRUE(tables.Get<AbilityIcon>(4001 + item.abilityId)) << cards[i].desc;
    }
}
