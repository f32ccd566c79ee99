#include "tests/tools/editors/Desk.h"

#include "core/boot/SceneRegistry.h"
#include "engine/draw/Camera.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/TextField.h"
#include "tools/editors/FileControllerUtls.h"

Desk::Desk(const std::string& scene) {
    SetScreenSize({1920.0f, 1080.0f});
    Open(scene);
}

Desk::~Desk() {
    SetScreenSize({1080.0f, 2340.0f});
}

void Desk::Open(const std::string& scene) {
    OpenScene(scene);
    root = FindObject(scene);
    RunFrames(2);
}

Object& Desk::Node(std::string_view path) const {
    Object* node = root.Get();
    for (const std::string_view name : SplitList(path, '/')) {
        node = node->FindChild(name) ? node->FindChild(name) : node->FindBelow(name);
        if (!node) throw std::runtime_error("there is no " + std::string(path));
    }
    return *node;
}

void Desk::Click(std::string_view path) {
    Drag({Node(path).Rect()->WorldCenter()});
}

void Desk::Type(std::string_view path, const std::string& text) {
    Node(path).Find<TextField>()->SetText(text);
}

void Desk::Press(Key key, bool withControl) {
    Input::Push({.kind = InputKind::KeyDown, .key = key, .control = withControl});
    Input::Push({.kind = InputKind::KeyUp, .key = key});
    RunFrames(1);
}

void Desk::Drag(const std::vector<Vec2>& places) {
    InputKind kind = InputKind::PointerDown;
    for (const Vec2 place : places) {
        Input::Push({.kind = std::exchange(kind, InputKind::PointerMove),
                     .position = FindMainCamera()->ToScreen(place)});
        RunFrames(1);
    }
    Input::Push({.kind = InputKind::PointerUp, .position = FindMainCamera()->ToScreen(places.back())});
    RunSeconds(0.5f);
}

std::string TextOf(const std::string& path) {
    std::string found;
    FileControllerUtls::ReadData(path, [&](const auto&, const std::string& text) { found = text; });
    return found;
}
