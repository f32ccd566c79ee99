#include "menu/settings/SoundSwitch.h"

#include "core/sound/SoundManager.h"
#include "data/save/PlayerData.h"

bool SoundChoice::IsOn(bool isMusic) {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    return isMusic ? data.isMusicOn : data.isSoundOn;
}

void SoundChoice::Flip(bool isMusic) {
    PlayerData& player = PlayerData::Instance();
    bool& isOn = isMusic ? player.data.isMusicOn : player.data.isSoundOn;
    isOn = !isOn;
    player.Save();
    const float volume = isOn ? 1.0f : 0.0f;
    isMusic ? SoundManager::Instance().SetBGMVolume(volume) : SoundManager::Instance().SetSoundVolume(volume);
}

void SoundSwitch::OnCreate() {
    BaseWindow::OnCreate();
    GetObject().Get<Button>().onClick.Listen(*this, &SoundSwitch::Slide);
}

void SoundSwitch::OnEnable() {
    Place(SoundChoice::IsOn(isMusic) ? 1.0f : 0.0f);
}

void SoundSwitch::Slide() {
    if (slide.IsRunning()) return;
    const float from = SoundChoice::IsOn(isMusic) ? 1.0f : 0.0f;
    slide = ValueTo<float>(this, from, 1.0f - from, 0.4f, [this](float share) { Place(share); });
    slide.Ease(Easing::OutQuad).InRealTime().OnDone([this] { SoundChoice::Flip(isMusic); });
}

void SoundSwitch::Place(float share) {
    const float travel = GetObject().Rect()->Width() - knob->Width();
    knob->SetAnchoredPosition({(share - 0.5f) * travel, knob->AnchoredPosition().y});
    bar->SetValue(share);
}
