#include "app/Gallery.h"

#include <cmath>

#include "app/GalleryPuppets.h"
#include "app/GalleryRewards.h"
#include "app/GallerySounds.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace {

struct GalleryPage {
    std::string_view title;
    void (*build)(Object& room);
};

constexpr GalleryPage Pages[] = {
    {"Widgets", [](Object& room) { Instantiate("GalleryWidgets", &room); }},
    {"Rewards", GalleryRewards::ShowPanel},
    {"Claims", GalleryRewards::ShowStates},
    {"Cards", GalleryRewards::ShowCards},
    {"Previews", GalleryRewards::ShowPreviews},
    {"Heroes", [](Object& room) { room.Add<GalleryPuppets>().ShowHeroes(); }},
    {"Figures", [](Object& room) { room.Add<GalleryPuppets>().ShowFigures(); }},
    {"Traps", [](Object& room) { room.Add<GalleryPuppets>().ShowTraps(); }},
    {"Treasure", [](Object& room) { room.Add<GalleryPuppets>().ShowTreasure(); }},
    {"Things", [](Object& room) { room.Add<GalleryPuppets>().ShowThings(); }},
    {"Lettering", [](Object& room) { Instantiate("GalleryLettering", &room); }},
    {"Effects", [](Object& room) { Instantiate("GalleryEffects", &room); }},
    {"Sounds", [](Object& room) { Instantiate("GallerySounds", &room).Add<GallerySounds>(); }},
};

}  // namespace

void Gallery::Build(Scene& scene) {
    scene.Create("camera").Add<Camera>();
    Object& canvas = scene.Create("canvas");
    canvas.Add<RectTransform>();
    canvas.Add<Canvas>();
    Instantiate("Gallery", &canvas).Add<Gallery>();
}

void Gallery::OnCreate() {
    const Object& frame = GetObject();
    title = frame.GetChild("title").FindInChildren<Text>();
    footer = frame.GetChild("footer").Find<Text>();
    frame.Get<Button>("back").onClick.Listen(*this, [this] { Turn(-1); });
    frame.Get<Button>("next").onClick.Listen(*this, [this] { Turn(1); });
    ShowPage(0);
}

void Gallery::ShowPage(int index) {
    constexpr int Count = static_cast<int>(std::size(Pages));
    index = (index + Count) % Count;
    if (index == shownPage) return;
    shownPage = index;
    title->SetText(std::string(Pages[index].title));
    if (page) page->Destroy();
    page = &GetObject().GetChild("room").AddChild("page");
    page->Add<RectTransform>().Fill();
    Pages[index].build(*page);
}

void Gallery::Say(std::string_view text) {
    footer->SetText(std::string(text));
}

void Gallery::OnEndDrag(const PointerEvent& event) {
    const Vec2 way = event.position - event.pressPosition;
    if (std::abs(way.x) > 160.0f && std::abs(way.x) > std::abs(way.y)) Turn(way.x < 0.0f ? 1 : -1);
}
