#include "ui/common/LoadingView.h"

#include <algorithm>
#include <string>
#include <vector>

#include "core/boot/GameLoader.h"
#include "data/formulas/RandomUtility.h"
#include "engine/scene/Template.h"
#include "engine/system/Input.h"
#include "engine/system/Languages.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/Widget.h"
#include "ui/common/ConfirmView.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr float BeforeTheEnd = 0.9f;

std::string advice;  // kept from one scene to the next, as it is the same page for the player

/// Draws one of the terms Loading_Advice_1, _2 …, but not the last one again; empty when there are none.
std::string DrawAdvice() {
    std::vector<std::string> terms;
    for (int number = 1; Languages::HasTerm("Loading_Advice_" + std::to_string(number)); ++number)
        terms.push_back("Loading_Advice_" + std::to_string(number));
    if (terms.size() > 1) std::erase(terms, advice);
    return terms.empty() ? "" : RandomUtility::AnyOf(terms);
}

bool IsScreenTouched() {
    return std::ranges::any_of(Input::Events(),
                               [](const InputEvent& event) { return event.kind == InputKind::PointerDown; });
}

}  // namespace

void LoadingView::Show() {
    GetObject().SetActive(true);
    FillPage();
    progressWhenOver = BeforeTheEnd;
    SetProgress(isOverShow ? progressWhenOver : 0.0f);
    tip->GetObject().SetActive(true);
    if (!isOverShow || advice.empty()) advice = DrawAdvice();
    txt_advice->SetTerm(advice);
}

void LoadingView::HidePagesBelow() {
    const Object& layer = *GetObject().Parent();
    for (std::size_t i = 0; &layer.Parent()->Child(i) != &layer; ++i) {
        Object& below = layer.Parent()->Child(i);
        WidgetGroup* const group = below.Find<WidgetGroup>();
        (group ? *group : below.Add<WidgetGroup>()).alpha = 0.0f;
    }
}

/// Fits the picture to the page. On pages that are longer than the picture, it grows, and its sides lie
/// outside. On shorter ones, the heading shrinks to the sky that is left above the portal.
void LoadingView::FillPage() {
    const float growth = std::max(1.0f, GetObject().Rect()->Height() / picture->Height());
    picture->GetObject().SetLocalScale({growth, growth});
    constexpr float cutAbove = 0.35f;  // the share of what doesn't fit that is cut at the top
    const float excess = std::max(picture->Height() - GetObject().Rect()->Height(), 0.0f);
    picture->SetAnchoredPosition({0.0f, (cutAbove - 0.5f) * excess});
    const float shrunk = std::max(1.0f - cutAbove * excess / heading->Height(), 0.4f);
    heading->GetObject().SetLocalScale({shrunk, shrunk});
}

void LoadingView::SetProgress(float progress) {
    const float shown = isOverShow ? progress : std::min(progress * BeforeTheEnd, BeforeTheEnd);
    bar->SetWidth(std::clamp(shown * barWidthMax, barWidthMin, barWidthMax));
    tip->SetAnchoredPosition({bar->AnchoredPosition().x + bar->Width(), tip->AnchoredPosition().y});
}

void LoadingView::OnFrame() {
    constexpr float speed = 0.3f;  // a third of a second for the last tenth
    if (!isOverShow || progressWhenOver >= 1.0f) return;
    progressWhenOver += Time().delta * speed;
    SetProgress(progressWhenOver);
}

void LoadingView::OnClose() {
    BaseWindow::OnClose();
    isOverShow = false;
}

Task<> LoadingView::AskToRetry(std::string text) {
    GUIManager& pages = GUIManager::Instance();
    if (HasTemplate(NameOf(UIName::ConfirmView))) {
        bool isClosed = false;
        pages.ShowUI<ConfirmView>([&text, &isClosed](ConfirmView& page) {
            page.Show(text, {});
            page.CloseTickCallBack += [&isClosed] { isClosed = true; };  // whichever button closes it
        });
        co_return co_await Until([&isClosed] { return isClosed; });
    }
    if (auto* page = pages.FindUI<LoadingView>()) {
        page->txt_advice->style.wraps = true;
        page->txt_advice->SetText(text);
    }
    co_await Until(IsScreenTouched);
}

Task<> LoadingView::AskAboutDamage(const std::vector<std::string>& files) {
    constexpr std::size_t mostNamed = 3;
    std::string names;
    for (std::size_t i = 0; i < files.size() && i <= mostNamed; ++i)
        names += (i > 0 ? ", " : "") + (i < mostNamed ? files[i] : "…");
    TextParameters parameters;
    parameters["FILES"] = names;
    return AskToRetry(Languages::Translate("Start_FileBroken", parameters));
}

void LoadingView::LeadTo(SceneName scene) {
    GUIManager::Instance().ShowUI<LoadingView>([scene](LoadingView& page) {
        page.Show();
        GameLoader::Instance().LoadScenePrg(scene, &page);
    });
}

void LoadingView::Cover() {
    GUIManager::Instance().ShowUI<LoadingView>([](LoadingView& page) {
        page.isOverShow = true;
        page.Show();
    });
}

void LoadingView::Uncover() {
    if (auto* page = GUIManager::Instance().FindUI<LoadingView>()) page->LeaveWhenLaidOut();
}

Routine LoadingView::LeaveWhenLaidOut() {
    progressWhenOver = 1.0f;
    SetProgress(progressWhenOver);
    // In its first picture, the page below isn't in its place yet.
    co_await NextFrame();
    co_await NextFrame();
    Hide();
}
