#include "menu/campaign/ChapterConfirmView.h"

#include <ranges>
#include <string>

#include "battle/modes/rules/AbandonedBattle.h"
#include "battle/modes/rules/BattleReports.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/boot/GameLoader.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Random.h"
#include "engine/puppet/Puppet.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "online/ranking/RankingSystem.h"
#include "ui/UIEvent.h"
#include "ui/common/LoadingView.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

namespace {

constexpr int PortraitsPerRow = 5;
constexpr int MostPortraits = 3 * PortraitsPerRow;
constexpr float PortraitHeight = 170.0f;
constexpr float HeightWithoutPortraits = 1004.0f;  // of the panel
constexpr float AbovePanel = 262.0f;               // room for the ribbon and the tabs

struct VersionLook {
    std::string_view panel;
    std::string_view flap;
};
constexpr VersionLook VersionLooks[] = {
    {"panel", "flap_normal"}, {"panel_hard", "flap_hard"}, {"panel_nightmare", "flap_nightmare"}};

std::string PieceOf(std::string_view name) {
    return "interface/kit/" + std::string(name);
}

bool IsTargetPicked() {
    const PlayerData& player = PlayerData::Instance();
    return player.IsUnlockSkill(player.GetCurRoleType(), SkillType::FindSmallEnemy);
}

/// Plays one of the figure's two attacks, or the only one that it has.
void ShowOff(Puppet& figure) {
    const bool isFirst = Tools::RandomNum(1, 3) == 1;
    const PuppetClip* clip = figure.FindClip(isFirst ? "attack" : "skill");
    if (!clip) clip = figure.FindClip(isFirst ? "skill" : "attack");
    if (clip) figure.Play(clip, PlayMode::Once);
    figure.Queue("await");
}

void ShowEnemyPortrait(Object& slot, const EnemyKind& kind) {
    slot.Get<Image>().SetSprite(PieceOf(kind.isBoss ? "cell_gold" : "cell_grey"));
    slot.GetChild("small_tag").SetActive(IsTargetPicked() && kind.type == AllAbility::SmallUnit);
    Puppet& figure = slot.Get<Puppet>("figure");
    figure.GetObject().SetActive(figure.SetFigure(PathDefine::GetUnitSpinePath(kind.type)));
    figure.SetSkin(DataManager::Instance().GetUnitSheetByType(kind.type)->spineSkin);
    figure.Play("await");
    slot.Get<Button>().onClick.ListenAnew(figure, [&figure] { ShowOff(figure); });
}

}  // namespace

void ChapterConfirmView::Open(const Levels& level) {
    GUIManager::Instance().ShowUI<ChapterConfirmView>([&level](ChapterConfirmView& page) {
        page.Show(level);
        GameManager::Instance().MatchGuide();
    });
}

void ChapterConfirmView::OnCreate() {
    BaseWindow::OnCreate();
    levelRankingPanel->rankingDesc = rankingDesc;
    powerCost->SetText("−" + std::to_string(Globality::GamePowerCost));
    EventCenter::AddListener(UIEvent::POWER_CHANGE, this, &ChapterConfirmView::ShowPrice);
    closeBtn->onClick.Listen(*this, &ChapterConfirmView::Hide);
    startBtn->onClick.Listen(*this, &ChapterConfirmView::OnStartClick);
    tab_level->onChange.Listen(*this, &ChapterConfirmView::OnLeafChange, 0);
    tab_ranking->onChange.Listen(*this, &ChapterConfirmView::OnLeafChange, 1);
    for (std::size_t i = 0; i < versions.size(); ++i)
        difficulties->Child(i).Get<Button>().onClick.Listen(*this, &ChapterConfirmView::OnDiffcultyClick,
                                                            static_cast<int>(i));
}

void ChapterConfirmView::ShowExample(std::string_view) {
    Show(Campaign::GetNextLevel());
}

void ChapterConfirmView::Show(const Levels& level) {
    versions = Campaign::VersionsOf(level);
    Init(level);
}

// ---- What the level is

void ChapterConfirmView::Init(const Levels& level) {
    mission = &level;
    title->SetText(Campaign::TitleOf(level));
    fightValue->SetText(Campaign::RecommendedPower(level));
    ShowConditions();
    ShowEnemies();
    MatchDiffcultyTag();
    MatchDiffcultySelect();
    ShowPrice();
    tab_level->SetOn(true);
}

/// Marks as many conditions as stars were earned, from the first on. The save doesn't know which ones were
/// met.
void ChapterConfirmView::ShowConditions() {
    const int earned = Campaign::StarsOf(mission->id);
    const int ids[] = {mission->star1, mission->star2, mission->star3};
    FillRows(*conditions, ids, [earned](Object& line, int id, int index) {
        const auto* row = DataManager::Instance().GetData<LevelVictoryConditions>(id);
        line.Get<Text>("Text").SetText(row ? Tools::GetLanguageText(*row, "desc") : "");
        line.GetChild("StarOn").SetActive(index < earned);
        line.GetChild("Done").SetActive(index < earned);
    });
}

void ChapterConfirmView::ShowEnemies() {
    const LevelWaves waves = LevelWaves::Of(*mission);
    waveNum->SetText(waves.count);
    if (IsTargetPicked()) {
        std::vector<UnitType> kinds;
        for (const EnemyKind& kind : waves.enemies)
            kinds.push_back(kind.type);
        AllAbility::GenRamdomSmallUnit(kinds);
    }
    const auto shown = waves.enemies | std::views::take(MostPortraits);
    FillRows(*portraits, shown, ShowEnemyPortrait);
    MatchHeight(static_cast<int>(shown.size()));
}

void ChapterConfirmView::MatchHeight(int portraitCount) {
    const int rows = (portraitCount + PortraitsPerRow - 1) / PortraitsPerRow;
    window->SetHeight(AbovePanel + HeightWithoutPortraits + PortraitHeight * static_cast<float>(rows));
}

// ---- Its versions

/// Shows a flap for each version. A level without harder versions has no flaps.
void ChapterConfirmView::MatchDiffcultyTag() {
    difficulties->SetActive(versions[1] || versions[2]);
    for (std::size_t i = 0; i < versions.size(); ++i) {
        Object& flap = difficulties->Child(i);
        flap.SetActive(versions[i] != nullptr);
        if (!versions[i]) continue;
        const bool isLocked = !Campaign::IsVersionOpen(*versions[i]);
        flap.GetChild("Lock").SetActive(isLocked);
        flap.Get<RectTransform>("Icon").SetAnchoredPosition({-4.0f, isLocked ? 29.0f : 0.0f});
    }
}

void ChapterConfirmView::MatchDiffcultySelect() {
    for (std::size_t i = 0; i < versions.size(); ++i) {
        const bool isShown = versions[i] == mission;
        Object& flap = difficulties->Child(i);
        flap.Get<Image>().SetSprite(PieceOf(VersionLooks[i].flap) + (isShown ? "_on" : "_off"));
        flap.Rect()->SetWidth(isShown ? 118.0f : 112.0f);
        if (isShown) panel->SetSprite(PieceOf(VersionLooks[i].panel));
    }
}

void ChapterConfirmView::OnDiffcultyClick(int tab) {
    const Levels* version = versions.at(static_cast<std::size_t>(tab));
    if (!version || version == mission) return;
    if (!Campaign::IsVersionOpen(*version))
        return GUIManager::Instance().ShowTipViewByI2("Chapter_DifficultyTip");
    Init(*version);
    DriftIn(difficulties->Child(static_cast<std::size_t>(tab)), {-40.0f, 0.0f}, 0.12f, 0.0f);
    for (std::size_t i = 0; i < portraits->ChildCount(); ++i)
        FlipIn(portraits->Child(i), 0.15f, 0.04f * static_cast<float>(i));
}

void ChapterConfirmView::OnLeafChange(int page, bool isOn) {
    if (isOn) SetInfoPage(page);
}

void ChapterConfirmView::SetInfoPage(int page) {
    if (page == curTagPage) return;
    curTagPage = page;
    levelInfo->SetActive(page == 0);
    levelRankingPanel->GetObject().SetActive(page == 1);
    if (page == 1) OpenRanking();
}

/// Shows the ranking, for which the player must be signed in. Without signing in, the page stays empty.
void ChapterConfirmView::OpenRanking() {
    if (GameManager::Instance().hasLoginGoogle) {
        levelRankingPanel->ShowRanking(mission->id);
        return;
    }
    RankingSystem::SignIn([self = Ref(this)] {
        if (self && self->curTagPage == 1) self->levelRankingPanel->ShowRanking(self->mission->id);
    });
}

// ---- The battle

bool ChapterConfirmView::CanPay() {
    return PlayerData::Instance().data.power >= Globality::GamePowerCost;
}

void ChapterConfirmView::ShowPrice() {
    if (!isStarting) startBtn->LookDisabled(!CanPay());  // the button leaves as it was tapped
}

void ChapterConfirmView::OnStartClick() {
    if (isStarting) return;  // the tap of a second finger
    if (!CanPay()) return GUIManager::Instance().ShowUI(UIName::PowerView);
    isStarting = true;
    PlayerData::Instance().data.IAP_LogEventData.lastLevel = mission->id;
    BeginBattle();
    GameManager::Instance().MatchGuide();
    AchievementSystem::ResetAllInnerTempData();
}

/// Spends the stamina and begins the battle.
void ChapterConfirmView::BeginBattle() {
    GameManager& game = GameManager::Instance();
    PlayerData& player = PlayerData::Instance();
    game.gameMode = GameMode::Mission;
    game.mission = mission->id;
    player.MinusPower(Globality::GamePowerCost, DTLogEvent::power_spend_source::enterGame,
                      {std::to_string(mission->id)});
    player.Save();
    AbandonedBattle::Begin(*mission);
    ReportLevelBegin(*mission);
    LoadingView::LeadTo(SceneName::GameScene);
}
