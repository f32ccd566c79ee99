#pragma once

#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

enum class SceneName;

/// Lies over everything while the game starts or changes its scene, with a bar that fills up. The bar's last
/// tenth is kept for the end: it runs to full by itself once `isOverShow` is set.
class LoadingView final : public BaseWindow {
public:
    /// Opens it, and loads the scene behind it.
    static void LeadTo(SceneName scene);

    void Show();
    /// 0 to 1.
    void SetProgress(float progress);
    void ShowExample(std::string_view) override { Show(); }
    void OnClose() override;
    void OnFrame() override;

    /// Something is wrong that the player may be able to mend: says so, and tries again when told to.
    void ShowProblem(const std::string& text, std::function<void()> retry);

    bool isOverShow = false;

private:
    void FillPage();

    Ref<RectTransform> picture;
    Ref<RectTransform> heading;
    Ref<RectTransform> bar;
    Ref<RectTransform> tip;  // rides on the bar's end
    Ref<Text> txt_advice;
    float barWidthMin = 50.0f;
    float barWidthMax = 900.0f;
    float progressWhenOver = 0.9f;

    FIELDS(LoadingView, heading, picture, bar, tip, txt_advice, barWidthMin, barWidthMax, isOverShow);
};
REGISTER_COMPONENT(LoadingView);
