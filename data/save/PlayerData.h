#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "data/ReportNames.h"
#include "data/save/PlayerDataStruct.h"
#include "data/tables/Feature.h"
#include "engine/base/CallBack.h"
#include "engine/base/Singleton.h"
#include "engine/time/Tasks.h"

struct Equipment;
struct TrapSheet;

/// The player's save: owns the record, keeps its amounts and collections consistent, tells the rest of the
/// game what changed, and writes it. Features read `data` directly and set their own flags in it; amounts and
/// collections change only here, where each change is also told to analytics. Who spends asks first with a
/// `Campare…`.
class PlayerData final : public Singleton<PlayerData> {
public:
    PlayerData();
    ~PlayerData() override;

    PlayerDataStruct data;
    DayPlayTime dayPlayTimeData;
    bool isNeverWritten = false;  // in editors and test scenes
    CallBack<> equipRefreshUI;    // after changes of the equipment

    // ---- Reading and writing

    /// Reads both records, once. A record that can't be read is put aside, and what is broken in it is as the
    /// last start found it.
    void Init();
    /// Has the record written at the end of this frame; during a battle at most once a second.
    void Save();
    /// Writes the record at once and waits until it is safe: after purchases and claims, and at the end of a
    /// battle.
    void SaveNow();
    /// Writes the copy of the save as well, since a file is mostly damaged or deleted while nobody plays.
    void SaveBeforeLeaving();
    /// Writes the record with what else this frame has set, and doesn't wait.
    void Write();
    void SaveDayData();
    /// Takes over another copy of the record, as from the cloud. False, and no change, when it isn't one.
    bool Adopt(const std::string& json);
    std::string ToText() const;
    /// A new player in the old one's place.
    void ResetAccount();

    void ResetCache();
    void FixPatch();
    void CheckPlayerName();
    void GenerateGradeCardDict();
    /// Settles the clock's day: each date begins once, whichever way the clock is turned. Does nothing before
    /// the clock is ready.
    void MatchDayData();
    /// Follows a clock that was turned: back by more than a journey explains, or on to a date that has begun
    /// before. Such a day counts as claimed. Called before anything is renewed that goes by the clock, so in
    /// a battle, too, where no day begins.
    void FollowClock();
    /// Returns whether the clock's day is later than the settled one.
    bool IsDayToSettle() const;
    void MatchOldData();
    void ClearDailyMission();
    void ClearWeeklyMission();
    /// Begins to count the days with a purchase anew.
    void ClearPurchaseDays();
    DailyMissionData& GetDailyMissionData();

    // ---- Amounts. A spend of more than is held takes nothing and answers false; then its caller gives
    // nothing. Stamina and level points stop at 0 instead.

    bool CampareGold(std::int64_t amount) const { return data.gold >= amount; }
    bool CampareGem(std::int64_t amount) const { return data.gem >= amount; }
    bool CampareGear(int amount) const { return data.cardGear >= amount; }
    bool CampareChestKey(ChestKeyType grade, int count) const;
    bool CampareEquipmentChestTicket(int count) const { return data.shopData.equipmentChestTicket >= count; }
    int GetGoldCount() const;
    int GetGemCount() const;
    int GetGearCount() const { return data.cardGear; }

    void AddGoldCount(int amount, DTLogEvent::Source source);
    [[nodiscard]] bool CostGold(int amount, DTLogEvent::Source source,
                                const DTLogEvent::Details& details = {});
    void AddGemCount(int amount, DTLogEvent::Source source);
    [[nodiscard]] bool CostGem(int amount, DTLogEvent::Source source,
                               const DTLogEvent::Details& details = {});
    void AddGear(int amount);
    [[nodiscard]] bool CostGear(int amount);
    void AddTalentSpCount(int amount, DTLogEvent::Source source);
    [[nodiscard]] bool MinusTalentSpCount(int amount, DTLogEvent::Source source,
                                          const DTLogEvent::Details& details = {});

    /// Returns the most stamina that comes back by itself; monthly cards raise it.
    int GetPlayerMaxPower() const;
    /// Adds stamina, also beyond that maximum.
    void AddPower(int amount, DTLogEvent::Source source);
    void MinusPower(int amount, DTLogEvent::Source source, const DTLogEvent::Details& details = {});
    int GetQuickAFKgemCountLimit() const;
    MonthlyCardBonusValue GetTotalMonthlyCardBonusValue() const;

    void AddChallengeCoin(std::int64_t amount, DTLogEvent::Source source);
    [[nodiscard]] bool ConsumeChallengeCoin(std::int64_t amount);

    bool HasChestKey(ChestKeyType grade) const { return data.chestKeyDict.Has(grade); }
    int GetChestKeyCount(ChestKeyType grade) const;
    void AddChestKey(ChestKeyType grade, int count);
    [[nodiscard]] bool ConsumeChestKey(ChestKeyType grade, int count, DTLogEvent::Source source,
                                       const DTLogEvent::Details& details = {});
    int GetEquipmentChestOpenCount() const { return data.shopData.openEquipmentChestCount; }
    void SetEquipmentChestOpenCount(int count) { data.shopData.openEquipmentChestCount = count; }
    void AddEquipmentChestTicket(int count, DTLogEvent::Source source);
    /// Returns false when there are too few tickets, and then takes all that are left.
    [[nodiscard]] bool CostEquipmentChestTicket(int count);
    void AddVideoTicket(int count, DTLogEvent::Source source);
    [[nodiscard]] bool MinusVideoTicket(int count, std::string_view scene);

    void AddMonopolyDice(int count, DTLogEvent::Source source);
    void AddMonopolyControlDice(int count, DTLogEvent::Source source);
    void AddMonopolyScore(int count, DTLogEvent::Source source);
    void AddMonopolyRoleClip(int count, DTLogEvent::Source source);
    [[nodiscard]] bool MinusMonopolyDice(int count, DTLogEvent::Source source);
    [[nodiscard]] bool MinusMonopolyControlDice(int count, DTLogEvent::Source source);
    void AddNoobSevenDaysVitality(int count, DTLogEvent::Source source);

    /// Returns true when the account has risen and is still below the highest level.
    bool AddExp(std::int64_t exp);
    void CostLevelPoint(int count);
    int GetChestLv();
    static int GetChestUpgradeExp(int level);
    void GainChestEXP(int exp);

    // ---- Trap cards

    bool HasTrap(TrapType trap) const;
    int GetCardCount(TrapType trap) const;
    bool CampareCardCount(TrapType trap, int count) const { return GetCardCount(trap) >= count; }
    /// The card's grade, 0 to 4; cards that are not owned have that of their row.
    int GetCardQuality(TrapType trap) const;
    int GetCardQuality(const TrapSheet& trap) const;
    bool HasCardLayer(TrapType trap) const { return GetCardLayer(trap) >= 0; }
    int GetCardLayer(TrapType trap) const;  // -1: none
    static int GetCardMaxLv(int grade, int layer);
    int GetCardMaxLv(TrapType trap) const { return GetCardMaxLv(GetCardQuality(trap), GetCardLayer(trap)); }
    /// Returns 0 for a card that isn't owned, but in an endless run such cards have a level, too.
    int GetTrapLv(TrapType trap) const;
    int GetChallengeCardLv(TrapType trap) const;
    bool IsCardMaxLv(TrapType trap) const { return GetTrapLv(trap) >= GetCardMaxLv(trap); }
    static int CurVersionMaxGrade();
    static int CurVersionMaxLayer();
    bool IsCardMaxGrade(TrapType trap) const { return GetCardQuality(trap) >= CurVersionMaxGrade(); }
    bool IsCardMaxLayer(TrapType trap) const { return GetCardLayer(trap) >= CurVersionMaxLayer(); }
    int GetAnalyticalCount(int grade) const;
    int GetTotalCardCount() const { return TrapTypeCount; }
    int GetCollectCardCount() const { return static_cast<int>(data.cardCollection.size()); }
    /// Draws one of the owned cards of the grade when `exist` is 1 and there are at least two, else any card.
    TrapType GetRandomGradeCard(int exist, int grade) const;

    void AddTrapCard(TrapType trap, int count, DTLogEvent::Source source, bool isShowFightValueTip);
    [[nodiscard]] bool ConsumeCard(TrapType trap, int count, DTLogEvent::Source source,
                                   const DTLogEvent::Details& details = {});
    void TrapCardLvUp(TrapType trap, int levels);
    void TrapCardGradeUp(TrapType trap, int grades);
    void CardLayerUpgrade(TrapType trap);
    void UpdateAnalytical(TrapType trap);

    // ---- Heroes, talents, progress

    RoleType GetCurRoleType() const { return data.curUsedRole; }
    RoleData& GetCurRoleData();
    bool IsUnlockRole(RoleType role) const { return data.roleDatas.Has(role); }
    int GetRoleLv(RoleType role) const;  // 1 when not owned, as for skills
    bool IsUnlockSkill(RoleType role, SkillType skill) const;
    int GetRoleSkillLv(RoleType role, SkillType skill) const;
    void UnlockRole(RoleType role);
    void UnlockSkill(RoleType role, SkillType skill);
    void RoleLvUp(RoleType role, int levels);
    void RoleSkillLvUp(RoleType role, SkillType skill, int levels);

    bool IsUnlockTalent(TalentType talent) const { return GetTalentLv(talent) > 0; }
    int GetTalentLv(TalentType talent) const;

    /// Opens the next chapter when the last level before it is won.
    void MatchChapterUp();
    void AddReadFunc(Feature feature);
    bool IsReadFunc(Feature feature) const;

    // ---- Equipment

    static const Equipment* GetEquipmentByEquipId(int id);
    static int GetEquipmentID(int id) { return id + 17001; }
    void SetEquip(int sheetId, QualityState quality, DTLogEvent::Source source);
    void RemoveEquip(const EquipItem& item, DTLogEvent::Source source);
    /// Returns true, and tells the player, when no further item fits into the backpack.
    bool BackpackDetection();
    int GetBlueprint(int area) const;
    void SetBlueprint(int area, int change, DTLogEvent::Source source);
    bool CampareBlueprint(int area, int count) const;
    int GetCompoundMar(int quality, int area) const;
    void SetCompoundMar(int quality, int area, int change);
    static int GetMaxLevel(const BaseEquipItem& item);
    static float GetEquipAtkByLevel(const Equipment& row, QualityState quality, int level);
    /// Returns the highest bonus entry that is open on the item, 0 to 2, or -1 when none is.
    static int UnlockEntry(const BaseEquipItem& item);
    static bool IsUnlockEquipEntry(const BaseEquipItem& item, int entry) {
        return UnlockEntry(item) >= entry;
    }
    void Upgrade(BaseEquipItem& item);
    void UpgradeAll(BaseEquipItem& item);
    /// Takes the item back to level 1, and returns what its levels have cost.
    void Demotion(BaseEquipItem& item);
    /// Raises the item to its next star, or to the next quality.
    void UpgradeQuality(BaseEquipItem& item);
    void PromoteQuality(BaseEquipItem& item);
    static void CopyItem(const BaseEquipItem& from, BaseEquipItem& to);
    /// Finds out which items could be merged now.
    void RefreshCompounded();

    // ---- Profile, packs and shop

    PlayerProfile& GetProfile();
    bool HasAvatar(int id) const;
    bool HasAvatarFrame(int id) const;
    void ChangeAvatar(int id) { data.profile.avatarId = id; }
    void ChangeAvatarFrame(int id) { data.profile.avatarFrameId = id; }
    void ChangeProfile(int avatarId, int frameId);
    void AddProfileAvatar(int id);
    void AddProfileFrame(int id);
    /// Avatars, frames and heroes that come with heroes and won levels.
    void DetectBindingProfile();
    void DetectBindingRoleUnlock();

    void AddTLPack(int sheetId);
    bool HasTLPack(int sheetId) const { return data.timeLimitPack.Has(sheetId); }
    std::int64_t GetTLPackTime(int sheetId) const;
    void RemoveTLPack(int sheetId);
    bool HasCardAssistPack(TrapType trap) const { return data.cardAssistPacks.Has(trap); }
    std::int64_t GetCAPackTime(TrapType trap) const;
    const CardAssistPack* GetCAPack(TrapType trap) const { return data.cardAssistPacks.Find(trap); }
    const OrderedMap<TrapType, CardAssistPack>& GetCardAssistDict() const { return data.cardAssistPacks; }
    /// The pack now offered for the card; -1 when none is.
    int GenerateCAPack(TrapType trap);
    void RemoveCaPack();
    void RemoveCaPack(TrapType trap);
    void UnlockPeriodicPack();

    /// Whether the first purchase of the item still brings more.
    bool JudgeFirstReward(int shopItemId);
    void FirstRewardMark(int shopItemId) { data.shopData.firstMultiReward[shopItemId] = false; }
    void AddShopItemGainCout(int shopItemId) { ++data.shopData.itemsBuyCount[shopItemId]; }
    void UpdateShopAll();
    void UpdateGoldCardFree();
    void UpdateGemCardFree();
    void UpdateDailyRefreshCount();
    void UpdateDailyItems();
    int GetFlashSaleItemCount(int id) const;
    void FlashSaleShopIncrease(int id, int count) { data.flashSaleData.buyPairs[id] += count; }
    void UpdateFlashSale();

    /// Returns the idle rewards, without any cards: those never come while the player is away.
    AFKData& GetAFKData();

private:
    static Task<> WriteAtEndOfFrame();
    bool IsTooEarlyToWrite() const;
    /// False, with a line in the log, when that much is not held.
    static bool MaySpend(std::int64_t held, std::int64_t amount, std::string_view what);
    void MatchTables();
    void SetUnknownEquipAside();
    void MatchTalents();
    void ChangePower(int change);
    void RiseOneLevel();
    void MeetUnitsOf(TrapType trap);
    void ReportMilestone(const BaseEquipItem& item);
    void EndUpgrade();
    void BeginDay(int today);
    void FollowTimes();
    void ForgiveWrongClock(int today);
    void SettleAsClaimed(int today);
    bool IsNewWeek(int today);
    void BeginWeek();
    void ConvertSpareCards();

    bool isInit = false;
    bool isDirty = false;
    bool isWriteDue = false;
    double lastWrite = 0.0;                                   // real seconds
    std::array<std::vector<TrapType>, 5> analyticalCardDict;  // owned cards by grade
};
