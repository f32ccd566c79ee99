#include "battle/modes/result/ResultView.h"

#include "ui/common/LoadingView.h"
#include "ui/pages/GUIManager.h"

void ResultView::Leave(SceneName scene) {
    if (isClose) return;
    isClose = true;
    GUIManager::Instance().ShowUI<LoadingView>([scene](LoadingView& page) {
        page.Show();
        GameLoader::Instance().LoadScenePrg(scene, &page);
    });
}
