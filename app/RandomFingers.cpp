#include "app/RandomFingers.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <optional>
#include <stdexcept>

#include "core/helpers/TransformExt.h"
#include "core/time/DeviceClock.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvents.h"
#include "menu/MenuView.h"

namespace {

constexpr float LongestWayHome = 900.0f;  // real seconds; long enough to lose a battle first
constexpr std::size_t RememberedActions = 15;
/// Words that often occur in the names of buttons that close a page. They only save time: every other button
/// gets its turn as well.
constexpr auto ExitWords =
    std::to_array<std::string_view>({"close", "cancel", "back", "return", "home", "leave", "quit", "setting",
                                     "world", "confirm", "night", "darken"});

bool LooksLikeExit(std::string_view path) {
    std::string name(path.substr(path.rfind('/') + 1));
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return std::ranges::any_of(ExitWords,
                               [&](std::string_view word) { return name.find(word) != name.npos; });
}

bool StopsBattle(std::string_view path) {
    return path.ends_with("settingBtn") || path.ends_with("pauseBtn");
}

template <class Handler>
bool Has(const Object& object) {
    return std::ranges::any_of(object.Components(),
                               [](const auto& component) { return dynamic_cast<Handler*>(component.get()); });
}

bool HandlesTouches(const Object& object) {
    if (Has<DragHandler>(object)) return true;
    if (const auto* button = object.Find<Button>()) return button->IsInteractable();
    return Has<ClickHandler>(object) || Has<PressHandler>(object);
}

/// Finds a place on the object that a tap would reach: its middle, or a corner when the middle is covered, as
/// on the dark area behind a window.
std::optional<Vec2> FindUncoveredPlace(const Object& object) {
    const Rect box = object.Rect()->WorldBox();
    for (const Vec2 share : {Vec2{0.5f, 0.5f}, Vec2{0.03f, 0.02f}, Vec2{0.97f, 0.98f}}) {
        const Vec2 place =
            FindMainCamera()->ToScreen({box.x + share.x * box.width, box.y + share.y * box.height});
        if (!Rect{0.0f, 0.0f, ScreenSize().x, ScreenSize().y}.Contains(place)) continue;
        const Object* hit = FindElementAt(place);
        if (hit && hit->IsBelow(object)) return place;
    }
    return std::nullopt;
}

template <class Visit>
void WalkCanvas(const Object& object, Visit& visit) {
    visit(object);
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        const Object& child = object.Child(i);
        if (child.IsActive() && !child.Find<Canvas>()) WalkCanvas(child, visit);
    }
}

void PushFinger(InputKind kind, Vec2 place) {
    InputEvent event;
    event.kind = kind;
    event.position = place;
    Input::Push(event);
}

}  // namespace

RandomFingers::RandomFingers(std::uint64_t seed) : random(seed) {
    SetLogListener([this](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error && firstError.empty()) firstError = text;
    });
}

RandomFingers::~RandomFingers() {
    SetLogListener({});
}

Task<> RandomFingers::Wander(float realSeconds, bool putsPhoneAway) {
    constexpr float shareOfRests = 0.08f;
    const double end = Time().realNow + realSeconds;
    while (Time().realNow < end) {
        co_await Act(Aim::None);
        if (putsPhoneAway && random.Value() < shareOfRests) co_await PutPhoneAway();
    }
}

Task<> RandomFingers::PlayOnUntil(std::function<bool()> isOver) {
    while (!isOver())
        co_await Act(Aim::Staying);
}

Task<> RandomFingers::GoHome() {
    const double end = Time().realNow + LongestWayHome;
    touches.clear();
    while (!IsHome()) {
        if (Time().realNow > end) GiveUp("no way leads home");
        co_await Act(Aim::Leaving);
    }
}

Task<> RandomFingers::TapOnce() {
    const std::vector<Target> targets = FindTargets();
    const Vec2 place = targets.empty() ? FreePlace() : Choose(targets, Aim::None).place;
    co_await Touch(place, place, 0.0f);
}

std::string RandomFingers::TouchedText() const {
    std::string text;
    for (const std::string& path : touched)
        text += path + ';';
    return text;
}

// ---- What there is to touch

std::vector<RandomFingers::Target> RandomFingers::FindTargets() {
    std::vector<Target> targets;
    const auto visit = [&](const Object& object) {
        if (!object.Rect() || !HandlesTouches(object)) return;
        if (const auto place = FindUncoveredPlace(object))
            targets.push_back({TransformExt::Hierarchy(object), *place, Has<DragHandler>(object)});
    };
    if (!FindMainCamera()) return targets;
    for (const Canvas* canvas : Canvas::Active())
        WalkCanvas(canvas->GetObject(), visit);
    return targets;
}

/// Is true when the home window's battle button can be tapped.
bool RandomFingers::IsHome() {
    const MenuView* home = MenuView::Find();
    const Object* battleButton = home ? home->StartButton() : nullptr;
    return battleButton && battleButton->IsActive() && FindUncoveredPlace(*battleButton);
}

const RandomFingers::Target& RandomFingers::Choose(const std::vector<Target>& targets, Aim aim) {
    const Target* chosen = &targets.front();
    float total = 0.0f;
    for (const Target& target : targets) {
        const float liking = aim == Aim::Leaving && LooksLikeExit(target.path) ? 30.0f : 1.0f;
        const float weight = liking / static_cast<float>(1 + touches[target.path]);
        total += weight;
        if (random.Value() * total < weight) chosen = &target;
    }
    ++touches[chosen->path];
    touched.insert(chosen->path);
    return *chosen;
}

Vec2 RandomFingers::AnyPlace() {
    const float x = random.Range(0.0f, ScreenSize().x);
    return {x, random.Range(0.0f, ScreenSize().y)};
}

/// Looks for a place without a button. It tries often, because a lesson may leave only a single tile free.
Vec2 RandomFingers::FreePlace() {
    Vec2 place = AnyPlace();
    for (int tries = MenuView::Find() ? 0 : 300; tries > 0 && FindElementAt(place); --tries)
        place = AnyPlace();
    return place;
}

// ---- What the fingers do

Task<> RandomFingers::Act(Aim aim) {
    std::vector<Target> targets = FindTargets();
    if (aim == Aim::Staying) std::erase_if(targets, [](const Target& one) { return StopsBattle(one.path); });
    const float mood = random.Value();
    const float shareOfAnywhere = MenuView::Find() ? 0.15f : 0.35f;  // battles need taps on the field
    const Target target =
        targets.empty() || mood < shareOfAnywhere ? Target{"somewhere", FreePlace()} : Choose(targets, aim);
    const float manner = random.Value();
    if (manner < 0.1f || (target.isForDragging && manner > 0.4f)) {
        Note("drag " + target.path);
        co_await Touch(target.place, FreePlace(), 0.2f);
    } else if (manner < 0.14f) {
        Note("hold " + target.path);
        co_await Touch(target.place, target.place, 1.4f);
    } else {
        for (int taps = manner < 0.24f ? 2 : 1; taps > 0; --taps) {
            Note("tap " + target.path);
            co_await Touch(target.place, target.place, 0.0f);
        }
    }
    const bool isHasty = random.Value() < 0.25f;
    co_await RealSeconds(isHasty ? 0.0f : random.Range(0.3f, 0.7f));
    if (random.Value() < 0.2f) co_await Watcher::LookAtPage();
    if (!firstError.empty()) GiveUp(firstError);
}

/// Once in a while the clock was wrong before, and comes back.
Task<> RandomFingers::PutPhoneAway() {
    constexpr auto hours = std::to_array({0.2, 6.0, 25.0, 25.0, 49.0, 170.0, 800.0, -3.0});
    const double away = hours.at(static_cast<std::size_t>(random.Range(0, std::ssize(hours))));
    Note("put the phone away for " + std::to_string(away) + " hours");
    Input::Push({.kind = InputKind::Background});
    co_await NextFrame();
    DeviceClock::Turn(away * 3'600'000.0);
    Input::Push({.kind = InputKind::Foreground});
    co_await NextFrame();
}

Task<> RandomFingers::Touch(Vec2 from, Vec2 to, float realSeconds) {
    PushFinger(InputKind::PointerDown, from);
    const double start = Time().realNow;
    co_await NextFrame();
    while (Time().realNow < start + realSeconds) {
        PushFinger(InputKind::PointerMove,
                   Lerp(from, to, static_cast<float>(Time().realNow - start) / realSeconds));
        co_await NextFrame();
    }
    PushFinger(InputKind::PointerUp, to);
    co_await NextFrame();
}

void RandomFingers::Note(std::string action) {
    lastActions.push_back(std::move(action));
    if (lastActions.size() > RememberedActions) lastActions.pop_front();
}

void RandomFingers::GiveUp(const std::string& reason) const {
    std::string text = reason + "\nafter:";
    for (const std::string& action : lastActions)
        text += "\n    " + action;
    throw std::runtime_error(text);
}
