#include "meta/heroes/merge/EquipCompoundSucceed.h"

#include <algorithm>
#include <utility>

#include "core/sound/SoundManager.h"
#include "engine/time/Tween.h"
#include "meta/heroes/equipment/EquipShowReward.h"
#include "meta/heroes/equipment/EquipTexts.h"
#include "meta/heroes/merge/CompoundPanel.h"
#include "ui/pages/Rows.h"

namespace {
constexpr int MergeSound = 115, RevealSound = 117;
}  // namespace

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
    single->SetActive(!isAll);
    allCompound->SetActive(isAll);
    closePanel->GetObject().SetActive(false);
    SoundManager::Instance().PlayUISound(MergeSound);
}

void EquipCompoundSucceed::Compound(const BaseEquipItem& before, const std::vector<Backpack>& material,
                                    const MergeResult& merged) {
    Begin(merged, false);
    comEquip->InitEquips(before);
    FillRows<EquipCell>(*materials, material, CompoundPanel::Draw);
    EquipTexts::ShowGains(*gains, before);
    gainsPanel->SetActive(false);
    presentation = Waggle();
}

Routine EquipCompoundSucceed::Waggle() {
    const Vec2 home = materials->LocalPosition(), strength{10.0f, 10.0f};
    Shake(comEquip->GetObject(), strength, 0.48f).InRealTime();
    Shake(*materials, strength, 0.48f).InRealTime();
    co_await RealSeconds(0.5f);
    MoveLocalTo(*materials, comEquip->GetObject().LocalPosition(), 0.1f).InRealTime();
    co_await RealSeconds(0.15f);
    KillTweensOf(*materials);
    ShowRows(*materials, 0);
    materials->SetLocalPosition(home);
    comEquip->InitEquips(*result.raised.front());
    SoundManager::Instance().PlayUISound(RevealSound, 1);
    co_await RealSeconds(0.45f);
    gainsPanel->SetActive(true);
    co_await RealSeconds(0.5f);
    closePanel->GetObject().SetActive(true);
}

void EquipCompoundSucceed::ComoundAllSucceed(const MergeResult& merged) {
    Begin(merged, true);
    std::ranges::stable_sort(result.raised, std::greater{},
                             [](const EquipItem& item) { return std::pair(item->Quality, item->Level); });
    ShowRows(*content, 0);
    presentation = ShowReward();
}

Routine EquipCompoundSucceed::ShowReward() {
    co_await RealSeconds(1.0f);
    closePanel->GetObject().SetActive(true);
    for (std::size_t index = 0; index < result.raised.size() && GetObject().IsActive(); ++index) {
        ShowRows(*content, index + 1);
        content->Child(index).Get<EquipCell>().InitEquips(*result.raised[index]);
        SoundManager::Instance().PlayUISound(RevealSound, 1);
        co_await RealSeconds(0.1f);
    }
}
