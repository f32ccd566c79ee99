#pragma once

/// Where a mission's button leads: the column `way` of the sheet `DailyTasks`.
enum class MissionWay {
    None = -2,
    Video,
    ShopGold,
    Cards,
    Home,
    ShopCrates,
    Community,
    Heroes,
    Binding,
    IdleRewards,
    QuickIdleRewards,
    Challenge,
    Dungeons,
    Blessings,
    DailyOffers,
};

/// Closes the mission window, unless what is to do happens in front of it.
void GoMissionWay(MissionWay way);
