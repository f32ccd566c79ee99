#pragma once

#include <array>
#include <string_view>

#include "core/Singleton.h"
#include "data/save/BadgeRecords.h"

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
};

template <class Visitor>
void Describe(Visitor& visitor, RedDotDataMgr&) {
    visitor("Store_Root_isRead", RedDotDataMgr::Store_Root_isRead);
    visitor("Store_TabShop_Root_isRead", RedDotDataMgr::Store_TabShop_Root_isRead);
    visitor("Store_Free_Gold_isRead", RedDotDataMgr::Store_Free_Gold_isRead);
    visitor("Store_Free_Gem_isRead", RedDotDataMgr::Store_Free_Gem_isRead);
    visitor("Store_Free_Chest_isRead", RedDotDataMgr::Store_Free_Chest_isRead);
    visitor("Store_DailyOffers_FreeGift_isRead", RedDotDataMgr::Store_DailyOffers_FreeGift_isRead);
    visitor("Store_DailyOffers_FreeRefrash_isRead", RedDotDataMgr::Store_DailyOffers_FreeRefrash_isRead);
    visitor("Store_WoodChestKey_isRead", RedDotDataMgr::Store_WoodChestKey_isRead);
    visitor("Store_GoldenChestKey_isRead", RedDotDataMgr::Store_GoldenChestKey_isRead);
    visitor("Store_GrandMasterChestKey_isRead", RedDotDataMgr::Store_GrandMasterChestKey_isRead);
    visitor("Store_Tap_GiftBag_Root_isRead", RedDotDataMgr::Store_Tap_GiftBag_Root_isRead);
    visitor("Card_Trap_isRead", RedDotDataMgr::Card_Trap_isRead);
    visitor("Card_Role_isRead", RedDotDataMgr::Card_Role_isRead);
    visitor("Talent_Root_isRead", RedDotDataMgr::Talent_Root_isRead);
    visitor("Game_TrapSelect_Root_isRead", RedDotDataMgr::Game_TrapSelect_Root_isRead);
    visitor("Equip_Upgrade_isRead", RedDotDataMgr::Equip_Upgrade_isRead);
    visitor("Equip_Compound_isRead", RedDotDataMgr::Equip_Compound_isRead);
    visitor("MissionTask_Root_isRead", RedDotDataMgr::MissionTask_Root_isRead);
    visitor("ChapterStar_Root_isRead", RedDotDataMgr::ChapterStar_Root_isRead);
    visitor("Menu_Star_Root_isRead", RedDotDataMgr::Menu_Star_Root_isRead);
    visitor("Menu_DailyMission_Root_isRead", RedDotDataMgr::Menu_DailyMission_Root_isRead);
    visitor("DailyMission_Daily_Root_isRead", RedDotDataMgr::DailyMission_Daily_Root_isRead);
    visitor("DailyMission_Weekly_Root_isRead", RedDotDataMgr::DailyMission_Weekly_Root_isRead);
    visitor("DailyMission_SignIn_Root_isRead", RedDotDataMgr::DailyMission_SignIn_Root_isRead);
    visitor("Menu_SignIn_Root_isRead", RedDotDataMgr::Menu_SignIn_Root_isRead);
    visitor("Menu_AFK_HomeList", RedDotDataMgr::Menu_AFK_HomeList);
    visitor("Menu_AFK_Root_isRead", RedDotDataMgr::Menu_AFK_Root_isRead);
    visitor("Menu_QAFK_Root_isRead", RedDotDataMgr::Menu_QAFK_Root_isRead);
    visitor("Menu_QAFK_Free_Root_isRead", RedDotDataMgr::Menu_QAFK_Free_Root_isRead);
    visitor("Menu_QAFK_Gem_Root_isRead", RedDotDataMgr::Menu_QAFK_Gem_Root_isRead);
    visitor("Menu_GrowthFund_Root_isRead", RedDotDataMgr::Menu_GrowthFund_Root_isRead);
    visitor("Menu_FlashSale_Root_isRead", RedDotDataMgr::Menu_FlashSale_Root_isRead);
    visitor("Menu_PeriodicGift_Root_isRead", RedDotDataMgr::Menu_PeriodicGift_Root_isRead);
    visitor("Menu_DungeonMode", RedDotDataMgr::Menu_DungeonMode);
    visitor("Menu_DungeonMode_Gold", RedDotDataMgr::Menu_DungeonMode_Gold);
    visitor("Menu_DungeonMode_Card", RedDotDataMgr::Menu_DungeonMode_Card);
    visitor("Menu_ChallengeMode_isRead", RedDotDataMgr::Menu_ChallengeMode_isRead);
    visitor("Menu_FightRanking_Root_isRead", RedDotDataMgr::Menu_FightRanking_Root_isRead);
    visitor("Menu_MoreButton_isRead", RedDotDataMgr::Menu_MoreButton_isRead);
    visitor("Menu_MailButton_isRead", RedDotDataMgr::Menu_MailButton_isRead);
    visitor("Menu_Profile_isRead", RedDotDataMgr::Menu_Profile_isRead);
    visitor("Menu_ProfileAvatar_isRead", RedDotDataMgr::Menu_ProfileAvatar_isRead);
    visitor("Menu_ProfileAvatarFrame_isRead", RedDotDataMgr::Menu_ProfileAvatarFrame_isRead);
    visitor("Menu_ProfileAvatarNameChange_isRead", RedDotDataMgr::Menu_ProfileAvatarNameChange_isRead);
    visitor("Menu_GlobalBuff_Root_isRead", RedDotDataMgr::Menu_GlobalBuff_Root_isRead);
}
