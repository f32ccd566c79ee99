#pragma once

#include <chrono>
#include <map>
#include <optional>
#include <string>

#include "core/time/KvTimer.h"
#include "engine/base/Singleton.h"

struct BattlePass;
struct BattlePassSeason;
struct BattlePassSeasonData;
struct BattlePassSeasonTime;
struct PlayerDataStruct;
struct ShopSheet;

/// The two products that open the paid track. The high one also adds levels.
enum class PassType { None, Normal, High };

struct RemainSeasonTimeData {
    bool isCurrentSeason = false;
    std::chrono::milliseconds remain{0};
};

/// What a total of pass experience amounts to.
struct BattlePassExpData {
    int realLevel = 0;
    int exp = 0;           // experience within the current level
    int extraLevel = 0;    // levels beyond the table
    int extraGetGold = 0;  // gold that waits in the gold pool
};

/// The seasons of the battle pass, its levels and its experience. The remote settings say when a season runs,
/// and the tables say what it holds. The save has a record for each season.
class BattlePassSystem final : public Singleton<BattlePassSystem> {
public:
    void Init();

    /// Finds the season that runs now. A season that has ended stays `CurrentSeason` until another one is
    /// found.
    RemainSeasonTimeData GetCurrentSeason();
    /// Returns -1 until a season was found.
    int CurrentSeason() const;
    /// Returns the number that today's season has in that game, perhaps of another device: without a server,
    /// each game's seasons are counted from its own first day.
    int RunningSeasonOf(const PlayerDataStruct& game) const;
    const BattlePassSeason* GetSeasonSheet() const;
    /// Whether the feature is unlocked and a season runs.
    bool IsUnLockPass();

    /// The record of the current season; null while the feature is locked. Don't keep the pointer.
    BattlePassSeasonData* PassData() { return GetBattlePassDataBySeason(CurrentSeason()); }
    BattlePassSeasonData* GetBattlePassDataBySeason(int season);
    /// 0 without a record. The level may be higher than `MaxLevel`.
    int Level();
    /// Whether the paid track of this season is open.
    bool IsGoldPass();
    bool IsClaimReward();

    static int MaxLevel();
    /// All levels beyond the table have its last row.
    static const BattlePass* GetBattlePassDataByLevel(int level);
    static int GetExpOfLevel(int level);
    static BattlePassExpData CalcRealLevel(int totalExp, int season);
    /// Does nothing while the pass is closed.
    void AddBattlePassExp(int exp);
    void UpgradePassLevel(int upLevel);

    /// The shop's row that sells this product in the current season.
    const ShopSheet* FindShop(PassType type) const;
    /// Whether the pass is open but its paid track is not.
    bool IsOnSale() { return IsUnLockPass() && !IsGoldPass(); }
    /// Whether buying the pass ends the ads between levels. Only players of group B see such ads.
    static bool EndsInterstitials();
    /// Opens the paid track if it is on sale.
    void UnLockPayPass(PassType passType);

private:
    std::optional<std::chrono::milliseconds> FindRemainOf(const BattlePassSeasonTime& season);
    std::optional<LocalTime> ReadOnce(const std::string& text);
    void LogSeasonEvent(const std::string& text) const;

    int currentSeason = -1;
    int seasonRow = -1;
    std::map<std::string, std::optional<LocalTime>> readTimes;
};
