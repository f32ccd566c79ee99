#include "battle/modes/hud/GameView.h"

#include <algorithm>

#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/waves/GameWaveList.h"
#include "battle/modes/hud/ModePanel.h"
#include "battle/modes/loadout/TrapEditView.h"
#include "battle/modes/rules/BattleReports.h"
#include "battle/modes/rules/GameModeBase.h"
#include "battle/modes/skills/SkillReleaseItem.h"
#include "battle/traps/Trap.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Template.h"
#include "engine/system/Input.h"
#include "engine/time/Tween.h"
#include "ui/UIEvent.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr float RefreshSeconds = 0.3f;  // of real time, between looks at hearts and waves
constexpr int HandTimes = 2;            // by then the player knows the button
constexpr int CalmWaves = 2;            // waves of the very first level without the pointing hand

GameManager& Game() {
    return GameManager::Instance();
}

bool IsFirstLessonsLevel() {
    const std::vector<GuideLevels>& lessons = DataManager::Instance().GetRowDataList<GuideLevels>();
    return !lessons.empty() && Game().mission == lessons.front().id;
}

/// Tells whether this is the campaign's level of that number, counted from 1 in the order of the sheet.
bool IsLevel(std::size_t number) {
    const std::vector<Levels>& levels = DataManager::Instance().GetRowDataList<Levels>();
    return number <= levels.size() && Game().mission == levels[number - 1].id;
}

void FillBar(RectTransform& bar, int part, int whole) {
    bar.GetObject().SetActive(part > 0);
    bar.SetAnchors({0.0f, 0.0f},
                   {Clamp01(static_cast<float>(part) / static_cast<float>(std::max(whole, 1))), 1.0f});
}

/// Begins the lesson about skills, in the first campaign battle after the lesson about heroes.
void BeginSkillLesson() {
    PlayerData& player = PlayerData::Instance();
    if (Game().gameMode != GameMode::Mission || !std::exchange(player.data.needRoleGameGuide, false)) return;
    player.Save();
    GuideView::Begin(GuideType::RoleGame);
}

/// Returns a random offset. The generator is its own, so that effects don't change what the battle draws.
Vec2 Scatter() {
    static Random random;
    return {random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)};
}

}  // namespace

// ---- Opening

void GameView::OnCreate() {
    BaseWindow::OnCreate();
    fightBtn->onClick.Listen(*this, [this] { OnNextWaveClick(); });
    nextWaveButton->onClick.Listen(*this, &GameView::OnNextWaveClick);
    StartBtn->onClick.Listen(*this, [this] { OnStartBtnClick(); });
    trapEditBtn->onClick.Listen(*this, [this] { OpenTrapEditView(); });
    speedBtn->onClick.Listen(*this, [this] { OnSpeedBtnClick(); });
    pauseBtn->onClick.Listen(*this, [this] { DoGamePause(); });
    settingBtn->onClick.Listen(*this, [this] { OpenSettings(); });
    trapBtn->onClick.Listen(*this, [this] { OnTrapBtnClick(); });
    for (const Ref<Button>& button :
         {fightBtn, nextWaveButton, StartBtn, speedBtn, pauseBtn, settingBtn, trapBtn})
        button->onClick.Listen(*this, &GameView::OnScreenTouch);
    EventCenter::AddListener(UIEvent::BEFORE_FIRST_BUILD_TRAP, this, &GameView::OnBeforeFirstBuildTrap);
    EventCenter::AddListener(UIEvent::FIRST_BUILD_TRAP, this, &GameView::OnHideBuildTrap);
    EventCenter::AddListener(UIEvent::GAME_START, this, &GameView::OnStartBtnClick);
}

void GameView::OnDestroy() {
    EventCenter::RemoveListener(UIEvent::BEFORE_FIRST_BUILD_TRAP, this, &GameView::OnBeforeFirstBuildTrap);
    EventCenter::RemoveListener(UIEvent::FIRST_BUILD_TRAP, this, &GameView::OnHideBuildTrap);
    EventCenter::RemoveListener(UIEvent::GAME_START, this, &GameView::OnStartBtnClick);
}

void GameView::OnStart() {
    for (Object* hidden : {&*topUI, &*bottomUI, &*handAnim, &*pauseText, &*hurtRedBorder, &*uiGoldFly})
        hidden->SetActive(false);
    ShowSpeed();
    ShowPause();
    InitWaveList();
    InitTrapList();
    CountPlay(Game().mission);
}

/// Waits for the level, which is read behind the loading page after this page was opened.
Routine GameView::InitWaveList() {
    MapController& battle = MapController::Instance();
    co_await Until([&] { return battle.gameModeControl != nullptr; });
    lastHeart = Game().Heart();
    InitMode(*battle.gameModeControl);
    settingBtn->GetObject().SetActive(!(Game().isGuide && IsFirstLessonsLevel()));  // it can't be left
    BeginSkillLesson();
    RefreshValues();
    co_await Until([&] { return battle.waveMax != 0; });
    waveList->Init();
    waveList->onRage += {this, &GameView::FlyGold};
    waveList->onMarch += {this, &GameView::HideNextWavePopup};
    waveList->OnWaveStart += {this, &GameView::HideNextWavePopup};  // the next march may wait for a map piece
    waveList->OnWaveStart += {battle.cameraMove, &CameraMove::OnWaveStart};
    waveRail->Init(*waveList, *wavePopup);
    ShowWaves();
}

void GameView::InitMode(const GameModeBase& mode) {
    const std::string name = mode.LevelName();
    namePlate->SetActive(!name.empty());
    nameText->SetText(name);
    if (mode.HudPanel().empty()) return;
    modePanel = Instantiate(mode.HudPanel(), &GetObject()).Find<ModePanel>();
    modePanel->InitUI(*this);
}

void GameView::HideLoadout() {
    trapEditBtn->GetObject().SetActive(false);
    trapBtn->GetObject().SetActive(false);
    RectTransform& start = *StartBtn->GetObject().Rect();
    start.SetAnchoredPosition({0.0f, start.AnchoredPosition().y});
}

void GameView::OnScreenTouch() {
    descPanel->GetObject().SetActive(false);
    if (modePanel) modePanel->OnScreenTouch();
}

void GameView::OpenTrapEditView() {
    CenterMenu->SetActive(false);
    GUIManager::Instance().ShowUI<TrapEditView>([this](TrapEditView& page) {
        page.CloseTickCallBack += {this, [this] {
                                       CenterMenu->SetActive(Game().GameState() == GameStateStruct::Waiting);
                                       InitTrapList();
                                   }};
        if (IsLevel(2) && !PlayerData::Instance().data.hasRoleGuide) Game().MatchGuide();
    });
}

// ---- The traps that were taken along

void GameView::InitTrapList() {
    descPanel->GetObject().SetActive(false);
    const std::vector<TrapType>& traps = PlayerData::Instance().data.equipTraps;
    for (std::size_t i = 0; i < trapList->ChildCount(); ++i) {
        Object& item = trapList->Child(i);
        const TrapSheet* row =
            i < traps.size() ? DataManager::Instance().GetTrapSheetByType(traps[i]) : nullptr;
        item.SetActive(row != nullptr);
        if (!row) continue;
        Tools::UpdateTrapSpine(*row, item.Get<Puppet>("trap"));
        Button& button = item.Get<Button>();
        button.onClick = {};
        button.onClick.Listen(*this, [this, &item, row] { OnTrapItemClick(item, *row); });
    }
}

void GameView::OnTrapBtnClick() {
    trapList->SetActive(!trapList->IsActiveSelf());
}

void GameView::OnTrapItemClick(const Object& item, const TrapSheet& row) {
    if (lastTrapItem != &item) SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
    lastTrapItem = &item;
    descPanel->Show(item, row);
}

// ---- What it shows

void GameView::OnFrame() {
    PauseWhenLeft();
    const float realSeconds = Time().realDelta;
    valueRefreshTimeCount += realSeconds;
    if (valueRefreshTimeCount > RefreshSeconds) {
        valueRefreshTimeCount -= RefreshSeconds;
        RefreshValues();
    }
    if (curDisplayBD != Game().bloodStone) {
        curDisplayBD = CountTowards(curDisplayBD, Game().bloodStone, realSeconds);
        goldNum->SetText(curDisplayBD);
    }
    ShowClock();
    ShowPause();
    wavePopupBar->SetValue(1.0f - waveList->WaveShare());
}

void GameView::ShowClock() {
    const GameModeBase* mode = MapController::Instance().gameModeControl.get();
    const std::int64_t second = mode ? Truncate64(mode->ShowTimeNum()) : 0;
    if (std::exchange(shownSecond, second) != second) timeText->SetText(Tools::FormatTime(second * 1000));
}

std::int64_t GameView::CountTowards(std::int64_t shown, std::int64_t target, float realSeconds) {
    const std::int64_t gap = target - shown;
    if (gap == 0) return shown;
    const std::int64_t step = Truncate64(realSeconds * 10.0f * static_cast<float>(gap));
    return shown +
           (gap > 0 ? std::clamp<std::int64_t>(step, 1, gap) : std::clamp<std::int64_t>(step, gap, -1));
}

void GameView::RefreshValues() {
    ShowHearts();
    ShowWaves();
}

/// Shows the hearts. The bar is full with the hearts that the battle began with.
void GameView::ShowHearts() {
    const int hearts = Game().Heart();
    heartNum->SetText(std::to_string(hearts) + "/" + std::to_string(AllAbility::Heart()));
    FillBar(*heartBar, hearts, AllAbility::Heart());
    if (hearts < lastHeart) FlashBorder();
    lastHeart = hearts;
}

void GameView::FlashBorder() {
    WidgetGroup& border = hurtRedBorder->Get<WidgetGroup>();
    KillTweensOf(*hurtRedBorder);
    hurtRedBorder->SetActive(true);
    ValueTo<float>(&border, 1.0f, 0.0f, 0.6f, [&border](float alpha) {
        border.alpha = alpha;
    }).OnDone([this] {
          hurtRedBorder->SetActive(false);
      }).InRealTime();
}

void GameView::ShowWaves() {
    const MapController& battle = MapController::Instance();
    waveNum->SetText(std::to_string(battle.waveNum) + "/" + std::to_string(battle.waveMax));
    FillBar(*waveBar, battle.waveNum, battle.waveMax);
    if (battle.waveMax > 0 && battle.waveNum >= battle.waveMax) fightBtn->SetInteractable(false);
}

// ---- The battle begins

void GameView::OnStartBtnClick() {
    if (Game().GameState() != GameStateStruct::Waiting) return;
    if (!GameModeBase::Current().CanStart())
        return GUIManager::Instance().ShowTipViewByI2("Tips_NoEquipTraps");
    SoundManager::Instance().PlaySound(SoundDefine::warcry);
    Game().SetGameState(GameStateStruct::Gaming);
    CenterMenu->SetActive(false);
    OnHideBuildTrap();
    topUI->SetActive(true);
    bottomUI->SetActive(true);
    MapController::Instance().cameraMove->ViewTheWay();
    waveList->DoPlay();
    fightButtonCooling.Stop();
    fightButtonCooling = CoolFightButton();
    if (!IsLevel(3)) Game().MatchGuide();  // the third level's lesson has no step for the start
    MapController::Instance().gameModeControl->OnGameStart();
}

void GameView::OnHideBuildTrap() {
    if (!trapEditBtn->GetObject().IsActiveSelf()) return;
    trapEditBtn->GetObject().SetActive(false);
    ReportLoadout();
    OnBeforeFirstBuildTrap();
}

void GameView::OnBeforeFirstBuildTrap() {
    if (!hasLogStart) ReportLevelStart();
    hasLogStart = true;
}

// ---- Waves

void GameView::OnNextWaveClick() {
    if (Game().GameState() == GameStateStruct::Waiting) return OnStartBtnClick();
    if (Game().GameState() != GameStateStruct::Gaming) return;
    fightButtonCooling.Stop();
    fightButtonCooling = CoolFightButton();
    const MapController& battle = MapController::Instance();
    if (battle.waveNum < battle.waveMax) waveList->CallNextWave();
}

Routine GameView::CoolFightButton() {
    fightBtn->SetInteractable(false);
    co_await GameSeconds(static_cast<float>(Globality::FightBtnDelayTime) / 1000.0f);
    const MapController& battle = MapController::Instance();
    if (Game().GameState() == GameStateStruct::Gaming && battle.waveNum < battle.waveMax)
        fightBtn->SetInteractable(true);
}

/// Lets blood stones jump out of the button and gather at the counter.
void GameView::FlyGold() {
    uiGoldFly->SetActive(true);
    const Vec2 counter = goldNum->GetObject().Position();
    for (std::size_t i = 0; i < uiGoldFly->ChildCount(); ++i) {
        Object& stone = uiGoldFly->Child(i);
        KillTweensOf(stone);
        stone.SetActive(true);
        stone.SetPosition(uiGoldFly->Position());
        InSequence({MoveTo(stone, uiGoldFly->Position() + Scatter(), 0.2f),
                    MoveTo(stone, counter, 0.5f).Ease(Easing::InOutQuad).Delay(0.2f),
                    After(stone, 0.0f, [&stone] { stone.SetActive(false); })})
            .InRealTime();
    }
}

void GameView::ShowNextWavePopup() {
    if (Game().GameState() != GameStateStruct::Gaming || wavePopup->IsActiveSelf()) return;
    KillTweensOf(*wavePopupBlock);
    wavePopupBlock->SetActive(true);
    wavePopup->SetActive(true);
    if (IsFirstLessonsLevel() && MapController::Instance().waveNum <= CalmWaves) return;
    handAnim->SetActive(++handAnimCount <= HandTimes && !Game().isGuide);
}

void GameView::HideNextWavePopup() {
    if (!wavePopup->IsActiveSelf()) return;
    wavePopup->SetActive(false);
    handAnim->SetActive(false);
    After(*wavePopupBlock, 0.5f, [this] { wavePopupBlock->SetActive(false); });
}

// ---- For the tutorial

void GameView::DoNextWavePopupInGuide(std::string_view) {
    OnNextWaveClick();
    for (const TileBase* tile : MapController::Instance().GetField().TrapTiles()) {
        if (Trap* trap = tile->InstalledTrap.Get()) trap->curCoolDown = trap->trapData.coolDown;
    }
}

Object* GameView::Skill1Btn() const {
    Object& first = bottomUI->GetChild("bottomPanel").Child(0);
    return first.Get<SkillReleaseItem>().IsReady() ? &first : nullptr;
}

// ---- Speed and pause

void GameView::OnSpeedBtnClick() {
    using SpeedType = GameManager::SpeedType;
    const SpeedType speed = Game().nowSpeedType;
    const SpeedType fastest = Game().isUnlockSpeedFour ? SpeedType::four : SpeedType::two;
    Game().ChooseSpeed(speed >= fastest ? SpeedType::one
                                        : static_cast<SpeedType>(static_cast<int>(speed) + 1));
    Game().SetPlayerPause(false);
    ShowSpeed();
    ShowPause();
}

void GameView::ShowSpeed() {
    speedText->SetText("×" + std::to_string(Truncate(GameManager::GetSpeedByType(Game().nowSpeedType))));
}

void GameView::DoGamePause() {
    Game().SetPlayerPause(!Game().IsPlayerPause());
    ShowPause();
}

/// The battle stands still behind its settings, and so behind the questions that lie over them.
void GameView::OpenSettings() {
    GUIManager::Instance().ShowUI<BaseWindow>(UIName::SettingViewNew, [this](BaseWindow& page) {
        settingsPause = Game().HoldPause();
        page.CloseTickCallBack += {this, [this] { settingsPause = {}; }};
    });
}

/// Pauses when the player leaves the game, for a call perhaps. Not during a lesson, which would cover the
/// button that ends the pause.
void GameView::PauseWhenLeft() {
    const auto isLeaving = [](const InputEvent& event) { return event.kind == InputKind::Background; };
    if (Game().GameRunning() && !Game().isGuide && std::ranges::any_of(Input::Events(), isLeaving))
        DoGamePause();
}

void GameView::ShowPause() {
    const bool isPaused = Game().IsPlayerPause();
    pauseText->SetActive(isPaused);
    pauseOff->SetActive(isPaused);
    pauseOn->SetActive(!isPaused);
}
