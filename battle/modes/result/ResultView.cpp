#include "battle/modes/result/ResultView.h"

#include "ui/common/LoadingView.h"

void ResultView::Leave(SceneName scene) {
    if (isClose) return;
    isClose = true;
    LoadingView::LeadTo(scene);
}
