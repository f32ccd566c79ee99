#include "battle/modes/loadout/TrapEditView.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/modes/rules/GameModeBase.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/DemoMap.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/cards/TrapCell.h"
#include "ui/motion/Flourish.h"

namespace {

constexpr float CellFlightSeconds = 0.25f;

}  // namespace

// ---- Opening and closing

void TrapEditView::OnCreate() {
    BaseWindow::OnCreate();
    startBtn->onClick.Listen(*this, [this] { OnStartClick(); });
    closeBtn->onClick.Listen(*this, &TrapEditView::ClosePage);
    list->fill = [this](Object& cell, int index) { FillCard(cell, index); };
    Object& slots = bottom->GetObject();
    for (std::size_t slot = 0; slot < slots.ChildCount(); ++slot)
        slots.Child(slot).Get<Button>().onClick.Listen(*this, [this, slot] { OnSlotClick(slot); });
}

void TrapEditView::OnShow() {
    if (!isInit) {
        isInit = true;
        if (const Levels* level = MapController::Instance().missionData)
            levelTryTrapDatas = TrapLoadout::DrawOffers(*level);
        tryTrapVideo.resize(levelTryTrapDatas.size());
    }
    loadout.MatchLimit();
    cards = TrapLoadout::SortedCards();
    if (selectTrap == TrapType::Count && !cards.empty()) selectTrap = cards.front();
    Refresh();
}

void TrapEditView::OnClose() {
    PlayerData::Instance().Save();
    BaseWindow::OnClose();
    RedDotSystem::Instance().UpdateRedDotState("Game_TrapSelect_Root");
}

void TrapEditView::ClosePage() {
    HideNextFrame();
    EventCenter::Broadcast(UIEvent::REFRESH_EQUIP_TRAP);
}

Routine TrapEditView::HideNextFrame() {
    co_await NextFrame();
    Hide();
}

void TrapEditView::OnStartClick() {
    if (GameModeBase::Current().CanStart())
        ClosePage();  // else the start is refused, and the player goes on choosing
    EventCenter::Broadcast(UIEvent::GAME_START);
}

// ---- What it shows

void TrapEditView::Refresh() {
    list->Show(static_cast<int>(levelTryTrapDatas.size() + cards.size()));
    bottom->InitList();
    ShowSelectTrap();
}

/// Fills the card at `index`. Lent traps come before the player's own.
void TrapEditView::FillCard(Object& object, int index) {
    const DataManager& tables = DataManager::Instance();
    const PlayerData& player = PlayerData::Instance();
    const auto place = static_cast<std::size_t>(index);
    const std::size_t offers = levelTryTrapDatas.size();
    TrapCell& cell = object.Get<TrapCell>();
    Button& button = object.Get<Button>();
    button.onClick = {};
    if (place < offers) {
        const auto& [trap, level, quality] = levelTryTrapDatas[place];
        cell.ShowWithLevel(*tables.GetTrapSheetByType(trap), quality, level);
        cell.ShowVideoTry(true);
        cell.ShowVideo(!tryTrapVideo[place]);
        cell.ShowEquip(GameManager::Instance().TrapHasTry(trap));
        button.onClick.Listen(*this, [this, place] { OnTryTrapClick(place); });
    } else {
        const TrapType trap = cards[place - offers];
        cell.ShowWithLevel(*tables.GetTrapSheetByType(trap), player.GetCardQuality(trap),
                           player.GetTrapLv(trap));
        cell.ShowEquip(TrapLoadout::IsEquipped(trap));
        cell.ShowNew(TrapLoadout::IsNew(trap) && !currentDemoMap);
        cell.ShowSelect(trap == selectTrap);
        button.onClick.Listen(*this, [this, trap] { OnCardClick(trap); });
    }
}

Object* TrapEditView::GetCardCell(TrapType trap) {
    list->ScrollToCell(IndexOf(trap));
    return list->FindCell(IndexOf(trap));
}

int TrapEditView::IndexOf(TrapType trap) const {
    std::ptrdiff_t index = 0;
    if (const auto own = std::ranges::find(cards, trap); own != cards.end())
        index = std::ssize(levelTryTrapDatas) + (own - cards.begin());
    else if (const TrapLoadout::TryTrapData* offer = FindOffer(trap))
        index = offer - levelTryTrapDatas.data();
    return static_cast<int>(index);
}

void TrapEditView::ShowSelectTrap() {
    const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(selectTrap);
    if (!row) return;
    const PlayerData& player = PlayerData::Instance();
    const TrapLoadout::TryTrapData* lent = FindOffer(selectTrap);
    const std::string name = Tools::GetLanguageText(*row, "trapName");
    nameText->SetText(name);
    descText->SetText(Tools::GetLanguageText(*row, "trapDescription"));
    card->ShowWithLevel(*row, lent ? lent->quality : player.GetCardQuality(selectTrap),
                        lent ? lent->level : player.GetTrapLv(selectTrap));
    if (lent && GameManager::Instance().TrapHasTry(selectTrap))
        card->SetTrapLevelString(Tools::FormatLevel(lent->level) + "/" +
                                 std::to_string(player.GetCardMaxLv(selectTrap)));
    card->ShowName();
    const int held = player.GetCardCount(selectTrap);
    const int needed = CalcUtility::GetCardUpGradeConsume(selectTrap);
    const bool canGrow = !lent && needed > 0 && needed != CalcUtility::NeverAffordable;
    if (canGrow) card->SetProgress(held, needed);
    videoPlayPanel->PlayVideo(row->path);
    ShowGear(row->id);
}

/// Shows the equipment in use that makes this trap stronger.
void TrapEditView::ShowGear(int trapRow) {
    Tools::HideAllChildren(*equipsBg);
    std::size_t shown = 0;
    for (const auto& [id, item] : PlayerData::Instance().data.curEquip) {
        const Equipment* row = PlayerData::GetEquipmentByEquipId(item->Id);
        if (!row || row->DestationTrap != trapRow || item->Quality <= QualityState::Blue) continue;
        if (shown == equipsBg->ChildCount()) break;
        Object& place = equipsBg->Child(shown++);
        place.SetActive(true);
        place.Get<Image>().SetSprite("treasure/equipment/" + std::to_string(row->id));
    }
    noAddtion->SetActive(shown == 0);
}

const TrapLoadout::TryTrapData* TrapEditView::FindOffer(TrapType trap) const {
    const auto found = std::ranges::find(levelTryTrapDatas, trap, &TrapLoadout::TryTrapData::trapType);
    return found == levelTryTrapDatas.end() ? nullptr : &*found;
}

// ---- Choosing

void TrapEditView::OnCardClick(TrapType trap) {
    selectTrap = trap;
    const bool hasChanged = loadout.Toggle(trap);
    TrapLoadout::MarkSeen(trap);
    Refresh();
    hasChanged ? FlyIntoSlot(trap) : PointAtFullSlots();
    GameManager& game = GameManager::Instance();
    const bool isFirstLevel = game.mission == DataManager::Instance().GetRowDataList<Levels>().front().id;
    if (hasChanged && isFirstLevel && game.GetGuideType() == GuideType::Card) game.MatchGuide();
}

void TrapEditView::OnTryTrapClick(std::size_t offer) {
    selectTrap = levelTryTrapDatas[offer].trapType;
    if (tryTrapVideo[offer]) {
        const bool hasChanged = loadout.Toggle(levelTryTrapDatas[offer]);
        Refresh();
        return hasChanged ? FlyIntoSlot(selectTrap) : PointAtFullSlots();
    }
    Refresh();
    SocialManager::Instance().RewardAdCheckTicket(
        [page = Ref(this), offer](bool isOver) {
            if (!page || !isOver) return;
            page->tryTrapVideo[offer] = true;
            page->loadout.Toggle(page->levelTryTrapDatas[offer]);
            page->Refresh();
        },
        DTLogEvent::RewardADScene::tryTrap.name);
}

void TrapEditView::OnSlotClick(std::size_t slot) {
    std::vector<TrapType>& own = PlayerData::Instance().data.equipTraps;
    const auto& lent = GameManager::Instance().tryTrapDatas;
    if (slot >= static_cast<std::size_t>(loadout.equipTrapMax) || slot >= own.size() + lent.size()) return;
    if (slot < own.size()) {
        selectTrap = own[slot];
        loadout.Toggle(selectTrap);
    } else {
        const TrapLoadout::TryTrapData taken = lent[slot - own.size()];
        selectTrap = taken.trapType;
        loadout.Toggle(taken);
    }
    Refresh();
    if (Object* cell = list->FindCell(IndexOf(selectTrap)))
        FlyIn(*cell, bottom->GetObject().Child(slot).Position(), CellFlightSeconds);
}

/// Lets the trap fly from its card into its slot, unless it has just been taken out.
void TrapEditView::FlyIntoSlot(TrapType trap) {
    const std::vector<TrapType>& own = PlayerData::Instance().data.equipTraps;
    const bool isLent = GameManager::Instance().TrapHasTry(trap);
    const Object* cell = list->FindCell(IndexOf(trap));
    if (!cell || (!isLent && !TrapLoadout::IsEquipped(trap))) return;
    const std::size_t last = own.size() + (isLent ? GameManager::Instance().tryTrapDatas.size() : 0) - 1;
    FlyIn(bottom->GetObject().Child(last), cell->Position(), CellFlightSeconds);
}

/// One of them has to be taken out before another trap can come along.
void TrapEditView::PointAtFullSlots() {
    Bump(bottom->GetObject(), 1.12f, 0.4f);
}
