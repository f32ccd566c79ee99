#pragma once

#include <array>
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "menu/campaign/LevelWaves.h"
#include "online/ranking/pages/LevelRankingPanel.h"
#include "online/ranking/pages/RankingDesc.h"
#include "ui/pages/BaseWindow.h"

struct Levels;

/// A level before it is played: its versions, the conditions for its stars, and its enemies. The button
/// begins the battle.
class ChapterConfirmView final : public BaseWindow {
public:
    static void Open(const Levels& level);

    void Show(const Levels& level);
    /// Shows a version of the level: 0 normal, 1 hard, 2 nightmare.
    void OnDiffcultyClick(int tab);
    /// Shows a page: 0 the level, 1 its ranking.
    void SetInfoPage(int page);
    void OnStartClick();
    /// The start button, for the tutorial.
    RectTransform* Confirm() const { return startBtn->GetObject().Rect(); }

    OPERATIONS(ChapterConfirmView, Confirm, OnStartClick);

    void OnCreate() override;
    void ShowExample(std::string_view which) override;

private:
    void Init(const Levels& level);
    void ShowConditions();
    void ShowEnemies();
    void MatchHeight(int portraits);
    void MatchDiffcultyTag();
    void MatchDiffcultySelect();
    static bool CanPay();
    void ShowPrice();
    void OnLeafChange(int page, bool isOn);
    void OpenRanking();
    void BeginBattle();

    const Levels* mission = nullptr;
    std::array<const Levels*, 3> versions = {};
    int curTagPage = 0;
    bool isStarting = false;

    Ref<Text> title;
    Ref<RectTransform> window;
    Ref<Image> panel;
    Ref<Object> levelInfo;
    Ref<LevelRankingPanel> levelRankingPanel;
    Ref<RankingDesc> rankingDesc;
    Ref<Toggle> tab_level;
    Ref<Toggle> tab_ranking;
    Ref<Object> conditions;
    Ref<Text> waveNum;
    Ref<Text> fightValue;
    Ref<Object> portraits;
    Ref<Text> powerCost;
    Ref<Button> startBtn;
    Ref<Button> closeBtn;
    Ref<Object> difficulties;

    FIELDS(ChapterConfirmView, title, window, panel, levelInfo, levelRankingPanel, rankingDesc, tab_level,
           tab_ranking, conditions, waveNum, fightValue, portraits, powerCost, startBtn, closeBtn,
           difficulties);
};
REGISTER_COMPONENT(ChapterConfirmView);
