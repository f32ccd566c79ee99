#include "ui/guide/GuideView.h"

void GuideView::DoGuideStep() {
    ++stepIndex;
}

void GuideView::DoGuideAllOver() {
    stepIndex = 0;
}
