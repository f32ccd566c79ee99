#include "ui/badges/RedDotItem.h"

void RedDotItem::OnCreate() {
    if (redDotObj) redDotObj->SetActive(false);
    if (countText) countText->GetObject().SetActive(false);
}

void RedDotItem::OnEnable() {
    if (!isRegistered)
        RedDotSystem::Instance().RegisterRedDotChangeEvent(redKey, {this, &RedDotItem::ShowBadge});
    isRegistered = true;
    RedDotSystem::Instance().UpdateRedDotState(redKey);
}

void RedDotItem::OnDestroy() {
    if (isRegistered)
        RedDotSystem::Instance().UnRegisterRedDotChangeEvent(redKey, {this, &RedDotItem::ShowBadge});
}

void RedDotItem::ShowBadge(RedDotType type, bool active, int count) {
    if (redDotObj) redDotObj->SetActive(active);
    if (!countText) return;
    countText->GetObject().SetActive(type != RedDotType::Normal);
    if (type != RedDotType::Normal) countText->SetText(count);
}
