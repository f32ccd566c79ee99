#include "data/tables/DataManager.h"

#include <algorithm>
#include <array>

#include "core/Tools.h"
#include "data/tables/CardSheets.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/FirstRow.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/ProfileSheets.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TalentSheets.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/TypeName.h"
#include "engine/ui/Image.h"

namespace {

constexpr int FirstChestKey = 51;
/// The game runs without these sheets, because no rule reads them yet.
constexpr auto SpareSheets = std::to_array<std::string_view>(
    {"SupriseLotteryEventMission", "SupriseLotteryEventUnlockReward", "SupriseLotteryExchangeRewards",
     "SupriseLotteryShop", "TileSheet", "TrapBreakthroughSheet", "WavaSheet", "WeChatBuy"});

template <class Row>
bool ShowRowPicture(const Row* row, const std::string& folder, Image& image) {
    if (row) image.SetSprite(folder + row->path);
    return row != nullptr;
}

/// Adds the sheet to the missing ones when it lacks one of the rows.
template <class Row>
void NeedRows(const DataManager& tables, int first, int count, std::vector<std::string>& missing) {
    const std::string name = TypeName(typeid(Row));
    for (int row = first; row < first + count && std::ranges::count(missing, name) == 0; ++row) {
        if (!tables.GetData<Row>(row)) missing.push_back(name);
    }
}

}  // namespace

// Defined here, so that files that only use the singleton don't compile the destructors of the tables.
DataManager::DataManager() = default;
DataManager::~DataManager() = default;

void DataManager::Init() {
    if (isInit) return;
    tables.Load();
    isInit = true;
}

void DataManager::Use(TBDataManager loaded) {
    tables = std::move(loaded);
    isInit = true;
}

std::vector<std::string> DataManager::MissingSheets() const {
    std::vector<std::string> missing;
    for (const SheetType& type : SheetTypes()) {
        const SheetBase* sheet = tables.FindSheet(type.name);
        if ((!sheet || sheet->Size() == 0) && std::ranges::count(SpareSheets, type.name) == 0)
            missing.emplace_back(type.name);
    }
    // A kind's row is found by its distance from the first one, and the player may own any trap or hero: a
    // sheet that was cut is as good as none.
    NeedRows<TrapSheet>(*this, FirstRow::Trap, TrapTypeCount, missing);
    NeedRows<GameRole>(*this, FirstRow::Role, RoleTypeCount, missing);
    for (const GameRole& hero : GetRowDataList<GameRole>()) {
        for (const int skill : hero.SkillList)
            NeedRows<GameRoleSkills>(*this, skill, 1, missing);
    }
    NeedRows<UnitSheet>(*this, FirstRow::Unit, 1, missing);
    NeedRows<StateSheet>(*this, FirstRow::State, 1, missing);
    NeedRows<TabulonGenerated::Talent>(*this, FirstRow::Talent, 1, missing);
    NeedRows<Chapter>(*this, FirstRow::Chapter, 1, missing);
    return missing;
}

const TrapSheet* DataManager::GetTrapSheetByType(TrapType type) const {
    return GetDataByType<TrapSheet>(static_cast<int>(type));
}

int DataManager::GetTrapIdByType(TrapType type) const {
    return GetIdByType<TrapSheet>(static_cast<int>(type));
}

TrapType DataManager::GetTrapTypeById(int id) const {
    return static_cast<TrapType>(GetTypeByID<TrapSheet>(id));
}

TrapType DataManager::GetTrapTypeBySheet(const TrapSheet& sheet) const {
    return GetTrapTypeById(sheet.id);
}

TrapDatastruct DataManager::GetTrapDatastruct(TrapType type) const {
    const TrapSheet* trap = GetTrapSheetByType(type);
    if (!trap) return {};
    return {trap, GetData<TrapUpgradeSheet>(FirstRow::Trap + static_cast<int>(type))};
}

std::vector<const TrapCharacter*> DataManager::GetTrapTierSheet(TrapType type, int tier) const {
    std::vector<const TrapCharacter*> traits;
    for (const TrapCharacter& trait : GetRowDataList<TrapCharacter>()) {
        if (trait.trapId == GetTrapIdByType(type) && trait.characterRank == tier) traits.push_back(&trait);
    }
    std::ranges::stable_sort(traits, {}, &TrapCharacter::characterNumber);
    return traits;
}

const UnitSheet* DataManager::GetUnitSheetByType(UnitType type) const {
    return GetDataByType<UnitSheet>(static_cast<int>(type));
}

UnitType DataManager::GetUnitTypeById(int id) const {
    return static_cast<UnitType>(GetTypeByID<UnitSheet>(id));
}

const GameRole* DataManager::GetRoleSheetByType(RoleType type) const {
    return GetData<GameRole>(GetRoleSheetIdBytype(type));
}

const GameRole* DataManager::GetRoleSheetBySheetId(int id) const {
    return GetData<GameRole>(id);
}

RoleType DataManager::GetRoleTypeBySheetId(int id) const {
    return static_cast<RoleType>(id - FirstRow::Role);
}

int DataManager::GetRoleSheetIdBytype(RoleType type) const {
    return FirstRow::Role + static_cast<int>(type);
}

const GameRoleSkills* DataManager::GetRoleSkillSheetByType(SkillType type) const {
    return GetData<GameRoleSkills>(static_cast<int>(type));
}

const TabulonGenerated::Talent* DataManager::GetTalentSheetByType(TalentType type) const {
    return GetData<TabulonGenerated::Talent>(FirstRow::Talent + static_cast<int>(type));
}

ChestKeyType DataManager::GetChestKeyTypeById(int id) const {
    return static_cast<ChestKeyType>(id - FirstChestKey);
}

const Consumables* DataManager::GetChestKeySheetByType(ChestKeyType type) const {
    return GetData<Consumables>(static_cast<int>(type) + FirstChestKey);
}

const Levels* DataManager::GetLevelSheetByLevelNum(int levelNum) const {
    return GetDataByType<Levels>(levelNum - 1);
}

const EquipmentConsume* DataManager::GetEquipSheetByLevel(int level) const {
    return GetData<EquipmentConsume>(level);
}

const Compose* DataManager::GetComposeSheetByQuality(int quality) const {
    const auto& rows = GetRowDataList<Compose>();
    const auto found = std::ranges::find(rows, quality, &Compose::curQuality);
    return found == rows.end() ? nullptr : &*found;
}

int DataManager::GetDefaultHeadIconId() const {
    return FirstId<HeadIcon>();
}

int DataManager::GetDefaultHeadFrameId() const {
    return FirstId<HeadFrame>();
}

int DataManager::GetHeadIconIdByRoleType(RoleType type) const {
    return GetHeadIconIdByRoleId(GetRoleSheetIdBytype(type));
}

int DataManager::GetHeadIconIdByRoleId(int id) const {
    const auto& rows = GetRowDataList<HeadIcon>();
    const auto found = std::ranges::find(rows, id, &HeadIcon::bindingRole);
    return found == rows.end() ? GetDefaultHeadIconId() : found->id;
}

bool DataManager::SetHeadIcon(int id, Image& image) const {
    return ShowRowPicture(GetData<HeadIcon>(id), "treasure/avatar/", image);
}

bool DataManager::SetHeadFrame(int id, Image& image) const {
    return ShowRowPicture(GetData<HeadFrame>(id), "treasure/frame/", image);
}

void DataManager::SetRoleIcon_Card(RoleType role, Image& image) const {
    if (const GameRole* row = GetRoleSheetByType(role)) image.SetSprite("figures/" + row->path);
}

void DataManager::GetRewardNodeTitleAndDesc(ShowRewardType type, std::string& title,
                                            std::string& desc) const {
    title = desc = "Data Missing";
    const auto& rows = GetRowDataList<TabulonGenerated::RewardNodeDesc>();
    const auto row =
        std::ranges::find(rows, static_cast<int>(type), &TabulonGenerated::RewardNodeDesc::rewardType);
    if (row == rows.end()) return;
    title = Tools::GetLanguageText(*row, "title");
    desc = Tools::GetLanguageText(*row, "desc");
}
