#pragma once

#include "engine/base/Registration.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextLayout.h"
#include "engine/puppet/Puppet.h"

/// The home portal: shows the hearts and the shield that are left, and the hero who guards it. Its template
/// is Portal_Player.
class PortalPlayer final : public Renderer {
public:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;
    void Draw(DrawList& list) override;

private:
    void RefreshHpValue(int change);
    void RefreshShieldValue(int lost);
    void RefreshRoleSkin(float ratio);
    void LoadRoleSpine();
    void ShowLostHeart();
    void ArrangeNumber();

    Ref<Object> swirl;
    Ref<Object> key;
    Ref<SpriteRenderer> spark;
    Ref<Object> hearts;
    Ref<Puppet> hero;
    Ref<Object> stillHero;  // shown when the hero's figure is missing
    int maxHp = 0;
    int maxShield = 0;
    int lastHeart = 0;
    TextLayout number;

    FIELDS(PortalPlayer, swirl, key, spark, hearts, hero, stillHero);
};
REGISTER_COMPONENT(PortalPlayer);
