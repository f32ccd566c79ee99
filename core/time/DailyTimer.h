#pragma once

#include <any>
#include <chrono>
#include <cstdint>
#include <string>
#include <vector>

#include "data/GameTypes.h"
#include "data/UIName.h"
#include "engine/base/CallBack.h"
#include "engine/time/Tasks.h"

struct PackSheet;

enum class PushType { Pack, OtherPage };

/// An offer or a page that is to open by itself.
struct PushItem {
    PushType pushType = PushType::OtherPage;
    const PackSheet* packSheet = nullptr;
    TrapType cardType = TrapType::Count;  // the trap of a card-assist pack; Count for other packs
    UIName otherUName = UIName::None;
    std::any extraInfo;  // handed to the page when it opens
    int order = 0;       // the highest is shown first
};

/// Does what is due as time passes, twice a second: daily and weekly renewals, the end of packs, the time
/// played today. It also keeps the queue of offers that open by themselves in the menu. It lives as long as
/// the process.
class DailyTimer final : public Component {
public:
    enum class DailyType { DailyMission, FlashSale };

    /// Returns null until the start of the game has made it.
    static DailyTimer* FindInstance();

    /// Does everything that is due now.
    void DecideAll();
    /// Starts again after the save was replaced.
    void ForceReset();
    /// Adds a callback for each renewal. It stays until it is removed.
    void AddDailyUpdateCallback(DailyType type, const CallBack<>& action);
    void RemoveDailyUpdateCallback(DailyType type, const CallBack<>& action);

    // Return how much time is left
    std::chrono::milliseconds GetDailyUpdateTime(DailyType type) const;
    /// `period` is 0 for the day's gifts, 1 for the week's, 2 for those of thirty days.
    std::chrono::milliseconds GetPeriodcGiftTime(int period) const;
    std::chrono::milliseconds GetTLPackResidueTime(int sheetId) const;
    std::chrono::milliseconds GetCAPackResidueTime(TrapType trap) const;

    static int GetAssistPackIdByCardGrade(int grade);  // -1: there is none
    static bool IsCardAssist(int packId);

    // ---- Offers that open by themselves

    /// Offers one of the packs in a row of `PushPack`.
    void GenPushPack(int pushId);
    bool CanGeneratePack(int packId) const;
    bool PackCountLimit() const;
    void GenCardAssistPack(TrapType trap);
    bool HasTLPushItem(int packId) const;
    bool HasCardAssistPushItem(TrapType trap) const;
    /// Adds a page to the queue. One that is queued already keeps its place.
    void AddOtherPushPage(UIName name, int order, std::any extraInfo = {});
    void AddPushItem(PushItem item);  // sorts it in by its order
    /// Adds a pack that the player can buy. `trap`: that of a card-assist pack.
    void AddPack(const PackSheet& pack, TrapType trap);
    /// Notes a card whose level or grade has risen. The best of these gets an offer when offers are next
    /// shown.
    void AddPrePushCard(TrapType trap, bool isBreak);
    /// Opens the first offer, and the next one whenever one is closed. Does nothing during the tutorial.
    void DisplayPushPack();
    void BuyPackSucceed(int packId);
    const std::vector<PushItem>& PushItems() const { return pushItemList; }
    void ClearPushItems() { pushItemList.clear(); }

    void OnCreate() override;
    void OnFrame() override;

private:
    void RenewCycles();
    void ExpirePacks();
    void RestartPeriods();
    std::int64_t StartOf(DailyType type) const;
    void DropInvalidPacks();

    int ChoosePack(const struct PushPack& row) const;
    void CalculatePrePushCard();
    TrapType TakePrePushCard() const;
    Routine GoNextPushItem();
    void Open(const PushItem& item);

    float intervalTick = 0.0f;
    float tempSaveClock = 0.0f;
    CallBack<> dailyUpdates[2];
    std::vector<PushItem> pushItemList;  // sorted by `order`; the next one to show is the last
    std::vector<TrapType> prePushBreakCardList;
    std::vector<TrapType> prePushCardListd;
};
