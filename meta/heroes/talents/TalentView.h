#pragma once

#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/heroes/talents/TalentTree.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// The talent tab: shelves of talents, which are unlocked from the bottom up, and below them the selected
/// talent.
class TalentView final : public BaseWindow, public Uncovered {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override { InitList(); }

    // The tutorial points at these.
    Ref<Object> SpBg;
    Ref<Button> StudyBtn;
    Ref<Object> ProgressNumBg;

private:
    void InitList();
    void InitItem(Object& item, const TalentTree::Row& talent);
    void ShowGate();
    void ShowDesc();
    void Select(const TalentTree::Row* talent);
    void SelectInHighestLine();
    void SelectNextUnfinished();
    void ScrollToSelected(float seconds);
    /// Lets the point or the gem fly from its counter into the selected talent.
    void FlyIntoSelected(bool isPoint);
    void OnStudyBtnClick();
    void Study();
    void ConfirmReset();
    void DoReset();

    std::vector<TalentTree::Line> lines;
    const TalentTree::Row* selectTalent = nullptr;
    Ref<Object> selectedItem;
    std::optional<std::size_t> shownGate;  // the index of the first locked shelf
    Ref<Image> fruit;
    Ref<ScrollView> list;
    Ref<Object> shelves, gate, bottomItem;
    Ref<Slider> gateBar, levelBar;
    Ref<Text> progressNum, talentName, talentDesc;
    Ref<Button> resetBtn;

    FIELDS(TalentView, SpBg, StudyBtn, ProgressNumBg, list, shelves, gate, bottomItem, gateBar, levelBar,
           progressNum, talentName, talentDesc, resetBtn, fruit);
};
REGISTER_COMPONENT(TalentView);
