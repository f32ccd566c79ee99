#pragma once

#include "engine/base/Math.h"
#include "engine/puppet/Puppet.h"
#include "meta/board/rules/BoardTurn.h"
#include "ui/pages/BaseWindow.h"

/// The token: the player's hero on a base, in the racing car or in the cage.
class MonopolyPlayerMono final : public BaseWindow {
public:
    void ShowHero();
    void ShowPhase(TurnPhase phase);
    void StandAt(Vec2 place);
    /// Shows the token after this share of its hop.
    void ShowHop(Vec2 from, Vec2 to, float share);
    void ShowSlide(Vec2 from, Vec2 to, float share);

    void OnDisable() override { StopEngine(); }

private:
    void StartEngine();
    void StopEngine();

    int engineSound = -1;

    Ref<Object> MonopolyPlayer, guideGlow;
    Ref<Puppet> base, hero, prison, prisonBack, car, carBack;

    FIELDS(MonopolyPlayerMono, MonopolyPlayer, guideGlow, base, hero, prison, prisonBack, car, carBack);
};
REGISTER_COMPONENT(MonopolyPlayerMono);

/// Shows the hero whom the player has chosen, idling.
void ShowCurrentHero(Puppet& figure);
