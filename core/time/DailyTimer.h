#pragma once

#include <any>
#include <chrono>
#include <cstdint>
#include <string>
#include <vector>

#include "core/CallBack.h"
#include "data/GameTypes.h"
#include "engine/time/Tasks.h"
#include "ui/pages/UIName.h"

struct PackSheet;

enum class PushType { Pack, OtherPage };

/// An offer or a page that wants to open by itself.
struct PushItem {
    PushType pushType = PushType::OtherPage;
    const PackSheet* packSheet = nullptr;
    TrapType cardType = TrapType::Count;  // of a card-assist pack; Count: an ordinary one
    UIName otherUName = UIName::None;
    std::any extraInfo;  // for the page when it opens
    int order = 0;       // the highest comes first
};

/// Does what time brings, twice a second: daily and weekly renewals, the end of packs, the time played today.
/// Also keeps the queue of offers that open by themselves in the menu. Lives as long as the process.
class DailyTimer final : public Component {
public:
    enum class DailyType { DailyMission, FlashSale };

    /// None before the start of the game has made it.
    static DailyTimer* FindInstance();

    /// Everything that is due now.
    void DecideAll();
    /// After the save was replaced.
    void ForceReset();
    /// Told after each renewal, as long as it isn't removed.
    void AddDailyUpdateCallback(DailyType type, const CallBack<>& action);
    void RemoveDailyUpdateCallback(DailyType type, const CallBack<>& action);

    // What is left of it
    std::chrono::milliseconds GetDailyUpdateTime(DailyType type) const;
    /// 0 the day's gifts, 1 the week's, 2 those of thirty days.
    std::chrono::milliseconds GetPeriodcGiftTime(int period) const;
    std::chrono::milliseconds GetTLPackResidueTime(int sheetId) const;
    std::chrono::milliseconds GetCAPackResidueTime(TrapType trap) const;

    static int GetAssistPackIdByCardGrade(int grade);  // -1: none
    static bool IsCardAssist(int packId);

    // ---- Offers that open by themselves

    /// Offers one of the packs of a push row.
    void GenPushPack(int pushId);
    bool CanGeneratePack(int packId) const;
    bool PackCountLimit() const;
    void GenCardAssistPack(TrapType trap);
    bool HasTLPushItem(int packId) const;
    bool HasCardAssistPushItem(TrapType trap) const;
    /// A page that is queued already stays where it is.
    void AddOtherPushPage(UIName name, int order, std::any extraInfo = {});
    void AddPushItem(PushItem item);  // in its place
    /// A card's level or grade has risen; the best of them gets an offer at the next display.
    void AddPrePushCard(TrapType trap, bool isBreak);
    /// Shows the first, and the next whenever one closes. Nothing during the tutorial.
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

    void AddPack(const PackSheet& pack, TrapType trap);
    int ChoosePack(const struct PushPack& row) const;
    void CalculatePrePushCard();
    TrapType TakePrePushCard() const;
    Routine GoNextPushItem();
    void Open(const PushItem& item);

    float intervalTick = 0.0f;
    float tempSaveClock = 0.0f;
    CallBack<> dailyUpdates[2];
    std::vector<PushItem> pushItemList;  // by order, the next one last
    std::vector<TrapType> prePushBreakCardList;
    std::vector<TrapType> prePushCardListd;
};
