#include "ui/common/ConfirmView.h"

#include "core/Tools.h"
#include "engine/system/Languages.h"

void ConfirmView::OnCreate() {
    BaseWindow::OnCreate();
    confirmBtn->onClick.Listen(*this, [this] { OnConfirm(); });
    cancelBtn->onClick.Listen(*this, [this] { Hide(); });
}

void ConfirmView::ShowExample(std::string_view) {
    Show(Languages::Translate("Confirm_ResetTalent"), {}, ConfirmModel::Gem, 120);
}

void ConfirmView::Show(std::string_view info, std::function<void()> confirm, ConfirmModel mode, int cost) {
    txt_info->SetText(std::string(info));
    onConfirm = std::move(confirm);
    ++questionCount;
    txt_confirm->GetObject().SetActive(mode == ConfirmModel::None);
    buy->SetActive(mode != ConfirmModel::None);
    if (mode != ConfirmModel::None) ShowConfirmModel(mode, cost);
}

void ConfirmView::ShowConfirmModel(ConfirmModel mode, int cost) {
    Tools::HideAllChildren(*buy);
    img_buy_gem->SetActive(mode == ConfirmModel::Gem);
    img_buy_ticket->SetActive(mode == ConfirmModel::Ticket);
    buy_num->SetActive(mode == ConfirmModel::Gem);
    txt_buy_num->SetText(cost);
}

void ConfirmView::OnConfirm() {
    const int asked = questionCount;
    const std::function<void()> confirmed = onConfirm;
    if (confirmed) confirmed();
    if (asked == questionCount) Hide();  // otherwise `confirmed` has asked the next question
}
