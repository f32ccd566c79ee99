/*
 * Fills a card with a trap, a trait or a pile of chips and decides which of its parts are seen.
 * The content calls store the row and write name, cost, picture and frame; SetShowState then hides
 * most parts and turns on those that the table lists for the state. Level, count, progress and
 * marks come last, because HideAll would hide them again. OnFrame moves the arrow while a full bar
 * is shown.
 */
#include "ui/cards/TrapCell.h"

#include <algorithm>
#include <cmath>

#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/time/FrameTime.h"
#include "ui/pages/NodePath.h"

namespace CardParts {

// Each part has a bit of its own, so a layout is one number: Build is 1 + 4 + 8 + 32 + 16 = 61.
enum : unsigned {
    Figure = 1,
    Flat = 2,
    Tag = 4,
    Level = 8,
    Layer = 16,
    Cost = 32,
    Name = 64,
    Count = 128,
    Lock = 256,
    Plus = 512,
    Bar = 1024,
    Slot = 2048
};

struct Layout {
    TrapCell::ShowState state;
    unsigned parts;
};
// Every ShowState needs a row here, because SetShowState reads the row it finds without checking
// for the end of the table.
constexpr Layout Layouts[] = {
    {TrapCell::ShowState::Build, Figure | Tag | Level | Cost | Layer},
    {TrapCell::ShowState::Upgrade, Flat | Name | Cost},
    {TrapCell::ShowState::Character, Flat | Name},
    {TrapCell::ShowState::CharacterLock, Flat | Name | Lock},
    {TrapCell::ShowState::OnlyLevel, Figure | Tag | Level | Layer},
    {TrapCell::ShowState::OnlyLevelDown, Figure | Tag | Level},
    {TrapCell::ShowState::OnlyTrap, Figure | Tag},
    {TrapCell::ShowState::Empty, Plus | Slot},
    {TrapCell::ShowState::Shop, Figure | Tag | Count | Bar},
    {TrapCell::ShowState::RewardCard, Figure | Tag | Count},
    {TrapCell::ShowState::Lock, Lock | Slot},
    {TrapCell::ShowState::CardItem, Figure | Tag | Layer},
    {TrapCell::ShowState::ChestReward, Tag},
    {TrapCell::ShowState::ChallengeBuild, Figure | Tag | Level | Count},
};

}  // namespace CardParts

std::string_view TrapCell::GradeTerm(int grade) {
    constexpr std::string_view terms[] = {"Common_Grade_White", "Common_Grade_Normal", "Common_Grade_Elite",
                                          "Common_Grade_Epic", "Common_Grade_Legend"};
    // A grade outside 0 to 4 takes the nearest term: 7 gives "Common_Grade_Legend".
    return terms[std::clamp(grade, 0, 4)];
}

// ---- Content

void TrapCell::SetTrap(TrapType trapType, int showGrade) {
    const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(trapType);
    if (row) return SetTrap(*row, showGrade);
    LogError("unknown trap " + std::to_string(static_cast<int>(trapType)) + " in " + GetObject().name);
    // Forgets the earlier trap, so that later calls such as ShowProgress do not show its data on
    // the empty card.
    trapSheet = nullptr;
    SetShowState(ShowState::Empty);
}

void TrapCell::SetTrap(const TrapSheet& row, int showGrade) {
    // Must come first: it links the widget's nodes and stores the row and the grade, which
    // SetTrapSkin and UpdateGradeParticle read below.
    ShowGrade(row, showGrade);
    nameText->SetText(Tools::GetLanguageText(row, "trapName"));
    ShowCost(CalcUtility::CalculateTrapCost(DataManager::Instance().GetTrapTypeBySheet(row)), {});
    Tools::UpdateTrapSpine(row, *icon);
    SetTrapSkin(grade);
    icon->GetObject().SetActive(true);
    lockImage->SetActive(false);
    UpdateGradeParticle();
}

void TrapCell::SetTrapCharacter(const TrapCharacter& row) {
    NodePath::LinkNode(*this);
    trapCharacter = &row;
    // A trait has no grade light, so one left from an earlier trap goes out. `trapSheet` stays as
    // it was, and Trap() still returns that trap.
    StopAllParticle();
    nameText->SetText(Tools::GetLanguageText(row, "characterName"));
    ShowCost(CalcUtility::CalculateTrapCharacterCost(row), {1.0f, 0.965f, 0.0f});
    if (const Sprite* picture = FindSprite("icons/trait/" + row.path)) iconImage->sprite = picture;
    iconImage->GetObject().SetActive(true);
    border->SetSprite(PathDefine::GetGradePicture(frameKind, row.characterRank));
}

void TrapCell::SetCardChip(const TrapSheet& row, int num) {
    SetTrap(row, row.cardQuality);
    SetShowState(ShowState::RewardCard);
    // ShowGrade has turned on the sign of the build type. It gives way to the chip sign, so this
    // has to follow SetTrap.
    Tools::HideAllChildren(typeTagImage->GetObject());
    typeTagImage->GetObject().GetChild("chip").SetActive(true);
    SetRewardCount(std::to_string(num));
}

void TrapCell::ShowWithLevel(const TrapSheet& row, int showGrade, int level) {
    SetTrap(row, showGrade);
    SetShowState(ShowState::OnlyLevel);
    // The OnlyLevel layout shows the level tag but leaves its old text, so the level is written
    // afterwards.
    ShowLevel(level);
}

void TrapCell::ShowGrade(const TrapSheet& row, int shownGrade) {
    NodePath::LinkNode(*this);
    trapSheet = &row;
    grade = shownGrade;
    typeTagImage->SetSprite(PathDefine::GetGradePicture("cell", grade));
    Object& tag = typeTagImage->GetObject();
    Tools::HideAllChildren(tag);
    // The build code is used as a child's index, so the order of the tag's children in the widget
    // must match the codes.
    tag.Child(static_cast<std::size_t>(CalcUtility::GetTrapBuildCode(row.buildType))).SetActive(true);
}

void TrapCell::ShowCost(int cost, Color affordable) {
    costNum->SetText(cost);
    // Having exactly the cost is enough. The colour is chosen at this moment and does not follow
    // later changes of `bloodStone`.
    costNum->color = GameManager::Instance().bloodStone >= cost ? affordable : Color{1.0f, 0.0f, 0.0f};
}

// ---- Layout

void TrapCell::HideAll() {
    // Linking here lets a layout be set before any content. The type tag, the frame and the grade
    // light are not hidden here; SetShowState deals with them.
    NodePath::LinkNode(*this);
    for (const Component* part :
         std::initializer_list<const Component*>{&*icon, &*iconImage, &*nameText, &*rewardText})
        part->GetObject().SetActive(false);
    for (const Ref<Object>& part : {costPanel, levelTag, lockImage, emptyText, newImage, equipImage,
                                    progessBg, layerNode, select_, video})
        part->SetActive(false);
}

void TrapCell::SetShowState(ShowState state) {
    HideAll();
    const unsigned parts = std::ranges::find(CardParts::Layouts, state, &CardParts::Layout::state)->parts;
    icon->GetObject().SetActive(parts & CardParts::Figure);
    iconImage->GetObject().SetActive(parts & CardParts::Flat);
    typeTagImage->GetObject().SetActive(parts & CardParts::Tag);
    levelTag->SetActive(parts & CardParts::Level);
    costPanel->SetActive(parts & CardParts::Cost);
    nameText->GetObject().SetActive(parts & CardParts::Name);
    rewardText->GetObject().SetActive(parts & CardParts::Count);
    lockImage->SetActive(parts & CardParts::Lock);
    emptyText->SetActive(parts & CardParts::Plus);
    // These two start at level 1. OnlyLevel and ChallengeBuild show the tag too, but leave the
    // number to the caller.
    if (state == ShowState::Build || state == ShowState::OnlyLevelDown) ShowLevel(1);
    if (parts & CardParts::Bar) ShowProgress();
    if (parts & CardParts::Slot) {
        // An empty or locked place has no grade, so light and frame go. The next SetTrap brings
        // them back through UpdateGradeParticle.
        StopAllParticle();
        border->SetSprite("interface/kit/slot");
    }
    // HideAll has hidden the layer, so it stays hidden without a trap row or when the player lacks
    // the trap.
    if (!trapSheet || !(parts & CardParts::Layer)) return;
    const TrapType trap = DataManager::Instance().GetTrapTypeBySheet(*trapSheet);
    if (PlayerData::Instance().HasTrap(trap)) SetTrapLayer(PlayerData::Instance().GetCardLayer(trap));
}

// ---- Texts and marks

void TrapCell::SetTrapLayer(int layer) {
    // Uses the grade stored by SetTrap. A negative layer hides the mark, and layer 0 reads "1".
    layerNode->SetActive(layer >= 0 && grade >= PlayerData::CurVersionMaxGrade());
    layerNode->Get<Text>("txt").SetText(layer + 1);
}

void TrapCell::SetTrapSkin(int tier) {
    if (trapSheet) Tools::SetTrapSkin(*trapSheet, *icon, tier);
}

void TrapCell::SetTierBonus(const TrapCharacter& row) {
    trapCharacter = &row;
    SetTrapSkin(row.characterRank);
}

void TrapCell::ShowVideoTry(bool isShown) {
    ShowSelect(isShown);
    ShowVideo(isShown);
}

void TrapCell::ShowLevel(int level) {
    levelTag->SetActive(true);
    SetTrapLevelString(Tools::FormatLevel(level));
}

void TrapCell::ShowProgress() {
    constexpr int wholePile = 1111;
    if (trapSheet)
        SetProgress(
            PlayerData::Instance().GetCardCount(DataManager::Instance().GetTrapTypeBySheet(*trapSheet)),
            wholePile);
}

void TrapCell::SetProgress(int currentNum, int maxNum) {
    progessBg->SetActive(true);
    // Testing for full first also avoids a division by zero: 0 of 0 counts as full, while 30 of 40
    // fills 0.75 of the bar.
    isfull = currentNum >= maxNum;
    arrowTime = 0.0f;
    progress->fillAmount = isfull ? 1.0f : static_cast<float>(currentNum) / static_cast<float>(maxNum);
    progress->SetSprite(isfull ? "interface/kit/bar_fill_gold" : "interface/kit/bar_fill");
    progressText->SetText(std::to_string(currentNum) + "/" + std::to_string(maxNum));
    arrow->GetObject().SetActive(isfull);
}

void TrapCell::UpdateGradeParticle() {
    constexpr Color lights[] = {{0.85f, 0.66f, 1.0f}, {1.0f, 0.87f, 0.35f}};  // for grades 3 and 4
    if (!trapSheet) return;
    const bool isLit = grade == 3 || grade == 4;
    // Grade 3 takes the first light and grade 4 the second; the index is only valid for these two.
    // The frame below is set for every grade.
    if (isLit) cardGradeLightning->startColor = {lights[grade - 3], Color{}};
    cardGradeLightning->GetObject().SetActive(isLit);
    border->SetSprite(PathDefine::GetGradePicture(frameKind, grade));
}

void TrapCell::OnFrame() {
    if (!isfull || !progessBg->IsActiveSelf()) return;
    // The time wraps after one second, so both curves are read from 0 to 1 again and again. A
    // height of 0.5 on the curve lifts the arrow by 50 units.
    arrowTime = std::fmod(arrowTime + Time().realDelta, 1.0f);
    arrow->SetAnchoredPosition({arrow->AnchoredPosition().x, fullArrowCurve.At(arrowTime) * 100.0f});
    arrow->GetObject().SetLocalScale({fullArrowScaleCurve.At(arrowTime) + 1.0f, 1.0f});
}
