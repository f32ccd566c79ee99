#include "battle/traps/types/hex/HexLines.h"

#include <algorithm>
#include <array>

#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/pools/RecycleParticle.h"
#include "engine/base/Gradient.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/FrameTime.h"

namespace {

Color ColorOf(HexLines::LineType type) {
    struct Shade {
        HexLines::LineType type;
        float red, green, blue;
    };
    using enum HexLines::LineType;
    constexpr auto Shades = std::to_array<Shade>({{None, 88, 155, 255},
                                                  {Blue, 0, 80, 255},
                                                  {Red, 255, 0, 0},
                                                  {Orange, 242, 148, 62},
                                                  {Yellow, 255, 90, 0}});
    const Shade& shade = *std::ranges::find(Shades, type, &Shade::type);
    return {shade.red / 255.0f, shade.green / 255.0f, shade.blue / 255.0f, 1.0f};
}

}  // namespace

void HexLines::OnCreate() {
    ribbons = GetObject().FindAllInChildren<LineRenderer>();
}

void HexLines::Begin(Vec2 wand, Vec2 victim) {
    seconds = 0.0f;
    stations.assign({wand});
    // The last one is the bright core and keeps its own colour.
    for (std::size_t i = 0; i + 1 < ribbons.size(); ++i)
        ribbons[i]->color = Gradient{{{0.0f, ColorOf(lineType)}}};
    LeapTo(victim);
}

void HexLines::LeapTo(Vec2 victim) {
    stations.push_back(victim);
    RecycleParticle* const hit = EffectManager::Instance().GetEffect(EffectDefine::EF_HEX_HIT);
    if (!hit) return;
    hit->GetObject().Get<ParticleSystem>().startColor = ColorOf(lineType);
    hit->GetObject().SetPosition(victim);
    hit->Play(true);
}

void HexLines::FollowMap(const ShiftAt& shiftAt) {
    for (Vec2& station : stations)
        station += shiftAt(station);
}

void HexLines::OnFrame() {
    if (stations.empty()) return;
    seconds += Time().delta;
    if (seconds >= atkEndTime) stations.clear();
    for (std::size_t i = 0; i < ribbons.size(); ++i)
        Wind(*ribbons[i], 2.1f * static_cast<float>(i) - 30.0f * seconds);
}

void HexLines::Wind(LineRenderer& ribbon, float phase) const {
    constexpr int Steps = 16;
    ribbon.points.clear();
    for (std::size_t i = 1; i < stations.size(); ++i) {
        const Vec2 way = stations[i] - stations[i - 1], aside = Rotated(way.Normalized(), 90.0f) * 0.16f;
        for (int step = i == 1 ? 0 : 1; step <= Steps; ++step) {
            const float along = static_cast<float>(step) / Steps;
            ribbon.points.push_back(stations[i - 1] + way * along +
                                    aside * (std::sin(Pi * along) * std::sin(phase + 10.0f * along)));
        }
    }
}
