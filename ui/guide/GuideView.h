#pragma once

#include <optional>
#include <string_view>

#include "core/state/GameMode.h"
#include "core/state/PauseHold.h"
#include "engine/time/Tasks.h"
#include "engine/ui/RectTransform.h"
#include "ui/guide/GuideHand.h"
#include "ui/guide/GuideTarget.h"
#include "ui/guide/GuideTargetCell.h"
#include "ui/guide/GuideTextPopup.h"
#include "ui/pages/BaseWindow.h"

struct Guide;

/// Leads the player through a lesson, a row of its sheet at a time. A row goes on after its delay, at a tap
/// if it can be skipped, or when the game calls `GameManager::MatchGuide`. Whatever goes wrong ends the
/// lesson: the screen is never left blocked.
class GuideView final : public BaseWindow {
public:
    static constexpr LatePhase Late = LatePhase::Canvas;  // it lies over places on the map

    /// Opens the page, and the lesson begins.
    static void Begin(GuideType type);
    /// Makes the save that of somebody who has had them all.
    static void SkipLessons();

    /// Runs the next row.
    void DoGuideStep();
    void ChangeGuideType(GuideType type);
    /// Ends the lesson, wherever it stands.
    void DoGuideAllOver();

    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    /// The lesson about cards.
    void ShowExample(std::string_view) override;

private:
    void RunRow(const Guide& row);
    void CallStep();
    Task<> GoOnAfter(float realSeconds);
    void Skip();
    /// Leaves nothing of the last row: no overlay, no delay.
    void DropRow();
    /// Gives the game back to the player.
    void Release();

    // What a row may name
    void HideBlock();
    void ShowBlock();
    void TargetStartPoint();
    void TargetFinishPoint();
    void TargetTile();
    void TargetStartBtn();
    void ShowSkillGuide();
    void TargetUI();
    void DoUIFunction();
    void SetBuildingPopupMatchGuide();
    void ShowTextPopup();
    void PauseGame();
    void ResumeGame();
    void MoveCamera();
    void GuideOver();
    void GuideAllOver();

    // The overlay
    /// Each ends the lesson when there is nothing to point at.
    void HighlightUI(Object* element);
    void Highlight2D(Object* place, Vec2 size, Vec2 offset, float holeSide);
    void Highlight(const GuideTarget& newTarget);
    void ShowBubble();
    void FollowTarget();
    void CutHole(const Rect& hole);
    void ShowHole(const Rect& hole);
    void KeepPlaceInView(const Rect& box) const;
    bool IsTargetInReach() const;

    const Guide* guide = nullptr;  // the row that is shown
    int rowSerial = 0;             // a delay that finds another one was cancelled
    bool waitsForStart = false;
    PauseHold pause;

    std::optional<GuideTarget> target;
    float holeSize = 0.0f;        // of a place on the field
    float closingSeconds = 0.0f;  // since the hole began to close in
    float lostSeconds = 0.0f;     // since the target could last be tapped

    Ref<Object> block;
    Ref<Object> mask;
    Ref<RectTransform> TopMask, RightMask, LeftMask, DownMask;
    Ref<Object> maskShow;
    Ref<RectTransform> maskShowMask;
    Ref<GuideTargetCell> targetCell;
    Ref<GuideTextPopup> textPopup;
    Ref<GuideHand> handAnim;
    Ref<RectTransform> borderCell;

    FIELDS(GuideView, block, mask, TopMask, RightMask, LeftMask, DownMask, maskShow, maskShowMask, targetCell,
           textPopup, handAnim, borderCell);
};
REGISTER_COMPONENT(GuideView);
