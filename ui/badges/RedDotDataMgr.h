#pragma once

#include <array>
#include <string_view>

#include "data/save/BadgeRecords.h"
#include "engine/base/Describe.h"
#include "engine/base/Singleton.h"

class RedDotItem;

/// What this run of the game knows about badges, and what players have already looked at. Which badges are
/// lit is decided elsewhere, in each feature's `RedDot_…` file.
class RedDotDataMgr final : public Singleton<RedDotDataMgr> {
public:
    static RedDot_Data& redDot_Data();

    // These return an entry of the save, by the row of the trap or talent. It is made when it is first asked
    // for, and counts as read when the player has had the thing from the start, or has used it already.
    static RedDotRead& GetTrapRedDotDataById(int id);
    static RedDotRead& GetTrapSelectRedDotDataById(int id);  // on the page where players choose their traps
    static RedDotRead& GetTalentRedDotDataById(int id);
    // These mark an entry as read or unread, and update the item's badge unless `item` is null.
    static void SetTrapRedDotDataById(RedDotItem* item, int id, bool isRead);  // also saves
    static void SetTrapSelectRedDotDataById(RedDotItem* item, int id, bool isRead);
    static void SetTalentRedDotDataById(RedDotItem* item, int id, bool isRead);
    /// Marks the entries of all traps that the player owns as read.
    static void SetTrapSelectRedDotRead();
    static RedDotRead& EntryOf(OrderedMap<int, RedDotRead>& entries, int id, bool isReadByDefault);

    /// Sets a flag by its name, as buttons in templates do. Returns false when there is no such flag.
    static bool SetFlag(std::string_view name, bool value);

    // Most of these flags are read by nobody. They stay, as a button may name any of them
    // (`RedDotOnButtonClick`). True means that there is nothing to show, but for the few marked "the badge
    // itself", that the badge shows.
    static inline bool Store_Root_isRead = false;
    static inline bool Store_TabShop_Root_isRead = false;
    static inline bool Store_Free_Gold_isRead = false;
    static inline bool Store_Free_Gem_isRead = false;
    static inline bool Store_Free_Chest_isRead = false;
    static inline bool Store_DailyOffers_FreeGift_isRead = false;
    static inline bool Store_DailyOffers_FreeRefrash_isRead = false;
    static inline bool Store_WoodChestKey_isRead = false;
    static inline bool Store_GoldenChestKey_isRead = false;
    static inline bool Store_GrandMasterChestKey_isRead = false;
    static inline bool Store_Tap_GiftBag_Root_isRead = false;
    static inline bool Card_Trap_isRead = false;
    static inline bool Card_Role_isRead = false;
    static inline bool Talent_Root_isRead = false;
    static inline bool Game_TrapSelect_Root_isRead = false;
    static inline bool Equip_Upgrade_isRead = false;  // the badge itself, as is the next one
    static inline bool Equip_Compound_isRead = false;
    static inline bool MissionTask_Root_isRead = false;
    static inline bool ChapterStar_Root_isRead = false;
    static inline bool Menu_Star_Root_isRead = false;
    static inline bool Menu_DailyMission_Root_isRead = false;
    static inline bool DailyMission_Daily_Root_isRead = false;
    static inline bool DailyMission_Weekly_Root_isRead = false;
    static inline bool DailyMission_SignIn_Root_isRead = false;
    static inline bool Menu_SignIn_Root_isRead = false;
    static inline bool Menu_AFK_HomeList = false;
    static inline bool Menu_AFK_Root_isRead = false;
    static inline bool Menu_QAFK_Root_isRead = false;
    static inline bool Menu_QAFK_Free_Root_isRead = false;
    static inline bool Menu_QAFK_Gem_Root_isRead = false;
    static inline bool Menu_GrowthFund_Root_isRead = false;
    static inline bool Menu_FlashSale_Root_isRead = false;
    static inline bool Menu_PeriodicGift_Root_isRead = false;  // the badge itself
    static inline bool Menu_DungeonMode = false;
    static inline bool Menu_DungeonMode_Gold = false;
    static inline bool Menu_DungeonMode_Card = false;
    static inline bool Menu_ChallengeMode_isRead = false;
    static inline bool Menu_FightRanking_Root_isRead = false;
    static inline bool Menu_MoreButton_isRead = false;
    static inline bool Menu_MailButton_isRead = false;
    static inline bool Menu_Profile_isRead = false;
    static inline bool Menu_ProfileAvatar_isRead = false;
    static inline bool Menu_ProfileAvatarFrame_isRead = false;
    static inline bool Menu_ProfileAvatarNameChange_isRead = false;
    static inline bool Menu_GlobalBuff_Root_isRead = false;
    static inline std::array<bool, 3> ChapterStarDifficultyList = {};  // by difficulty
    static inline std::array<bool, 12> Menu_Newbie_Pack_isRead = {};

    FIELDS(RedDotDataMgr, Store_Root_isRead, Store_TabShop_Root_isRead, Store_Free_Gold_isRead,
           Store_Free_Gem_isRead, Store_Free_Chest_isRead, Store_DailyOffers_FreeGift_isRead,
           Store_DailyOffers_FreeRefrash_isRead, Store_WoodChestKey_isRead, Store_GoldenChestKey_isRead,
           Store_GrandMasterChestKey_isRead, Store_Tap_GiftBag_Root_isRead, Card_Trap_isRead,
           Card_Role_isRead, Talent_Root_isRead, Game_TrapSelect_Root_isRead, Equip_Upgrade_isRead,
           Equip_Compound_isRead, MissionTask_Root_isRead, ChapterStar_Root_isRead, Menu_Star_Root_isRead,
           Menu_DailyMission_Root_isRead, DailyMission_Daily_Root_isRead, DailyMission_Weekly_Root_isRead,
           DailyMission_SignIn_Root_isRead, Menu_SignIn_Root_isRead, Menu_AFK_HomeList, Menu_AFK_Root_isRead,
           Menu_QAFK_Root_isRead, Menu_QAFK_Free_Root_isRead, Menu_QAFK_Gem_Root_isRead,
           Menu_GrowthFund_Root_isRead, Menu_FlashSale_Root_isRead, Menu_PeriodicGift_Root_isRead,
           Menu_DungeonMode, Menu_DungeonMode_Gold, Menu_DungeonMode_Card, Menu_ChallengeMode_isRead,
           Menu_FightRanking_Root_isRead, Menu_MoreButton_isRead, Menu_MailButton_isRead, Menu_Profile_isRead,
           Menu_ProfileAvatar_isRead, Menu_ProfileAvatarFrame_isRead, Menu_ProfileAvatarNameChange_isRead,
           Menu_GlobalBuff_Root_isRead);
};
