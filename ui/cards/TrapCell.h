#pragma once

#include <string>

#include "data/GameTypes.h"
#include "engine/base/Curve.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct TrapCharacter;
struct TrapSheet;

/// The card of a trap, wherever one is shown. It can also show a trait of a trap, or a pile of card chips.
/// The widgets are `TrapCell` (square) and `TrapCard` (tall). Fill it in this order: content, layout, then
/// texts and marks. Every call takes effect at once, also before the card was first shown.
class TrapCell final : public BaseWindow {
public:
    enum class ShowState {
        Build,
        Upgrade,
        Character,
        CharacterLock,
        OnlyLevel,
        OnlyLevelDown,
        OnlyTrap,
        Empty,
        Shop,
        RewardCard,
        Lock,
        CardItem,
        ChestReward,
        ChallengeBuild,
    };

    /// Returns the term for a grade's name.
    static std::string_view GradeTerm(int grade);

    // ---- Content
    void SetTrap(TrapType trapType, int showGrade);
    void SetTrap(const TrapSheet& row, int showGrade);
    void SetTrapCharacter(const TrapCharacter& row);
    /// Shows a pile of card chips. This sets the layout, too.
    void SetCardChip(const TrapSheet& row, int num);
    /// Sets content, layout and level, as for a card that the player takes into battle.
    void ShowWithLevel(const TrapSheet& row, int showGrade, int level);
    const TrapSheet* Trap() const { return trapSheet; }
    const TrapCharacter* Character() const { return trapCharacter; }
    Image& Borderd() const { return *border; }

    // ---- Layout
    void SetShowState(ShowState state);
    void HideAll();

    // ---- Texts and marks
    void SetRewardCount(std::string text) { rewardText->SetText(std::move(text)); }
    void SetTrapLevelString(std::string text) { levelNum->SetText(std::move(text)); }
    /// `layer` counts from 0. Only cards of the highest grade show it.
    void SetTrapLayer(int layer);
    void SetTrapSkin(int tier);
    /// Shows the figure as it looks with this trait.
    void SetTierBonus(const TrapCharacter& row);
    void ShowSelect(bool isShown) { select_->SetActive(isShown); }
    void ShowVideo(bool isShown) { video->SetActive(isShown); }
    void ShowVideoTry(bool isShown);
    void ShowNew(bool isShown) { newImage->SetActive(isShown); }
    void ShowEquip(bool isShown) { equipImage->SetActive(isShown); }
    void ShowLock() { lockImage->SetActive(true); }
    void ShowName() { nameText->GetObject().SetActive(true); }
    void ShowLevel(int level);
    /// Shows how many copies of the card the player has.
    void ShowProgress();
    /// Fills the bar and shows it.
    void SetProgress(int currentNum, int maxNum);
    void UpdateGradeParticle();
    void StopAllParticle() { cardGradeLightning->GetObject().SetActive(false); }

    void OnFrame() override;

private:
    void ShowGrade(const TrapSheet& row, int shownGrade);
    void ShowCost(int cost, Color affordable);

    const TrapSheet* trapSheet = nullptr;
    const TrapCharacter* trapCharacter = nullptr;
    int grade = 0;
    bool isfull = false;
    float arrowTime = 0.0f;

    std::string frameKind = "cell";
    Curve fullArrowCurve = 0.0f;       // how far it moves up, in hundreds of units
    Curve fullArrowScaleCurve = 0.0f;  // how much wider it gets

    Ref<Image> border, typeTagImage, iconImage, progress;
    Ref<Puppet> icon;
    Ref<ParticleSystem> cardGradeLightning;
    Ref<Text> levelNum, nameText, costNum, rewardText, progressText;
    Ref<Object> layerNode, lockImage, levelTag, costPanel, emptyText, select_, video, newImage, equipImage,
        progessBg;
    Ref<RectTransform> arrow;

    FIELDS(TrapCell, frameKind, fullArrowCurve, fullArrowScaleCurve, border, typeTagImage, iconImage,
           progress, icon, cardGradeLightning, levelNum, nameText, costNum, rewardText, progressText,
           layerNode, lockImage, levelTag, costPanel, emptyText, select_, video, newImage, equipImage,
           progessBg, arrow);
};
REGISTER_COMPONENT(TrapCell);
