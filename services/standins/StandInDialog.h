#pragma once

#include <functional>
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Takes the place of a page that the platform would show: an ad, the store, the choice of an account. It
/// says so, and lies over everything of the game.
class StandInDialog final : public BaseWindow {
public:
    struct Question {
        std::string title;
        std::string text;
        std::string yes{};  // the button's words; without any it is a film, which says yes at its end
        bool canRefuse = true;
    };

    static constexpr float FilmSeconds = 3.0f;

    /// Answers once: no, when another question or the end of the scene takes it away.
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
