#include "meta/events/idle/AFKCalcBonus.h"

void AFKCalcBonus::Launch() {}
