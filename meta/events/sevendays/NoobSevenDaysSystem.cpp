#include "meta/events/sevendays/NoobSevenDaysSystem.h"

void NoobSevenDaysSystem::InitSystem() {}
