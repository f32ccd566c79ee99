#pragma once

class Object;

/// Fills the widget `ProgressBar`: "3/10", green on the way and gold when full.
void ShowProgress(Object& bar, int now, int target);
