#include "meta/events/fund/GrowthFundSystem.h"

void GrowthFundSystem::Init() {}
