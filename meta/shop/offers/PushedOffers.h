#pragma once

#include "core/time/DailyTimer.h"
#include "engine/scene/Object.h"

/// Tells a page that has opened by itself what it was opened for.
void PreparePushedPage(Object& page, const PushItem& item);
/// Queues the packs that are offered after a battle, depending on its outcome.
void JudgeGeneratePack(int levelId, bool isFirstPass, bool isWin, int stars);
