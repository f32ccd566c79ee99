#include "meta/board/window/MonopolyPlayerMono.h"

#include <cmath>
#include <numbers>
#include <utility>

#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tween.h"
#include "engine/ui/RectTransform.h"

namespace {

constexpr float RestScale = 0.9f;
constexpr float HopScale = 1.2f;
constexpr Vec2 RestPlace{-20.0f, 24.0f};  // beside its cell's prize
constexpr float HopHeight = 46.0f;

}  // namespace

void ShowCurrentHero(Puppet& figure) {
    Tools::UpdateRoleSpine(
        DataManager::Instance().GetRoleSheetIdBytype(PlayerData::Instance().GetCurRoleType()), figure);
}

void MonopolyPlayerMono::ShowHero() {
    ShowCurrentHero(*hero);
}

void MonopolyPlayerMono::ShowPhase(TurnPhase phase) {
    const bool isDriving = IsCarPhase(phase);
    GetObject().SetActive(phase != TurnPhase::TurningSign);  // it would cover the sign
    guideGlow->SetActive(phase == TurnPhase::Idle);
    base->GetObject().SetActive(!isDriving);
    phase == TurnPhase::Idle ? base->Play("wait") : base->Stop();
    for (Puppet* half : {&*car, &*carBack}) {
        half->GetObject().SetActive(isDriving);
        if (phase == TurnPhase::StartingCar) half->Play("start", PlayMode::Once);
        if (phase == TurnPhase::Sliding) half->Play("move");
        if (phase == TurnPhase::StoppingCar) half->Play("end", PlayMode::Once);
    }
    for (Puppet* half : {&*prison, &*prisonBack}) {
        half->GetObject().SetActive(phase == TurnPhase::Locking || phase == TurnPhase::Battle);
        if (phase == TurnPhase::Locking) half->Play("lock", PlayMode::Once);
    }
    if (phase == TurnPhase::Locking) SoundManager::Instance().PlaySound(SoundDefine::Monopoly_Prison);
    if (phase == TurnPhase::StartingCar) StartEngine();
    if (!isDriving) StopEngine();
}

void MonopolyPlayerMono::StartEngine() {
    hero->isMirrored = false;
    engineSound = SoundManager::Instance().PlaySound(SoundDefine::Monopoly_ToTheEnd, 0, 1.0f, true);
}

void MonopolyPlayerMono::StopEngine() {
    if (engineSound >= 0)
        SoundManager::Instance().StopSound(std::exchange(engineSound, -1), SoundDefine::Monopoly_ToTheEnd);
}

void MonopolyPlayerMono::StandAt(Vec2 place) {
    ShowHop(place, place, 0.0f);
}

void MonopolyPlayerMono::ShowHop(Vec2 from, Vec2 to, float share) {
    const float rise = std::sin(share * std::numbers::pi_v<float>);
    const float scale = Lerp(RestScale, HopScale, rise);
    if (to.x != from.x) hero->isMirrored = to.x < from.x;
    GetObject().Rect()->SetAnchoredPosition(Lerp(from, to, EasedShare(Easing::InOutSine, share)));
    MonopolyPlayer->Rect()->SetAnchoredPosition(RestPlace + Vec2{0.0f, HopHeight * rise});
    MonopolyPlayer->SetLocalScale({scale, scale});
}

void MonopolyPlayerMono::ShowSlide(Vec2 from, Vec2 to, float share) {
    StandAt(Lerp(from, to, EasedShare(Easing::InSine, share)));
}
