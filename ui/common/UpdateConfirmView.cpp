#include "ui/common/UpdateConfirmView.h"

#include "services/facade/SocialManager.h"

void UpdateConfirmView::OnCreate() {
    BaseWindow::OnCreate();
    confirmBtn->onClick.Listen(*this, [] { SocialManager::Instance().JumpToGoogleStore(); });
}
