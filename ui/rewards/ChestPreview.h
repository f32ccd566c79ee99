#pragma once

#include <string_view>

#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardInfoContainer.h"

/// The widget `ChestPreview`: a chest springs open and shows the kinds of things that it can hold. The player
/// gets nothing.
class ChestPreview final : public BaseWindow {
public:
    /// `chestId` is a row of `ShopSheet`, `skin` the look of the chest that was tapped.
    void Show(int chestId, std::string_view skin);

    void OnCreate() override;
    void OnDisable() override;

private:
    Ref<Text> txt_title;
    Ref<Puppet> spine_chest;
    Ref<ParticleSystem> openEffect, lightParticle;
    Ref<RewardInfoContainer> centerObj;  // one cell for each kind

    FIELDS(ChestPreview, txt_title, spine_chest, openEffect, lightParticle, centerObj);
};
REGISTER_COMPONENT(ChestPreview);
