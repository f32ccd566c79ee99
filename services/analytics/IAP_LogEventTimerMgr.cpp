/*
 * Adds one to the saved game time whenever the gathered frame time reaches a second, then calls
 * CaclGameTime.
 */
#include "services/analytics/IAP_LogEventTimerMgr.h"

#include "data/save/PlayerData.h"
#include "services/ads/AdsLogDataMgr.h"

void IAP_LogEventTimerMgr::OnFrame() {
    interTimer += Time().delta;
    if (interTimer < 1.0f) return;
    interTimer = 0.0f;
    ++PlayerData::Instance().data.IAP_LogEventData.gameTime;
    AdsLogDataMgr::CaclGameTime();
}
