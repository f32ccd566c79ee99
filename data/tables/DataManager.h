#pragma once

#include <string>
#include <vector>

#include "core/Singleton.h"
#include "data/GameTypes.h"
#include "data/formulas/RandomUtility.h"
#include "data/rewards/ShowRewardType.h"
#include "data/tables/GameLimitDefine.h"
#include "data/tables/TBDataManager.h"
#include "engine/assets/Assets.h"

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

/// A trap's card and its growth.
struct TrapDatastruct {
    const TrapSheet* trapSheet = nullptr;
    const TrapUpgradeSheet* upgradeSheet = nullptr;
};

/// Everybody's way to the tables. To use a row, include the header of its sheet (`data/tables/TrapSheets.h`).
/// Rows stay where they are until the program ends; a null row means that the tables have none.
class DataManager final : public Singleton<DataManager> {
public:
    DataManager();
    ~DataManager() override;

    /// Reads all tables; does nothing from the second time on.
    void Init();
    bool IsInit() const { return isInit; }
    /// Instead of `Init`: tables that are loaded already, for tests and tools.
    void Use(TBDataManager loaded);
    /// Those that the game can't do without, and that are broken or empty.
    std::vector<std::string> MissingSheets() const;

    template <class Row>
    const Row* GetData(int key) const {
        return tables.Get<Row>(key);
    }
    /// All rows in the order of the file; empty without such a sheet.
    template <class Row>
    const std::vector<Row>& GetRowDataList() const {
        return tables.GetList<Row>();
    }

    // Many sheets begin with type 0 and count on from there.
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
    /// Both null without the trap's own row.
    TrapDatastruct GetTrapDatastruct(TrapType type) const;
    /// The traits of a tier, 1 to 4, in the order of their numbers.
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
    /// `quality` is star + quality x 10 + 1 of the item to merge.
    const Compose* GetComposeSheetByQuality(int quality) const;

    int GetDefaultHeadIconId() const;
    int GetDefaultHeadFrameId() const;
    /// The hero's portrait, the default one when he has none.
    int GetHeadIconIdByRoleType(RoleType type) const;
    int GetHeadIconIdByRoleId(int id) const;
    // Without such a row the picture stays, and the answer is false.
    bool SetHeadIcon(int id, Image& image) const;
    bool SetHeadFrame(int id, Image& image) const;

    /// The hero as his card shows him.
    void SetRoleIcon_Card(RoleType role, Image& image) const;
    /// What a kind of reward is, in the current language.
    void GetRewardNodeTitleAndDesc(ShowRewardType type, std::string& title, std::string& desc) const;

    /// A row drawn by weight. `makeWeights`, one weight a row, is asked only when nothing is kept under the
    /// tag.
    template <class Row, class MakeWeights>
    const Row& GetRandomRowData(int tag, MakeWeights&& makeWeights) const {
        const int place = RandomUtility::IsCache(tag) ? RandomUtility::CalculateWeight(tag)
                                                      : RandomUtility::CalcWeightNew(tag, makeWeights());
        return GetRowDataList<Row>().at(static_cast<std::size_t>(place));
    }

    // The texts of a battlefield, by the names that levels have for them. They throw for a name without a
    // file.
    std::string GetMapData(const std::string& name) const { return LoadText("MapData/" + name + ".txt"); }
    std::string GetWaveData(const std::string& name) const { return LoadText("WaveData/" + name + ".txt"); }
    std::string GetMapCellData(const std::string& name) const { return LoadText("MapCell/" + name + ".txt"); }

    /// The level caps in force.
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
