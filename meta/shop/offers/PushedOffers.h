#pragma once

#include "core/time/DailyTimer.h"
#include "engine/scene/Object.h"

/// A page that has opened by itself is told what it was pushed with.
void PreparePushedPage(Object& page, const PushItem& item);
/// Queues the packs that a battle's outcome calls for.
void JudgeGeneratePack(int levelId, bool isFirstPass, bool isWin, int stars);
