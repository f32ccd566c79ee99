#pragma once

#include <string>
#include <vector>

#include "data/GameTypes.h"
#include "data/formulas/RandomUtility.h"
#include "data/rewards/ShowRewardType.h"
#include "data/tables/GameLimitDefine.h"
#include "data/tables/TBDataManager.h"
#include "engine/assets/Assets.h"
#include "engine/base/Singleton.h"

class Image;
struct Chapter;
struct Compose;
struct Consumables;
struct EquipmentConsume;
struct GameRole;
struct GameRoleSkills;
struct Levels;
struct TrapCharacter;
struct TrapSheet;
struct TrapUpgradeSheet;
struct UnitSheet;
namespace TabulonGenerated {
struct Talent;
}

/// The two table rows of a trap: its card, and what its levels add.
struct TrapDatastruct {
    const TrapSheet* trapSheet = nullptr;
    const TrapUpgradeSheet* upgradeSheet = nullptr;
};

/// Gives access to all tables. To use a row, include the header of its sheet (`data/tables/TrapSheets.h`).
/// Rows stay where they are until the program ends. Functions that return a pointer give null when the tables
/// have no such row.
class DataManager final : public Singleton<DataManager> {
public:
    DataManager();
    ~DataManager() override;

    /// Reads all tables at the first call; later calls do nothing.
    void Init();
    bool IsInit() const { return isInit; }
    /// Takes tables that are already loaded, instead of `Init`. For tests and tools.
    void Use(TBDataManager loaded);
    /// Gives the names of the sheets that are broken or empty, although the game needs them.
    std::vector<std::string> MissingSheets() const;

    template <class Row>
    const Row* GetData(int key) const {
        return tables.Get<Row>(key);
    }
    /// Gives all rows in the order of the file; an empty list when there is no such sheet.
    template <class Row>
    const std::vector<Row>& GetRowDataList() const {
        return tables.GetList<Row>();
    }

    // In many sheets the types are numbered from 0, in the order of the rows' ids.
    template <class Row>
    const Row* GetDataByType(int type) const {
        return GetData<Row>(GetIdByType<Row>(type));
    }
    template <class Row>
    int GetIdByType(int type) const {
        return type + FirstId<Row>();
    }
    template <class Row>
    int GetTypeByID(int id) const {
        return id - FirstId<Row>();
    }

    const TrapSheet* GetTrapSheetByType(TrapType type) const;
    int GetTrapIdByType(TrapType type) const;
    TrapType GetTrapTypeById(int id) const;
    TrapType GetTrapTypeBySheet(const TrapSheet& sheet) const;
    /// Both pointers are null when the trap has no row of its own.
    TrapDatastruct GetTrapDatastruct(TrapType type) const;
    /// Gives the traits of a tier, 1 to 4, in the order of their numbers.
    std::vector<const TrapCharacter*> GetTrapTierSheet(TrapType type, int tier) const;

    const UnitSheet* GetUnitSheetByType(UnitType type) const;
    UnitType GetUnitTypeById(int id) const;

    /// `levelNum` counts from 1.
    const Levels* GetLevelSheetByLevelNum(int levelNum) const;

    const GameRole* GetRoleSheetByType(RoleType type) const;
    const GameRole* GetRoleSheetBySheetId(int id) const;
    RoleType GetRoleTypeBySheetId(int id) const;
    int GetRoleSheetIdBytype(RoleType type) const;
    const GameRoleSkills* GetRoleSkillSheetByType(SkillType type) const;

    const TabulonGenerated::Talent* GetTalentSheetByType(TalentType type) const;
    ChestKeyType GetChestKeyTypeById(int id) const;
    const Consumables* GetChestKeySheetByType(ChestKeyType type) const;
    const EquipmentConsume* GetEquipSheetByLevel(int level) const;
    /// `quality` belongs to the item to merge: star + quality x 10 + 1.
    const Compose* GetComposeSheetByQuality(int quality) const;

    int GetDefaultHeadIconId() const;
    int GetDefaultHeadFrameId() const;
    /// Gives the hero's portrait, or the default one when the hero has none.
    int GetHeadIconIdByRoleType(RoleType type) const;
    int GetHeadIconIdByRoleId(int id) const;
    // Return false and leave the picture as it is when there is no such row.
    bool SetHeadIcon(int id, Image& image) const;
    bool SetHeadFrame(int id, Image& image) const;

    /// Shows the portrait from the hero's card.
    void SetRoleIcon_Card(RoleType role, Image& image) const;
    /// Gives the name and the description of a kind of reward, in the current language.
    void GetRewardNodeTitleAndDesc(ShowRewardType type, std::string& title, std::string& desc) const;

    /// Draws a row by weight. `makeWeights` returns one weight per row; it is only called when no weights are
    /// kept under the tag.
    template <class Row, class MakeWeights>
    const Row& GetRandomRowData(int tag, MakeWeights&& makeWeights) const {
        const int place = RandomUtility::IsCache(tag) ? RandomUtility::CalculateWeight(tag)
                                                      : RandomUtility::CalcWeightNew(tag, makeWeights());
        return GetRowDataList<Row>().at(static_cast<std::size_t>(place));
    }

    // Give the texts that describe a battlefield, by the names that the level's row has for them. They throw
    // when there is no such file.
    std::string GetMapData(const std::string& name) const { return LoadText("MapData/" + name + ".txt"); }
    std::string GetWaveData(const std::string& name) const { return LoadText("WaveData/" + name + ".txt"); }
    std::string GetMapCellData(const std::string& name) const { return LoadText("MapCell/" + name + ".txt"); }

    /// The highest levels that are allowed at present.
    const GameLimitDefine& GameLimit() const { return limit; }
    void SetGameLimit(const GameLimitDefine& newLimit) { limit = newLimit; }

private:
    template <class Row>
    int FirstId() const {
        const std::vector<Row>& rows = GetRowDataList<Row>();
        return rows.empty() ? 0 : rows.front().id;
    }

    TBDataManager tables;
    GameLimitDefine limit;
    bool isInit = false;
};
