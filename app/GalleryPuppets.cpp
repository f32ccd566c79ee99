#include "app/GalleryPuppets.h"

#include <algorithm>

#include "app/Gallery.h"
#include "data/GameTypes.h"
#include "engine/puppet/PuppetData.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

void GalleryPuppets::ShowHeroes() {
    std::vector<Shown> list;
    for (const std::string hero : {"WastelandMercenary", "MadScientist", "WildernessHunter", "RepairMan",
                                   "EvilLolita", "MenInBlack", "BombHamster", "Caribou"}) {
        list.push_back({hero, "", "await", "attack"});
    }
    Show(list, 2, 2.3f);
}

void GalleryPuppets::ShowFigures() {
    std::vector<Shown> list;
    for (const auto& [type, name] : EnumNames<UnitType>) {
        if (type != UnitType::Count) list.push_back({std::string(name), "", "run", "attack"});
    }
    Show(list, 8, 0.86f);
}

void GalleryPuppets::ShowTraps() {
    std::vector<Shown> list;
    for (const auto& [type, name] : EnumNames<TrapType>) {
        if (type == TrapType::Count) continue;
        for (const std::string look : {"lv1", "lv2", "lv3", "lv4", "lv5"}) {
            list.push_back({std::string(name), look, "await", "attack"});
        }
    }
    Show(list, 10, 0.76f);
}

void GalleryPuppets::ShowTreasure() {
    Show({{"Chest", "Woodenchest", "await_pass", "first"},
          {"Chest", "Goldenchest", "await1", "first"},
          {"Chest", "Grandchest", "await2", "third"},
          {"Piggy_lv1", "", "await", "attack"},
          {"Piggy_lv2", "", "await", "attack"},
          {"BoardSlide", "", "move", "start"},
          {"BoardPrison", "", "", "lock"},
          {"BoardToken", "", "wait", "step"}},
         2, 1.5f);
}

void GalleryPuppets::ShowThings() {
    Show({{"Boulder", "boulder", "below", "await"},
          {"Boulder", "boulder", "right", "await"},
          {"Boulder", "snowball", "left", "await"},
          {"RollingBarrel", "lv1", "attack", ""},
          {"RollingBarrel", "bomb_lv4", "attack", ""},
          {"TunnelStartSide", "green", "await", "attack"},
          {"TunnelStartUp", "orange", "await", "attack"},
          {"TunnelStartDown", "blue", "await", "attack"},
          {"TunnelEndSide", "blue", "await", "vomit"},
          {"TunnelEndUp", "green", "await", "vomit"},
          {"TunnelEndDown", "purple", "await", "vomit"},
          {"Drone", "", "await", "attack"},
          {"AutoFort", "", "await", "attack"},
          {"BleedWheel", "", "run", "attack"},
          {"Portal", "", "await", "attack"}},
         4, 1.2f);
}

void GalleryPuppets::Show(const std::vector<Shown>& list, int columns, float scale) {
    constexpr float Border = 24.0f;
    GetObject().Add<Image>().SetSprite("interface/kit/felt");
    const Vec2 room = GetObject().Rect()->Size() - Vec2{Border, Border} * 2.0f;
    const int rows = (static_cast<int>(list.size()) + columns - 1) / columns;
    const Vec2 cell{room.x / static_cast<float>(columns), room.y / static_cast<float>(rows)};
    for (int i = 0; i < static_cast<int>(list.size()); ++i) {
        const Vec2 place{static_cast<float>(i % columns), static_cast<float>(i / columns)};
        Add(list[static_cast<std::size_t>(i)], Vec2{Border, Border} + cell * place, cell, scale);
    }
    TakeTurns();
}

void GalleryPuppets::Add(const Shown& shown, Vec2 upperLeft, Vec2 cell, float scale) {
    const float top = GetObject().Rect()->Box().Top(), left = GetObject().Rect()->Box().x;
    Object& box = GetObject().AddChild(shown.figure);
    box.Add<RectTransform>().SetPlace({left + upperLeft.x, top - upperLeft.y - cell.y, cell.x, cell.y});
    box.Add<TouchArea>();
    Object& stage = box.AddChild("puppet");
    RectTransform& rect = stage.Add<RectTransform>();
    Puppet& puppet = stage.Add<Puppet>();
    if (!puppet.SetFigure(shown.figure)) return;
    if (!shown.skin.empty()) puppet.SetSkin(shown.skin);
    rect.SetAnchors({0.5f, 0.0f}, {0.5f, 0.0f});
    rect.SetPivot({0.5f, 0.0f});
    rect.SetSize(puppet.Bounds().Size() * scale);
    rect.SetAnchoredPosition({0.0f, cell.y * 0.06f});
    puppet.Play(shown.idle);
    actors.push_back({&puppet, shown.idle, shown.action});
    box.Add<Button>().onClick.Listen(*this, [this, &puppet, idle = shown.idle] { Tap(puppet, idle); });
}

void GalleryPuppets::Tap(Puppet& puppet, const std::string& idle) {
    const auto& clips = FindPuppet(puppet.Figure())->clips;
    const auto playing =
        std::ranges::find_if(clips, [&](const auto& clip) { return clip.get() == puppet.Clip(); });
    const auto next = playing == clips.end() || playing + 1 == clips.end() ? clips.begin() : playing + 1;
    puppet.Play(next->get(), PlayMode::Once);
    puppet.Queue(idle);
    if (Gallery* gallery = GetObject().FindInParents<Gallery>())
        gallery->Say(puppet.Figure() + ": " + (*next)->name);
}

Routine GalleryPuppets::TakeTurns() {
    constexpr float RoundSeconds = 4.0f;
    while (!actors.empty()) {
        for (const Actor& actor : actors) {
            co_await RealSeconds(RoundSeconds / static_cast<float>(actors.size()));
            if (!actor.puppet || !actor.puppet->IsPlaying(actor.idle)) continue;
            actor.puppet->Play(actor.action, PlayMode::Once);
            actor.puppet->Queue(actor.idle);
        }
    }
}
