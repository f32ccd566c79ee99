#include "meta/events/pass/pages/BattleExpBar.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "data/save/MissionRecords.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "ui/UIEvent.h"

void BattleExpBar::OnCreate() {
    BaseWindow::OnCreate();
    EventCenter::AddListener(UIEvent::BattlePass_RefreshExpBar, this, &BattleExpBar::RefreshExpBar);
}

void BattleExpBar::RefreshExpBar() {
    const BattlePassSeasonData* record = BattlePassSystem::Instance().PassData();
    if (!record) return;
    const int next = record->level + 1, need = BattlePassSystem::GetExpOfLevel(next);
    txt_nextLevel->SetText(std::min(next, BattlePassSystem::MaxLevel()));
    img_gold->SetActive(next >= BattlePassSystem::MaxLevel());
    rect_bar->SetValue(need == 0 ? 0.0f : static_cast<float>(record->exp) / static_cast<float>(need));
    txt_progress->SetText(std::to_string(record->exp) + "/" + std::to_string(need));
}
