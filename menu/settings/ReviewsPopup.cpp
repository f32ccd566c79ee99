#include "menu/settings/ReviewsPopup.h"

#include "data/formulas/Globality.h"
#include "engine/time/Tween.h"
#include "services/facade/SocialManager.h"

namespace {

void Hop(Object& figure) {
    KillTweensOf(figure);
    InSequence({MoveAnchoredTo(*figure.Rect(), {0.0f, 40.0f}, 0.12f).Ease(Easing::OutQuad),
                MoveAnchoredTo(*figure.Rect(), {}, 0.16f).Ease(Easing::InQuad)})
        .InRealTime();
}

}  // namespace

void ReviewsPopup::OnCreate() {
    BaseWindow::OnCreate();
    darken->onClick.Listen(*this, &ReviewsPopup::Hide);
    for (std::size_t i = 0; i < layout->ChildCount(); ++i) {
        ReviewStar& star = layout->Child(i).Add<ReviewStar>();
        star.page = this;
        star.pos = static_cast<int>(i);
    }
}

void ReviewsPopup::PointerEnter(int pos) {
    starCount = pos + 1;
    for (std::size_t i = 0; i < layout->ChildCount(); ++i) {
        Object& light = layout->Child(i).GetChild("Star");
        const bool isLit = static_cast<int>(i) < starCount;
        if (isLit && !light.IsActiveSelf()) Hop(figures->Child(i % figures->ChildCount()).Child(0));
        light.SetActive(isLit);
    }
}

void ReviewsPopup::Rate() {
    if (!GetObject().IsActive()) return;  // a second finger has already sent the rating
    SocialManager& social = SocialManager::Instance();
    if (starCount >= Globality::ReviewsStars) social.Reviews();
    Hide();
    social.LogEvent("Game_score", "score" + std::to_string(starCount));
    social.LogEvent_DIC("game_score", {{"score", std::to_string(starCount)}});
}
