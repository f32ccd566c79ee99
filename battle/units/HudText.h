#pragma once

#include <string>
#include <vector>

#include "battle/map/MapFollower.h"
#include "core/pools/IRecycle.h"
#include "engine/base/Curve.h"
#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextLayout.h"

/// A floating text: rises from where it was placed and goes back to the effect pool. A new one lifts those
/// that still rise from the same spot, so that they stand one above the other.
///     if (HudText* text = HudText::Take(EffectDefine::EF_HUD_BLOODSTONE, position)) text->Move("+5");
class HudText final : public Renderer, public IRecycle, public MapFollower {
public:
    ~HudText() override { std::erase(all, this); }
    /// Returns null, after an error in the log, when there is no such text.
    static HudText* Take(std::string_view name, Vec2 position);
    void Move(std::string tex);
    void Recycle() override;

    TextStyle style;
    Vec2 destination{0.0f, 1.0f};  // from where it begins to where it ends
    Curve curve;                   // the share of that way that it has gone, by time
    float duration = 1.0f;         // game seconds
    std::string poolName;

    void OnCreate() override { all.push_back(this); }
    void OnFrame() override;
    void Draw(DrawList& list) override;
    void FollowMap(const ShiftAt& shiftAt) override { originPos += shiftAt(originPos); }

private:
    void LiftOthers() const;

    static inline std::vector<HudText*> all;  // those in the pool too, so that showing one never allocates

    std::string text;
    TextLayout layout;
    Vec2 originPos;
    float x = 0.0f;     // game seconds since it began to rise
    float lift = 0.0f;  // how far newer ones have to lift it
    float lifted = 0.0f;
    bool isShown = false;
};

template <class Visitor>
void Describe(Visitor& visitor, HudText& text) {
    Describe(visitor, static_cast<Renderer&>(text));
    visitor("size", text.style.size);
    visitor("color", text.style.color);
    visitor("edge", text.style.edge);
    visitor("destination", text.destination);
    visitor("curve", text.curve);
    visitor("duration", text.duration);
}
REGISTER_COMPONENT(HudText);
