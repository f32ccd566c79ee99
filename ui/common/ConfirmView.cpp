#include "ui/common/ConfirmView.h"

#include "core/Tools.h"
#include "engine/system/Languages.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr Vec2 AtBottom{0.5f, 0.0f}, Lifted{0.5f, 0.3f};  // the card's anchors

}  // namespace

void ConfirmView::OnCreate() {
    BaseWindow::OnCreate();
    confirmBtn->onClick.Listen(*this, [this] { OnConfirm(); });
    loseBtn->onClick.Listen(*this, [this] { OnConfirm(); });
    for (const Ref<Button>& no : {cancelBtn, keepBtn})
        no->onClick.Listen(*this, [this] { Hide(); });
}

void ConfirmView::ShowExample(std::string_view which) {
    if (which == "warning")
        return Warn(Languages::Translate("Confirm_ReturnHome"), "Setting_Continue", "Setting_GoHome", {});
    Show(Languages::Translate("Confirm_ResetTalent"), {}, ConfirmModel::Gem, 120);
}

void ConfirmView::Show(std::string_view info, std::function<void()> confirm, ConfirmModel mode, int cost) {
    card->GetObject().Rect()->SetAnchors(AtBottom, AtBottom);
    txt_info->SetText(std::string(info));
    onConfirm = std::move(confirm);
    ++questionCount;
    ShowButtons(false);
    txt_confirm->GetObject().SetActive(mode == ConfirmModel::None);
    buy->SetActive(mode != ConfirmModel::None);
    if (mode != ConfirmModel::None) ShowConfirmModel(mode, cost);
}

void ConfirmView::KeepYesFrom(const Rect& button) {
    const RectTransform& rect = *confirmBtn->GetObject().Rect();
    Rect yes = rect.WorldBox();
    const Vec2 way = card->Way() * (yes.height / rect.Height());
    yes.x -= way.x;
    yes.y -= way.y;
    const bool isOver =
        yes.x < button.Right() && button.x < yes.Right() && yes.y < button.Top() && button.y < yes.Top();
    if (isOver) card->GetObject().Rect()->SetAnchors(Lifted, Lifted);
}

void ConfirmView::Warn(std::string_view info, std::string_view keep, std::string_view lose,
                       std::function<void()> onLose) {
    GUIManager::Instance().ShowUI<ConfirmView>([info = std::string(info), keep = std::string(keep),
                                                lose = std::string(lose),
                                                onLose = std::move(onLose)](ConfirmView& page) {
        page.Show(info, onLose);
        page.ShowButtons(true);
        page.keepBtn->GetObject().Get<Text>("face/content/label").SetTerm(keep);
        page.loseBtn->GetObject().Get<Text>("face/content/label").SetTerm(lose);
    });
}

void ConfirmView::ShowButtons(bool isWarning) {
    for (const Ref<Button>& button : {confirmBtn, cancelBtn})
        button->GetObject().SetActive(!isWarning);
    for (const Ref<Button>& button : {keepBtn, loseBtn})
        button->GetObject().SetActive(isWarning);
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
