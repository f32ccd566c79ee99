#pragma once

/// The terms of common messages, for `Languages::Translate`.
namespace I2KeysDefine {

using Term = const char*;

inline constexpr Term TIPS_NOTENOUGHGOLD = "Tip_NotEnoughGold";
inline constexpr Term TIPS_NOTENOUGHCARD = "Tip_NotEnoughCard";
inline constexpr Term TIPS_NOTENOUGHGEAR = "Tip_NotEnoughGear";
inline constexpr Term TIPS_NOTENOUGHBLUEPRINT = "Tip_NotEnoughBlueprint";
inline constexpr Term TIPS_UNOPEN = "Tips_UnOpen";
inline constexpr Term TIPS_NOGEM = "Tips_NoGem";
inline constexpr Term TIPS_NOTIMES = "Tips_NoTimes";
inline constexpr Term TIPS_NOTENOUGHBS = "Tips_NotEnoughBS";
inline constexpr Term COMMON_GEM = "Common_Gem";
inline constexpr Term COMMON_GOLD = "Common_Gold";
inline constexpr Term TIPS_BUYSUCCESS = "Tips_BuySuccess";
inline constexpr Term TIPS_BUYFAIL = "Tips_BuyFail";
inline constexpr Term NO_RESIDUE = "Common_NoResidue";
inline constexpr Term TIPS_CLICK_OPEN = "Tips_ClickOpen";
inline constexpr Term TIPS_CLICK_CONTINUE = "Tips_ClickContinue";
inline constexpr Term TIPS_LV_MAX = "Tips_Lv_Max";
inline constexpr Term TIPS_LOCKED = "Tips_Locked";
inline constexpr Term MENU_ROLE_USED = "Menu_Role_Used";
inline constexpr Term COMMON_INUSE = "Common_Inuse";

}  // namespace I2KeysDefine
