#include "menu/unlocks/FunctionUnlock.h"

void FunctionUnlock::Initialization() {}

void FunctionUnlock::Reset() {}

void FunctionUnlock::DetectUnLockPart() {}
