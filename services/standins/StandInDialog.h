#pragma once

#include <functional>
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Replaces a page that the platform would show: an ad, the store, the choice of an account. Its text says
/// so. It covers everything of the game.
class StandInDialog final : public BaseWindow {
public:
    struct Question {
        std::string title;
        std::string text;
        std::string yes{};  // the button's text; when empty, a film is shown and answers yes at its end
        bool canRefuse = true;
    };

    static constexpr float FilmSeconds = 3.0f;

    /// Answers exactly once. The answer is no when another question or the end of the scene closes the
    /// dialog.
    static void Ask(const Question& question, std::function<void(bool)> answer);

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void Show(const Question& question);
    void Answer(bool isYes);

    std::function<void(bool)> answer;
    float watchedSeconds = 0.0f;

    Ref<Text> title;
    Ref<Text> text;
    Ref<Slider> film;
    Ref<Button> yesBtn;
    Ref<Text> yesText;
    Ref<Button> noBtn;

    FIELDS(StandInDialog, title, text, film, yesBtn, yesText, noBtn);
};
REGISTER_COMPONENT(StandInDialog);
