#pragma once

#include <optional>

#include "data/GameTypes.h"
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

class SkillBar;
class TileBase;
struct GameRoleSkills;

/// The button of one skill. The player casts the skill by dragging it onto the map, never by a tap. Holding
/// the button explains the skill.
class SkillReleaseItem final : public BaseWindow,
                               public PressHandler,
                               public ClickHandler,
                               public DragHandler {
public:
    void Show(SkillBar& owner, const GameRoleSkills& skill);
    bool IsReady() const;

    void OnFrame() override;
    void OnDisable() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnClick(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

private:
    SkillType Type() const;
    void CoolDown(float seconds);
    void FinishCoolDown() { curCoolDown = cdInterval; }
    void ShowState();
    void ShowDescription(bool isShown);
    /// Tells whether the player can end the cool-down for blood stones, which takes a talent.
    bool CanRecover() const;
    TileBase* FindTileUnder(const PointerEvent& event) const;
    /// Slows the battle down and holds the camera still while the player aims.
    void SetAiming(bool isAiming);
    /// Called when the skill was dropped where it may not land: on that tile, or outside the map when `tile`
    /// is null.
    void Refuse(TileBase* tile);
    Routine FlashRed(Ref<TileBase> tile);
    void AskDirection(TileBase& tile);
    void CreateSkill(TileBase& tile, Vec2 direction);

    SkillBar* bar = nullptr;
    const GameRoleSkills* skillSheet = nullptr;
    bool isLock = true;
    int accumulateSkillPower = 0;
    float cdInterval = 0.0f;
    float curCoolDown = 0.0f;  // game seconds since the cool-down began
    int shownTenths = -1;
    std::optional<float> pointDownTime;  // real seconds for which a finger has rested on it
    std::optional<int> dragFinger;
    Ref<TileBase> aimedTile;
    Ref<Image> img_icon, img_CDProgess, img_icon_release;
    Ref<Object> img_lock, releaseEffect, releaseLine, RecoverSkill;
    Ref<Text> txt_tip, txt_cd, accumulateTXT, goldText;

    FIELDS(SkillReleaseItem, img_icon, img_CDProgess, img_icon_release, img_lock, releaseEffect, releaseLine,
           RecoverSkill, txt_tip, txt_cd, accumulateTXT, goldText);
};
REGISTER_COMPONENT(SkillReleaseItem);
