#pragma once

class Object;

/// Fills the widget `ProgressBar` with a text such as "3/10". It is green, and golden when full.
void ShowProgress(Object& bar, int now, int target);
