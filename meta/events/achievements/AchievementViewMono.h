#pragma once

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// The overview of the achievements: a card for each group.
class AchievementViewMono final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override { OnRefreshAchievement(); }
    /// Switches achievements on.
    void ShowExample(std::string_view which) override;

private:
    void OnRefreshAchievement();

    Ref<Button> closeBtn;
    Ref<Object> content;

    FIELDS(AchievementViewMono, closeBtn, content);
};
REGISTER_COMPONENT(AchievementViewMono);
