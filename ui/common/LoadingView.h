#pragma once

#include <string>
#include <vector>

#include "engine/time/Tasks.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

enum class SceneName;

/// Covers everything while the game starts or changes its scene, and shows a bar that fills up. The last
/// tenth of the bar is kept for the end: once `isOverShow` is set, it fills by itself. Unlike other pages it
/// is open as soon as `ShowUI` returns.
class LoadingView final : public BaseWindow {
public:
    /// Opens the page, and loads the scene behind it.
    static void LeadTo(SceneName scene);
    /// Covers a new scene while it is built. Call this when the scene is made, and `Uncover` when its first
    /// page is open.
    static void Cover();
    static void Uncover();

    void Show();
    /// Stops painting the pages below, whose scene is about to end. Together with this one they would need
    /// more room for pictures than any other screen.
    void HidePagesBelow();
    /// `progress` is 0 to 1.
    void SetProgress(float progress);
    void ShowExample(std::string_view) override { Show(); }
    void OnClose() override;
    void OnFrame() override;

    /// Tells the player about a problem that they may be able to solve, and ends when they want to try again.
    static Task<> AskToRetry(std::string text);
    /// The same about files of the game that can't be read.
    static Task<> AskAboutDamage(const std::vector<std::string>& files);

    bool isOverShow = false;

private:
    Routine LeaveWhenLaidOut();
    void FillPage();

    Ref<RectTransform> picture;
    Ref<RectTransform> heading;
    Ref<RectTransform> bar;
    Ref<RectTransform> tip;  // moves with the bar's end
    Ref<Text> txt_advice;
    float barWidthMin = 50.0f;
    float barWidthMax = 900.0f;
    float progressWhenOver = 0.9f;

    FIELDS(LoadingView, heading, picture, bar, tip, txt_advice, barWidthMin, barWidthMax, isOverShow);
};
REGISTER_COMPONENT(LoadingView);
