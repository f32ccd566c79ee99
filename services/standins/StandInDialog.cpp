#include "services/standins/StandInDialog.h"

#include <utility>

#include "engine/scene/Template.h"
#include "ui/pages/UIManager.h"

namespace {

constexpr auto DialogName = "StandInDialog";

Task<Ref<Object>> LoadDialog(PageKey) {
    return InstantiateLater(DialogName, &UIManager::Instance().GetTargetWindowRoot(UIWindowType::Debug));
}

Task<> RefuseNextFrame(std::function<void(bool)> answer) {
    co_await NextFrame();
    answer(false);
}

}  // namespace

void StandInDialog::Ask(const Question& question, std::function<void(bool)> answer) {
    UIManager& pages = UIManager::Instance();
    pages.RegistPage(DialogName, LoadDialog);
    if (pages.GetPageBean(DialogName)->isLoading)
        return static_cast<void>(RefuseNextFrame(std::move(answer)));
    pages.OpenPage(DialogName, [question, answer](Object& page) {
        StandInDialog& dialog = page.Get<StandInDialog>();
        if (auto older = std::exchange(dialog.answer, answer)) static_cast<void>(RefuseNextFrame(older));
        dialog.Show(question);
    });
}

void StandInDialog::OnCreate() {
    BaseWindow::OnCreate();
    yesBtn->onClick.Listen(*this, [this] { Answer(true); });
    noBtn->onClick.Listen(*this, [this] { Answer(false); });
}

void StandInDialog::Show(const Question& question) {
    title->SetText(question.title);
    text->SetText(question.text);
    yesText->SetText(question.yes);
    yesBtn->GetObject().SetActive(!question.yes.empty());
    noBtn->GetObject().SetActive(question.canRefuse);
    film->GetObject().SetActive(question.yes.empty());
    film->SetValue(watchedSeconds = 0.0f);
}

void StandInDialog::OnFrame() {
    if (!film->GetObject().IsActiveSelf()) return;
    watchedSeconds += Time().realDelta;
    film->SetValue(watchedSeconds / FilmSeconds);
    if (watchedSeconds >= FilmSeconds) Answer(true);
}

void StandInDialog::OnDestroy() {
    if (answer) static_cast<void>(RefuseNextFrame(std::exchange(answer, nullptr)));
}

void StandInDialog::Answer(bool isYes) {
    const auto told = std::exchange(answer, nullptr);
    Hide();
    if (told) told(isYes);
}
