/*
 * Init has an empty body, so calling it changes nothing.
 */
#include "services/analytics/IAPLogDataMgr.h"

void IAPLogDataMgr::Init() {}
