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

void DrawList::Add(const Sprite*, const Affine&, const Paint&) {}
void DrawList::AddStretched(const Sprite*, const Affine&, const Rect&, const Paint&) {}
void DrawList::AddMesh(const Texture*, std::span<const Vertex>, std::span<const std::uint16_t>, const Paint&) {}
void DrawList::PushClip(const Rect&) {}
void DrawList::PopClip() {}
void Renderer::OnEnable() {}
void Renderer::OnDisable() {}
void DrawEverything() {}

Vec2 Camera::ToScreen(Vec2 world) const { return world; }
Vec2 Camera::ToWorld(Vec2 screen) const { return screen; }
Rect Camera::VisibleRect() const { return {}; }
float Camera::PixelsPerUnit() const { return 1.0f; }
float Camera::Aspect() const { return 1.0f; }
void Camera::OnEnable() {}
void Camera::OnDisable() {}
Camera* FindMainCamera() { return nullptr; }
Vec2 ScreenSize() { return {1080.0f, 2340.0f}; }
void SetScreenSize(Vec2) {}

void SpriteRenderer::Draw(DrawList&) {}
void LineRenderer::Draw(DrawList&) {}
void TrailRenderer::Draw(DrawList&) {}
void TrailRenderer::OnEnable() {}
void TrailRenderer::OnLateFrame() {}

std::string FieldText<Burst>::Write(const Burst&) { return {}; }
bool FieldText<Burst>::Read(std::string_view, Burst&, const FieldContext&) { return false; }
void ParticleSystem::Play(bool) {}
void ParticleSystem::Stop(bool) {}
void ParticleSystem::Clear(bool) {}
bool ParticleSystem::IsAlive(bool) const { return false; }
void ParticleSystem::Draw(DrawList&) {}
void ParticleSystem::OnEnable() {}
void ParticleSystem::OnDisable() {}
void ParticleSystem::OnLateFrame() {}
void ParticleSystem::Advance(float) {}

const Glyph& Font::GetGlyph(char32_t) {
    static const Glyph glyph;
    return glyph;
}
void Font::UseJapaneseForms(bool) {}

void TextLayout::Arrange(std::string_view, const TextStyle&, const Rect&) {}
void TextLayout::Draw(DrawList&, const Affine&, const Paint&) const {}
Rect TextLayout::CaretBefore(std::size_t) const { return {}; }
std::size_t TextLayout::PlaceAt(Vec2) const { return 0; }
Vec2 PreferredTextSize(std::string_view, const TextStyle&, float) { return {}; }

struct Window::Handles {};
std::unique_ptr<Window> Window::Open(const std::string&, int, int) { return nullptr; }
Window::~Window() = default;
Vec2 Window::Size() const { return {}; }
void Window::Present() {}
bool Window::Shoot(const std::string&) const { return false; }
