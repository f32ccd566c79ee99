#pragma once

/// Where a mission's button leads. These are the values of the column `way` of the sheet `DailyTasks`.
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

/// Leads the player there. Closes the mission window, unless the new page opens in front of it.
void GoMissionWay(MissionWay way);
