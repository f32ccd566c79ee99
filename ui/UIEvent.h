#pragma once

/// The keys of the event bus. The note behind a key names the type of its argument.
namespace UIEvent {

constexpr auto SHOW_MENU_ViEW = "ShowMenuView";
constexpr auto HID_MENU_VIEW = "HideMenuView";
constexpr auto FIRST_BUILD_TRAP = "FirstBuildTrap";
constexpr auto BEFORE_FIRST_BUILD_TRAP = "BeforeFirstBuildTrap";
constexpr auto GOLD_CHANGE = "GoldChange";
constexpr auto GEM_CHANGE = "GemChange";
constexpr auto GEAR_CHANGE = "GearChange";
constexpr auto POWER_CHANGE = "PowerChange";
constexpr auto ChallengeCoinChange = "ChallengeGoldChange";
constexpr auto DO_GUIDE_STEP = "DoGuideStep";
constexpr auto MAP_INIT_OVER = "MapInitOver";
constexpr auto RESET_CAMERA_POSITION = "ResetCameraPosition";
constexpr auto CHANGE_ROLEPANEL_SHOW = "ChangeRolePanelShow";  // int: hero index
constexpr auto TRAP_CARD_CHANGE = "Trap_Card_Change";
constexpr auto TALENT_CHANGE = "Talent_Change";
constexpr auto SHOW_CARD_ViEW = "ShowCardView";  // bool: play the tab sound
constexpr auto SHOW_CHAPTER_ViEW = "ShowChapterView";
constexpr auto SHOW_ROLE_ViEW = "ShowRoleView";                 // bool: play the tab sound
constexpr auto SHOW_EQUIP_VIEW = "ShowEquipView";               // bool: play the tab sound
constexpr auto SHOW_CLOSE_MENU_BOTTOM = "ShowCloseMenuBottom";  // bool: bottom bar visible
constexpr auto SHOW_TALENT_ViEW = "ShowTalentView";             // bool: play the tab sound
constexpr auto SHOW_TASK_MISSION = "ChapterView_UpdateUI";
constexpr auto UPDATE_ROLE_REDDOT = "UPDATEROLEREDDOT";
constexpr auto EQUIP_UP = "EQUIPUP";      // BaseEquipItem: the item put on
constexpr auto EQUIP_DOWN = "EQUIPDOWN";  // BaseEquipItem: the item taken off
constexpr auto ON_CONNECT_TO_GOOGLE = "OnConnectToGoogle";
constexpr auto ON_CONNECT_TO_GOOGLE_FAILED = "OnConnectToGoogleFailed";
constexpr auto RELOAD_SCENE = "ReloadScene";
constexpr auto EQUIP_STATE = "EquipState";
constexpr auto REFRESH_EQUIP_TRAP = "RefreshEquipTrap";
constexpr auto GAME_START = "GameStart";
constexpr auto CHAPTER_CHANGE = "CHAPTER_CHANGE";
constexpr auto PROFILE_CHANGE = "PROFILE_CHANGE";
constexpr auto Menu_Bottom_Click = "Menu_Bottom_Click";  // int: bottom tab index
constexpr auto ROLE_ABILITY_UP = "ROLE_ABILITY_UP";
constexpr auto SKILL_COOLDOWN = "SKILL_COOLDOWN";
constexpr auto UPDATE_CARD_PANEL_LIST = "UPDATE_CARD_PANEL_LIST";
constexpr auto NEW_UNIT_TIP = "NEW_UNIT_TIP";  // Unit: the first unit of a type new to the player
constexpr auto MissionTaskView_RefreshUI = "MissionTaskView_RefreshUI";
constexpr auto BattlePass_RefreshPassView = "BattlePass_RefreshPassView";
constexpr auto BattlePass_RefreshMenuPass = "BattlePass_RefreshMenuPass";
constexpr auto BattlePass_RefreshShopPass = "BattlePass_RefreshShopPass";
constexpr auto BattlePass_RefreshExpBar = "BattlePass_RefreshExpBar";
constexpr auto BattlePass_PaymentPass = "BattlePass_PaymentPass";
constexpr auto Menu_BattlePassIcon_RefreshUI = "Menu_BattlePassIcon_RefreshUI";
constexpr auto Menu_SignInIcon_RefreshUI = "Menu_SignInIcon_RefreshUI";
constexpr auto Menu_SignInPopup_RefreshUI = "Menu_SignInPopup_RefreshUI";
constexpr auto DYNAMIC_UPDATE_ROLE = "DYNAMIC_UPDATE_ROLE";
constexpr auto MENU_UPDATE_MODETICKET_DISPLAY = "MENU_UPDATE_MODETICKET_DISPLAY";
constexpr auto UPDATE_SHOP_CHEST_INFO = "UPDATE_SHOP_CHEST_INFO";
constexpr auto CHANLLENGEBAR_ACTIVE = "CHANLLENGEBAR_ACTIVE";  // bool: challenge bar visible
constexpr auto UPDATE_DAILY_LIVENESS_GUI = "UPDATE_DAILY_LIVENESS_GUI";
constexpr auto FIGHTVALUE_REFRESH = "FIGHTVALUE_REFRESH";  // std::int64_t: the new combat power
constexpr auto ACHIEVEMENT_GOT = "ACHIEVEMENT_GOT";
constexpr auto Menu_MonopolyEventIcon_RefreshUI = "Menu_MonopolyEventIcon_RefreshUI";
constexpr auto MonopolyShop_RefreshUI = "MonopolyShop_RefreshUI";
constexpr auto MonopolyShop_GainScore = "MonopolyShop_GainScore";
constexpr auto MonopolyShop_GainDiceShowClose =
    "MonopolyShop_GainDiceShowClose";  // ShowRewardData: the reward shown
constexpr auto NoobSevenDays_GainVitalityShowClose =
    "NoobSevenDays_GainVitalityShowClose";  // ShowRewardData: the reward shown
constexpr auto NoobSevenDays_OpenChest = "NoobSevenDays_OpenChest";
constexpr auto NoobSevenDays_LevelClear = "NoobSevenDays_LevelClear";
constexpr auto NoobSevenDays_TrapUpGrade = "NoobSevenDays_TrapUpGrade";
constexpr auto NoobSevenDays_RoleUpGrade = "NoobSevenDays_RoleUpGrade";
constexpr auto NoobSevenDays_RoleSkillUpGrade = "NoobSevenDays_RoleSkillUpGrade";
constexpr auto NoobSevenDays_KillMonster = "NoobSevenDays_KillMonster";
constexpr auto NoobSevenDays_RaelyRelease = "NoobSevenDays_RaelyRelease";
constexpr auto NoobSevenDays_VideoView = "NoobSevenDays_VideoView";
constexpr auto NoobSevenDays_EquipmentGain = "NoobSevenDays_EquipmentGain";
constexpr auto NoobSevenDays_EquipmentUpGrade = "NoobSevenDays_EquipmentUpGrade";
constexpr auto NoobSevenDays_EquipmentCombine = "NoobSevenDays_EquipmentCombine";
constexpr auto NoobSevenDays_TalentPointUse = "NoobSevenDays_TalentPointUse";
constexpr auto NoobSevenDays_GainVitality = "NoobSevenDays_GainVitality";
constexpr auto NoobSevenDays_GainGem = "NoobSevenDays_GainGem";  // int: gems gained
constexpr auto NoobSevenDays_GainTrap = "NoobSevenDays_GainTrap";
constexpr auto NoobSevenDays_AccountLv = "NoobSevenDays_AccountLv";
constexpr auto NoobSevenDays_EquipmentLvTo = "NoobSevenDays_EquipmentLvTo";
constexpr auto InitMailBox = "InitMailBox";
constexpr auto ChangeLanguage = "ChangeLanguage";
constexpr auto RefreshAchievement = "RefreshAchievement";
constexpr auto VideoTicketConsume = "VideoTicketConsume";

}  // namespace UIEvent
