#include "menu/handbook/HandBookViewMono.h"

void HandBookViewMono::MatchHandBookMeetData() {}
