#pragma once

#include <optional>
#include <string_view>

#include "core/state/PauseHold.h"
#include "data/GameMode.h"
#include "engine/time/Tasks.h"
#include "engine/ui/RectTransform.h"
#include "ui/guide/GuideHand.h"
#include "ui/guide/GuideTarget.h"
#include "ui/guide/GuideTargetCell.h"
#include "ui/guide/GuideTextPopup.h"
#include "ui/pages/BaseWindow.h"

struct Guide;

/// Leads the player through a lesson, one row of its sheet after another. The next row comes after the row's
/// delay, at a tap if it can be skipped, or when the game calls `GameManager::MatchGuide`. Any fault ends the
/// lesson, so that the screen is never left blocked.
class GuideView final : public BaseWindow {
public:
    static constexpr LatePhase Late = LatePhase::Canvas;  // it follows places on the map

    /// Opens the page and begins the lesson.
    static void Begin(GuideType type);
    /// Changes the save to that of a player who has finished all lessons.
    static void SkipLessons();

    /// Runs the next row.
    void DoGuideStep();
    void ChangeGuideType(GuideType type);
    /// Ends the lesson, however far it has come.
    void DoGuideAllOver();

    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    /// Shows the lesson about cards.
    void ShowExample(std::string_view) override;

private:
    void RunRow(const Guide& row);
    void CallStep();
    Task<> GoOnAfter(float realSeconds);
    void Skip();
    /// Ends the running row: removes its overlay and its delay.
    void DropRow();
    /// Ends the running row, and lets the player go on with the game.
    void Release();

    // The functions that a row can name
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
    /// These end the lesson when there is nothing to point at.
    void HighlightUI(Object* element);
    void Highlight2D(Object* place, Vec2 size, Vec2 offset, float holeSide);
    void Highlight(const GuideTarget& newTarget);
    void ShowBubble();
    void FollowTarget();
    void CutHole(const Rect& hole);
    void ShowHole(const Rect& hole);
    Rect LitPartOf(const Rect& hole) const;
    void HoldList(bool isInReach);
    void KeepPlaceInView(const Rect& box) const;
    bool IsTargetInReach() const;

    const Guide* guide = nullptr;  // the row that is shown; null between rows
    int rowSerial = 0;             // counts the rows: a delay ends when it finds another number
    bool waitsForStart = false;
    PauseHold pause;

    std::optional<GuideTarget> target;
    float holeSize = 0.0f;            // for places on the battlefield
    float closingSeconds = 0.0f;      // since the hole began to shrink
    float lostSeconds = 0.0f;         // since the player could last tap the target
    std::optional<Vec2> placeInList;  // how far the target's list is scrolled
    bool isListDragged = false;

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
