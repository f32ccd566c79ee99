#pragma once

#include <chrono>
#include <map>
#include <optional>
#include <string>

#include "core/Singleton.h"
#include "core/time/KvTimer.h"

struct BattlePass;
struct BattlePassSeason;
struct BattlePassSeasonData;
struct BattlePassSeasonTime;
struct ShopSheet;

/// The two products that open the paid track; the high one adds levels.
enum class PassType { None, Normal, High };

struct RemainSeasonTimeData {
    bool isCurrentSeason = false;
    std::chrono::milliseconds remain{0};
};

/// What an amount of pass experience comes to.
struct BattlePassExpData {
    int realLevel = 0;
    int exp = 0;           // into that level
    int extraLevel = 0;    // beyond the table
    int extraGetGold = 0;  // waits in the gold pool
};

/// The seasons of the battle pass, its levels and its experience. The remote settings say when a season runs,
/// the tables what it holds; the save has a record for each.
class BattlePassSystem final : public Singleton<BattlePassSystem> {
public:
    void Init();

    /// Looks which season runs now. One that has ended stays `CurrentSeason` until another is found.
    RemainSeasonTimeData GetCurrentSeason();
    /// -1: none so far.
    int CurrentSeason() const;
    const BattlePassSeason* GetSeasonSheet() const;
    /// The feature is unlocked and a season runs.
    bool IsUnLockPass();

    /// The record of the current season; none while the feature is locked. Not to be kept.
    BattlePassSeasonData* PassData() { return GetBattlePassDataBySeason(CurrentSeason()); }
    BattlePassSeasonData* GetBattlePassDataBySeason(int season);
    /// 0 without a record; may lie beyond `MaxLevel`.
    int Level();
    /// The paid track of this season is open.
    bool IsGoldPass();
    bool IsClaimReward();

    static int MaxLevel();
    /// The last row for all levels beyond it.
    static const BattlePass* GetBattlePassDataByLevel(int level);
    static int GetExpOfLevel(int level);
    static BattlePassExpData CalcRealLevel(int totalExp, int season);
    /// Lost while the pass is closed.
    void AddBattlePassExp(int exp);
    void UpgradePassLevel(int upLevel);

    /// The shop's row of that product in the current season.
    const ShopSheet* FindShop(PassType type) const;
    /// The pass is open and its paid track is not.
    bool IsOnSale() { return IsUnLockPass() && !IsGoldPass(); }
    /// The player is of group B, which sees ads between levels until it pays.
    static bool EndsInterstitials();
    /// For an open pass.
    void UnLockPayPass(PassType passType);

private:
    std::optional<std::chrono::milliseconds> FindRemainOf(const BattlePassSeasonTime& season);
    std::optional<LocalTime> ReadOnce(const std::string& text);
    void LogSeasonEvent(const std::string& text) const;

    int currentSeason = -1;
    int seasonRow = -1;
    std::map<std::string, std::optional<LocalTime>> readTimes;
};
