#include "meta/heroes/merge/EquipCompoundSucceed.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "core/sound/SoundManager.h"
#include "data/PathDefine.h"
#include "engine/time/Tween.h"
#include "engine/ui/Text.h"
#include "meta/heroes/equipment/EquipShowReward.h"
#include "meta/heroes/equipment/EquipTexts.h"
#include "meta/heroes/merge/CompoundPanel.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/Rows.h"

namespace {}  // namespace

void EquipCompoundSucceed::OnCreate() {
    BaseWindow::OnCreate();
    closePanel->onClick.Listen(*this, [this] {
        Hide();
        EquipShowReward::Open(std::exchange(result.refund, {}));
    });
}

void EquipCompoundSucceed::Begin(const MergeResult& merged, bool isAll) {
    presentation.Stop();
    result = merged;
    rays->SetSprite("interface/kit/rays_gold");
    rays->GetObject().SetPosition((isAll ? *top : comEquip->GetObject()).Position());
    compoundParticle->GetObject().SetPosition(rays->GetObject().Position());
    single->SetActive(!isAll);
    allCompound->SetActive(isAll);
    closePanel->GetObject().SetActive(false);
    SoundManager::Instance().PlayUISound(SoundDefine::Equipment_Compound);
}

void EquipCompoundSucceed::Compound(const BaseEquipItem& before, const std::vector<Backpack>& material,
                                    const MergeResult& merged) {
    Begin(merged, false);
    comEquip->InitEquips(before);
    FillRows<EquipCell>(*materials, material, CompoundPanel::Draw);
    EquipTexts::ShowGains(*gains, before);
    gainsPanel->SetActive(false);
    gradeTag->GetObject().SetActive(false);
    presentation = Waggle();
}

void EquipCompoundSucceed::ShowExample(std::string_view which) {
    const EquipItem before = EquipTexts::ExampleItem();
    const auto after = std::make_shared<BaseEquipItem>(EquipMerge::Raised(*before));
    if (which == "all") return ComoundAllSucceed({std::vector(7, after), {}});
    Compound(*before, {{before}, {nullptr, 32}}, {{after}, {}});
}

Routine EquipCompoundSucceed::Waggle() {
    const Vec2 home = materials->LocalPosition(), strength{10.0f, 10.0f};
    Shake(comEquip->GetObject(), strength, 0.48f).InRealTime();
    Shake(*materials, strength, 0.48f).InRealTime();
    co_await RealSeconds(0.5f);
    MoveLocalTo(*materials, comEquip->GetObject().LocalPosition(), 0.1f).InRealTime();
    ScaleTo(*materials, 0.4f, 0.1f).InRealTime();
    co_await RealSeconds(0.15f);
    KillTweensOf(*materials);
    ShowRows(*materials, 0);
    materials->SetLocalPosition(home);
    materials->SetLocalScale({1.0f, 1.0f});
    ShowRaised(*result.raised.front());
    co_await RealSeconds(0.15f);
    gradeTag->GetObject().SetActive(true);
    SoundManager::Instance().PlayUISound(SoundDefine::Equipment_CompoundAll, 1);
    co_await RealSeconds(0.3f);
    gainsPanel->SetActive(true);
    for (std::size_t row = 0; row < gains->ChildCount(); ++row)
        gains->Child(row).SetLocalScale({0.0f, 0.0f});
    for (std::size_t row = 0; row < gains->ChildCount(); ++row) {
        Bump(gains->Child(row), 0.0f, 0.5f);
        if (gains->Child(row).IsActiveSelf()) co_await RealSeconds(row == 0 ? 0.3f : 0.5f);
    }
    closePanel->GetObject().SetActive(true);
}

void EquipCompoundSucceed::ShowRaised(const BaseEquipItem& item) {
    constexpr float cellSize = 2.0f;
    const int grade = static_cast<int>(item.Quality);
    comEquip->InitEquips(item);
    Bump(comEquip->GetObject(), 1.3f, 0.3f, cellSize);
    rays->SetSprite(PathDefine::GetGradePicture("rays", grade));
    gradeTag->SetSprite(PathDefine::GetGradePicture("tag", grade));
    gradeTag->GetObject().Get<Text>("label").SetText(EquipTexts::GradeName(item.Quality));
    flash->color.a = 0.9f;
    FadeTo(*flash, 0.0f, 0.3f).InRealTime();
    const bool isPurple = item.Quality == QualityState::Purple;
    (item.Quality == QualityState::Golden ? effetGodden : isPurple ? effetPurple : compoundParticle)->Play();
}

void EquipCompoundSucceed::ComoundAllSucceed(const MergeResult& merged) {
    Begin(merged, true);
    std::ranges::stable_sort(result.raised, std::greater{},
                             [](const EquipItem& item) { return std::pair(item->Quality, item->Level); });
    ShowRows(*content, 0);
    constexpr std::size_t columns = 5, mostLines = 5;
    const std::size_t lines = std::min((result.raised.size() + columns - 1) / columns, mostLines);
    shelf->SetHeight(210.0f * static_cast<float>(lines) + 50.0f);
    shelf->GetObject().SetActive(false);
    top->SetActive(true);
    presentation = ShowReward();
}

Routine EquipCompoundSucceed::ShowReward() {
    co_await RealSeconds(1.0f);
    top->SetActive(false);
    shelf->GetObject().SetActive(true);
    compoundParticle->Play();
    closePanel->GetObject().SetActive(true);
    for (std::size_t index = 0; index < result.raised.size() && GetObject().IsActive(); ++index) {
        ShowRows(*content, index + 1);
        content->Child(index).Get<EquipCell>().InitEquips(*result.raised[index]);
        SoundManager::Instance().PlayUISound(SoundDefine::Equipment_CompoundAll, 1);
        co_await RealSeconds(0.1f);
    }
}
