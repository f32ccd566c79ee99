#include "menu/campaign/LevelSelector.h"

#include <algorithm>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/ui/Text.h"

void LevelSelector::OnCreate() {
    BaseWindow::OnCreate();
    arrowLeft->onClick.Listen(*this, &LevelSelector::Move, -1);
    arrowRight->onClick.Listen(*this, &LevelSelector::Move, 1);
    levelMaxNum = static_cast<int>(DataManager::Instance().GetRowDataList<Levels>().size());
    progress = std::clamp(PlayerData::Instance().data.missionProgress, 0, levelMaxNum);
    Move(progress);
}

void LevelSelector::Move(int step) {
    levelSelectNum = std::max(std::min({levelSelectNum + step, progress + 1, levelMaxNum}), 1);
    ShowNumbers();
}

void LevelSelector::ShowNumbers() {
    const int middle = static_cast<int>(levelList->ChildCount()) / 2;
    for (std::size_t place = 0; place < levelList->ChildCount(); ++place) {
        const int number = levelSelectNum + static_cast<int>(place) - middle;
        Object& slot = levelList->Child(place);
        slot.SetActive(number >= 1 && number <= levelMaxNum);
        slot.Get<Text>("Num").SetText(number);
        slot.GetChild("Stars").SetActive(number <= progress);
        slot.Get<Image>().gray = number > progress + 1 ? 1.0f : 0.0f;
    }
}
