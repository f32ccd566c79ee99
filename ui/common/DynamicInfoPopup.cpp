#include "ui/common/DynamicInfoPopup.h"

#include "engine/system/Languages.h"
#include "ui/pages/GUIManager.h"

void DynamicInfoPopup::OnCreate() {
    BaseWindow::OnCreate();
    btn_close->onClick.Listen(*this, [this] { ClosePage(); });
}

void DynamicInfoPopup::ShowExample(std::string_view) {
    SetTitleAndInfo(Languages::Translate("Ranking_ChallengeRankInfo_Title"),
                    Languages::Translate("Ranking_ChallengeRankInfo_Info"));
}

void DynamicInfoPopup::SetTitleAndInfo(std::string_view title, std::string_view info) {
    txt_title->SetText(std::string(title));
    txt_info->SetText(std::string(info));
    bg_rect->SetHeight(txt_info->PreferredHeight(txt_info->GetRect().Width()) + roomAround);
}

void DynamicInfoPopup::ClosePage() {
    GUIManager::Instance().CloseUI(UIName::DynamicInfoPopup);
}
