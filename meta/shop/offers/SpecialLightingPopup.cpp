#include "meta/shop/offers/SpecialLightingPopup.h"

#include "core/sound/SoundManager.h"
#include "engine/time/FrameTime.h"
#include "meta/shop/goods/Goods.h"

void SpecialLightingPopup::OnCreate() {
    OfferPopup::OnCreate();
    blankBtn->onClick.Listen(*this, [this] { Hide(); });
}

PackOffer SpecialLightingPopup::ChooseOffer() {
    return PackOffer::Draw(Goods::GetRow<PackSheet>(PackOffer::MainPushPack), TrapType::Count);
}

void SpecialLightingPopup::ShowStar() {
    SetSkin();
    lightpackParticleTime = 0.0f;
}

void SpecialLightingPopup::OnFrame() {
    constexpr float SecondsBetweenBursts = 3.0f;
    lightpackParticleTime -= Time().delta;
    if (lightpackParticleTime > 0.0f) return;
    lightpackParticleTime = SecondsBetweenBursts;
    lightpackParticle->Stop();
    lightpackParticle->Play();
    SoundManager::Instance().PlayUISound(SoundDefine::lightingPack);
}
