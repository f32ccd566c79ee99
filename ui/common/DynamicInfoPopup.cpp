#include "ui/common/DynamicInfoPopup.h"

#include "ui/pages/GUIManager.h"

void DynamicInfoPopup::OnCreate() {
    BaseWindow::OnCreate();
    btn_close->onClick.Listen(*this, [this] { ClosePage(); });
}

void DynamicInfoPopup::SetTitleAndInfo(std::string_view title, std::string_view info) {
    txt_title->SetText(std::string(title));
    txt_info->SetText(std::string(info));
    bg_rect->SetHeight(txt_info->PreferredHeight(txt_info->GetRect().Width()) + roomAround);
}

void DynamicInfoPopup::ClosePage() {
    GUIManager::Instance().CloseUI(UIName::DynamicInfoPopup);
}
