/*
 * Gives lines, trails, particles and the text form of a Burst bodies without effect: drawing adds
 * nothing to the list, and playing or advancing changes no state.
 */
#include "engine/draw/Camera.h"
#include "engine/draw/Font.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/Painter.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/system/Window.h"

// To be filled: the contract first, so that others can build on it.

void LineRenderer::Draw(DrawList&) {}
void TrailRenderer::Draw(DrawList&) {}
void TrailRenderer::OnEnable() {}
void TrailRenderer::OnLateFrame() {}

std::string FieldText<Burst>::Write(const Burst&) {
    return {};
}
// Refuses any text, even what Write returns, and leaves the burst as it was.
bool FieldText<Burst>::Read(std::string_view, Burst&, const FieldContext&) {
    return false;
}
void ParticleSystem::Play(bool) {}
void ParticleSystem::Stop(bool) {}
void ParticleSystem::Clear(bool) {}
// The answer is the same before and after Play, Stop and Clear.
bool ParticleSystem::IsAlive(bool) const {
    return false;
}
void ParticleSystem::Draw(DrawList&) {}
void ParticleSystem::OnEnable() {}
void ParticleSystem::OnDisable() {}
void ParticleSystem::OnLateFrame() {}
void ParticleSystem::Advance(float) {}
