#include "app/ScriptPlayer.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <stdexcept>
#include <utility>

#include "app/Options.h"
#include "battle/map/MapConstants.h"
#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/Lanes.h"
#include "battle/modes/rules/TrapTrade.h"
#include "core/boot/GameLoader.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/FieldText.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/NamedValue.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/system/Input.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Newcomers.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "menu/MenuView.h"
#include "online/mail/MailManager.h"
#include "tools/test_scenes/RichSave.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Notices.h"
#include "ui/pages/UIManager.h"

namespace {

// Real seconds on the game's own clock, so `--fast` makes no difference to a script.
constexpr float LongestWait = 300.0f;  // a whole battle
constexpr float Glance = 0.5f;         // until a page has opened or the camera has come to rest

[[noreturn]] void Fail(const std::string& reason) {
    throw std::runtime_error(reason);
}

float ReadNumber(std::string_view text) {
    float number = 0.0f;
    if (!FieldText<float>::Read(text, number, {})) Fail("no number: " + std::string(text));
    return number;
}

std::string_view Word(const std::vector<std::string_view>& words, std::size_t index) {
    if (index >= words.size()) Fail("a word is missing");
    return words[index];
}

/// Gives the text from that word to the end of the line, because texts may contain blanks.
std::string_view TextFrom(const std::vector<std::string_view>& words, std::string_view rest,
                          std::size_t index) {
    return rest.substr(static_cast<std::size_t>(Word(words, index).data() - rest.data()));
}

/// Finds a node by a path such as "shop/list/2/btn_buy". Each name may be anywhere below the one before; a
/// number is a child, counted from 0.
Object* FindNodeByPath(std::string_view path) {
    Object* node = nullptr;
    for (const std::string_view step : SplitList(path, '/')) {
        std::size_t index = 0;
        const bool isNumber = FieldText<std::size_t>::Read(step, index, {});
        if (!node) {
            node = CurrentScene().FindObject(step);
        } else if (isNumber && index < node->ChildCount()) {
            node = &node->Child(index);
        } else {
            node = node->FindBelow(step);
        }
        if (!node) return nullptr;
    }
    return node;
}

bool IsNodeThere(std::string_view path) {
    const Object* node = FindNodeByPath(path);
    return node && node->IsActive();
}

/// A page that opens earlier goes down with the first scene, and the home window's tabs come with it.
bool HasFirstPage() {
    return ActiveSceneName() == NameOf(SceneName::Menu) ? MenuView::Find() != nullptr
                                                        : ActiveSceneName() != Options().scene;
}

bool IsPageOpen(std::string_view name) {
    const auto page = FindEnum<UIName>(name);
    if (!page) Fail("no page has the name " + std::string(name));
    return UIManager::IsLaunch() && UIManager::Instance().IsOpen(*page);
}

Vec2 ToScreen(Vec2 world) {
    const Camera* camera = FindMainCamera();
    if (!camera) Fail("there is no camera");
    return camera->ToScreen(world);
}

/// Tells why a tap on the node would hit something else or do nothing. Empty when the node can be tapped.
std::string FindObstacle(std::string_view path) {
    Object* node = FindNodeByPath(path);
    if (!node || !node->IsActive()) return "there is no node " + std::string(path);
    if (!node->Rect()) return {};
    const Object* hit = FindElementAt(ToScreen(node->Rect()->WorldCenter()));
    if (!hit) return std::string(path) + " can't be touched";
    if (!hit->IsBelow(*node) && !node->IsBelow(*hit))
        return std::string(path) + " is covered by " + hit->name;
    const Button* button = node->FindInParents<Button>();
    return button && !button->IsInteractable() ? std::string(path) + " is disabled" : "";
}

bool CanTap(std::string_view path) {
    return FindObstacle(path).empty();
}

Vec2 PlaceOfNode(std::string_view path) {
    if (const std::string obstacle = FindObstacle(path); !obstacle.empty()) Fail(obstacle);
    const Object& node = *FindNodeByPath(path);
    return ToScreen(node.Rect() ? node.Rect()->WorldCenter() : node.Position());
}

Vec2 PlaceOfCell(std::string_view row, std::string_view column) {
    return ToScreen(Vec2{ReadNumber(column) + 0.5f, ReadNumber(row) + 0.5f} * MapConstants::TileSize);
}

bool HasTrap(std::string_view row, std::string_view column) {
    MapController* battle = MapController::FindInstance();
    if (!battle) Fail("there is no battle");
    const Tile* tile = battle->GetField().GetTile(Truncate(ReadNumber(row)), Truncate(ReadNumber(column)));
    if (!tile) Fail("there is no such cell");
    return static_cast<bool>(tile->InstalledTrap);
}

bool IsBattleOver() {
    return GameManager::Instance().GameState() == GameStateStruct::Over;
}

/// What to build where, in the words of the command `build`.
struct Order {
    std::string trap, direction, row, column;
};

/// Finds something to build: the first place from the gate on, on the way or in a wall beside it, for which
/// the player can pay a trap. It skips barricades, which would change the way, and traps that need a flag.
std::optional<Order> FindOrder() {
    constexpr std::array<std::string_view, 4> Directions = {"down", "left", "up", "right"};
    const auto orderOn = [](const TileBase& place, std::string_view direction) -> std::optional<Order> {
        if (place.InstalledTrap || place.IsNearStart || !place.IsTrapBuildAvailable()) return {};
        for (const TrapSheet* row : GetBuildableTraps(place, false, false)) {
            const TrapType trap = DataManager::Instance().GetTrapTypeBySheet(*row);
            const auto kind = static_cast<BuildType>(row->buildType);
            if (trap == TrapType::Barricade || kind == BuildType::Demon || !CanPayTrap(trap)) continue;
            return Order{std::string(NameOf(trap)),
                         std::string(kind == BuildType::Wall_L_R ? "left" : direction),
                         std::to_string(place.Row()), std::to_string(place.Col())};
        }
        return {};
    };
    for (const Tile* lane : FindLanes(MapController::Instance().GetField())) {
        if (auto order = orderOn(*lane, "up")) return order;
        for (std::size_t side = 0; side < Directions.size(); ++side) {
            const TileBase* wall = lane->ConnectedTiles[MapConstants::DIRECTION_NEIGHBOUR[side]];
            if (!wall || !wall->IsWall() || wall->railTileType != RailTileType::None) continue;
            if (auto order = orderOn(*wall, Directions[(side + 2) % Directions.size()])) return order;
        }
    }
    return {};
}

/// Tells whether the node lies on something that has just appeared by itself, where a touch comes to nothing
/// yet.
bool IsTooEarlyFor(std::string_view path) {
    const Object* node = FindNodeByPath(path);
    if (!node || !node->IsActive() || !node->Rect()) return false;
    const Object* hit = FindElementAt(ToScreen(node->Rect()->WorldCenter()));
    return hit && IsGuarded(*hit);
}

/// Reads "cell ROW COL" or the path of a node.
Vec2 ReadPlace(const std::vector<std::string_view>& words, std::size_t first) {
    if (Word(words, first) == "cell") return PlaceOfCell(Word(words, first + 1), Word(words, first + 2));
    return PlaceOfNode(words[first]);
}

void PushPointer(InputKind kind, Vec2 place) {
    InputEvent event;
    event.kind = kind;
    event.position = place;
    Input::Push(event);
}

Task<> TapAt(Vec2 place) {
    PushPointer(InputKind::PointerDown, place);
    co_await NextFrame();
    co_await NextFrame();
    PushPointer(InputKind::PointerUp, place);
    co_await NextFrame();
    co_await NextFrame();
}

Task<> CarryBetween(Vec2 start, Vec2 end) {
    constexpr int steps = 10;
    PushPointer(InputKind::PointerDown, start);
    for (int i = 1; i <= steps; ++i) {
        co_await NextFrame();
        PushPointer(InputKind::PointerMove, Lerp(start, end, static_cast<float>(i) / steps));
    }
    co_await NextFrame();
}

Task<> LetGoAt(Vec2 end) {
    PushPointer(InputKind::PointerUp, end);
    co_await NextFrame();
    co_await NextFrame();
}

Task<> DragBetween(Vec2 start, Vec2 end) {
    co_await CarryBetween(start, end);
    co_await LetGoAt(end);
}

/// Is true when the lesson shows its hand, or the triangle that says "tap to go on".
bool IsLessonAsking() {
    return IsNodeThere("GuideView/handAnim") || IsNodeThere("GuideView/nextIcon");
}

Task<> DoAsLessonAsks() {
    if (!IsNodeThere("GuideView/handAnim")) return TapAt(ScreenSize() * 0.5f);
    const Object& cell = *FindNodeByPath("GuideView/targetCell");
    const Vec2 place = ToScreen(cell.Position());
    if (IsNodeThere("GuideView/mask")) return TapAt(place);
    return DragBetween(place, ToScreen(cell.ToWorld() * Vec2{0.0f, GuideHand::DragLength}));
}

std::string ReadValue(std::string_view path) {
    const auto value = ReadNamedValue(path);
    if (!value) Fail("there is no value " + std::string(path));
    return *value;
}

/// Gives the player's record and mail box as the running game has them, even when they aren't written yet. It
/// waits for writes that are under way, but starts none.
std::string SaveText() {
    Preferences::Flush();
    return "{\"player\":" + PlayerData::Instance().ToText() +
           ",\"mail\":" + ToJsonText(MailManager::Instance().data) + "}";
}

template <class T>
bool Compare(const T& a, std::string_view how, const T& b) {
    if (how == "=" || how == "==") return a == b;
    if (how == "!=") return a != b;
    if (how == "<") return a < b;
    if (how == "<=") return a <= b;
    if (how == ">") return a > b;
    if (how == ">=") return a >= b;
    Fail("unknown comparison " + std::string(how));
}

/// Compares the values as numbers when both are numbers, else as texts.
bool Holds(const std::string& found, std::string_view how, std::string_view wanted) {
    double foundNumber = 0.0, wantedNumber = 0.0;
    const bool areNumbers =
        FieldText<double>::Read(found, foundNumber, {}) && FieldText<double>::Read(wanted, wantedNumber, {});
    if (areNumbers) return Compare(foundNumber, how, wantedNumber);
    return Compare(found, how, std::string(wanted));
}

}  // namespace

const ScriptPlayer::Command ScriptPlayer::Commands[] = {
    {"wait", &ScriptPlayer::Wait},   {"tap", &ScriptPlayer::Tap},       {"drag", &ScriptPlayer::Drag},
    {"type", &ScriptPlayer::Type},   {"key", &ScriptPlayer::PressKey},  {"shot", &ScriptPlayer::Shot},
    {"print", &ScriptPlayer::Print}, {"expect", &ScriptPlayer::Expect}, {"set", &ScriptPlayer::Set},
    {"hold", &ScriptPlayer::Hold},   {"scroll", &ScriptPlayer::Scroll}, {"open", &ScriptPlayer::Open},
    {"pass", &ScriptPlayer::Pass},   {"wander", &ScriptPlayer::Wander}, {"follow", &ScriptPlayer::Follow},
    {"carry", &ScriptPlayer::Carry}, {"drop", &ScriptPlayer::Drop},     {"poke", &ScriptPlayer::Poke},
    {"give", &ScriptPlayer::Give},   {"build", &ScriptPlayer::Build},   {"dismiss", &ScriptPlayer::Dismiss},
};

ScriptPlayer::ScriptPlayer(const std::string& file, std::function<bool(const std::string&)> shoot)
    : shoot(std::move(shoot)), play(Play(ReadLines(file))) {
    Notices::areShown = false;
}

std::vector<ScriptPlayer::Line> ScriptPlayer::ReadLines(const std::string& file) {
    std::vector<Line> lines;
    std::ifstream stream(file);
    if (!stream) LogError("can't read the script " + file);
    std::string text;
    for (int number = 1; std::getline(stream, text); ++number) {
        text.resize(std::min(text.size(), text.find('#')));
        text.erase(text.find_last_not_of(" \t\r") + 1);
        if (!text.empty()) lines.push_back({number, text});
    }
    if (!stream.is_open()) lines.push_back({0, "unreadable"});
    return lines;
}

Task<> ScriptPlayer::Play(std::vector<Line> lines) {
    if (!lines.empty() && lines.front().text == "with lessons") {
        lines.erase(lines.begin());
    } else {
        PlayerData::Instance().Init();
        GuideView::SkipLessons();
    }
    co_await NextFrame();
    for (const Line& line : lines) {
        std::string problem;
        try {
            co_await Run(line.text);
        } catch (const std::exception& exception) {
            problem = exception.what();
        }
        if (problem.empty()) continue;
        exitCode = 1;
        LogError("line " + std::to_string(line.number) + ": " + line.text + ": " + problem);
        shoot("failed.png");
        co_return;
    }
}

Task<> ScriptPlayer::Run(std::string_view line) {
    Words words;
    for (const std::string_view word : SplitList(line, ' ')) {
        if (!word.empty()) words.push_back(word);
    }
    const auto command = std::find_if(std::begin(Commands), std::end(Commands),
                                      [&](const Command& known) { return known.name == words.front(); });
    if (command == std::end(Commands)) Fail("unknown command");
    words.erase(words.begin());
    const std::string_view rest =
        words.empty() ? std::string_view{} : line.substr(words.front().data() - line.data());
    return (this->*command->run)(std::move(words), rest);
}

Task<> ScriptPlayer::WaitUntil(std::function<bool()> condition, std::string what) {
    const double end = Time().realNow + LongestWait;
    double nextGlance = Time().realNow;
    while (!condition()) {
        if (Time().realNow > end) Fail("waited in vain for " + what);
        if (Time().realNow >= nextGlance) {
            co_await DismissNotice();
            nextGlance = Time().realNow + Glance;
        }
        co_await NextFrame();
    }
}

Task<> ScriptPlayer::DismissNotice() {
    const auto button = std::ranges::find_if(
        noticeButtons, [](const std::string& path) { return CanTap(path) && !IsTooEarlyFor(path); });
    if (button != noticeButtons.end()) co_await TapAt(PlaceOfNode(*button));
}

/// Waits until the node can be tapped. It looks twice, because one notice may follow another.
Task<> ScriptPlayer::WaitUntilFree(std::string path) {
    const double end = Time().realNow + LongestWait;
    for (int glances = 0; glances < 2; glances = CanTap(path) ? glances + 1 : 0) {
        if (Time().realNow > end) Fail(FindObstacle(path));
        co_await DismissNotice();
        co_await RealSeconds(Glance);
    }
}

Task<> ScriptPlayer::Wait(Words words, std::string_view rest) {
    const std::string name(words.size() > 1 ? words[1] : "");
    if (Word(words, 0) == "page") {
        co_await WaitUntil([&] { return IsPageOpen(name); }, "page " + name);
    } else if (words[0] == "state") {
        const auto state = FindEnum<GameStateStruct>(name);
        if (!state) Fail("unknown state");
        co_await WaitUntil([&] { return GameManager::Instance().GameState() == *state; }, "state " + name);
    } else if (words[0] == "node") {
        co_await WaitUntil([&] { return IsNodeThere(name); }, "node " + name);
    } else if (words.size() > 1) {
        co_await WaitUntil(
            [&] { return Holds(ReadValue(words[0]), Word(words, 1), TextFrom(words, rest, 2)); },
            std::string(rest));
    } else {
        co_await RealSeconds(ReadNumber(words[0]));
    }
}

/// Waits as players do, who look at a page before they touch it.
Task<> ScriptPlayer::WaitForGuard(std::string path) {
    while (IsTooEarlyFor(path))
        co_await NextFrame();
}

Task<> ScriptPlayer::Tap(Words words, std::string_view) {
    if (!noticeButtons.empty() && Word(words, 0) != "cell") co_await WaitUntilFree(std::string(words[0]));
    co_await WaitForGuard(std::string(Word(words, 0)));
    co_await TapAt(ReadPlace(words, 0));
}

Task<> ScriptPlayer::Dismiss(Words words, std::string_view) {
    noticeButtons.emplace_back(Word(words, 0));
    co_return;
}

Task<> ScriptPlayer::Build(Words words, std::string_view rest) {
    if (rest == "anything") co_return co_await BuildAnything();
    const auto on = std::ranges::find(words, "on");
    if (on == words.end()) Fail("build TRAP [DIRECTION] on ROW,COL ...");
    const Words choices(words.begin(), on);
    for (auto cell = on + 1; cell != words.end(); ++cell)
        co_await BuildOnCell(choices, SplitList(*cell, ','));
}

Task<> ScriptPlayer::BuildAnything() {
    if (!MapController::FindInstance()) Fail("there is no battle");
    for (auto order = FindOrder(); order && !IsBattleOver(); order = FindOrder()) {
        const Words choices = {order->trap, order->direction}, cell = {order->row, order->column};
        co_await BuildOnCell(choices, cell);
    }
    if (MapController::Instance().GetField().TrapTiles().empty()) Fail("no trap stands");
}

/// Builds the trap by tapping. It tries more than once, because a notice may appear and close the ring.
Task<> ScriptPlayer::BuildOnCell(Words choices, Words cell) {
    constexpr int mostTries = 5;
    const auto trap = FindEnum<TrapType>(Word(choices, 0));
    if (!trap) Fail("unknown trap");
    const std::string_view row = Word(cell, 0), column = Word(cell, 1);
    const std::string name = "cell " + std::string(row) + " " + std::string(column);
    const std::function<bool()> isTime = [&] {
        return IsBattleOver() ||
               (CanPayTrap(*trap) && !MapController::Instance().cameraMove->isPlayAnimation &&
                !FindElementAt(PlaceOfCell(row, column)));
    };
    for (int tries = 0; !IsBattleOver() && !HasTrap(row, column); ++tries) {
        if (tries == mostTries) Fail("it can't be built on " + name);
        co_await WaitUntil(isTime, "the price, and a free " + name);
        if (IsBattleOver()) co_return;
        co_await TapAt(PlaceOfCell(row, column));
        for (const std::string_view choice : choices) {
            const std::string button = "BuildingPopup/" + std::string(choice);
            co_await RealSeconds(Glance);
            if (CanTap(button)) co_await TapAt(PlaceOfNode(button));
        }
        co_await RealSeconds(Glance);
        if (IsPageOpen("BuildingPopup") && !IsBattleOver()) Fail("the ring doesn't offer that on " + name);
    }
}

Task<> ScriptPlayer::Hold(Words words, std::string_view) {
    co_await WaitForGuard(std::string(Word(words, 0)));
    const Vec2 place = ReadPlace(words, 0);
    const float seconds = ReadNumber(words.back());
    PushPointer(InputKind::PointerDown, place);
    co_await RealSeconds(seconds);
    PushPointer(InputKind::PointerUp, place);
    co_await NextFrame();
    co_await NextFrame();
}

/// Scrolls until the node is there. A long list only has nodes for the rows that can be seen, so the search
/// starts at the beginning and goes on a step in each frame.
Task<> ScriptPlayer::Scroll(Words words, std::string_view) {
    if (Word(words, 1) != "to") Fail("scroll PATH to NODE");
    const Object* list = FindNodeByPath(words[0]);
    const Ref<ScrollView> view = list && list->IsActive() ? list->FindInChildren<ScrollView>() : nullptr;
    if (!view) Fail("nothing scrolls in " + std::string(words[0]));
    const std::string path = std::string(words[0]) + "/" + std::string(Word(words, 2));
    constexpr int steps = 200;
    for (int step = 0; !IsNodeThere(path); ++step) {
        if (step > steps) Fail("there is no node " + path);
        const float share = static_cast<float>(step) / steps;
        view->SetNormalizedPosition({share, 1.0f - share});
        co_await NextFrame();
    }
    view->ScrollTo(FindNodeByPath(path)->Get<RectTransform>());
    co_await NextFrame();
    co_await NextFrame();
}

Task<> ScriptPlayer::Open(Words words, std::string_view rest) {
    const std::string name(Word(words, 0));
    const std::string which(words.size() > 1 ? TextFrom(words, rest, 1) : "");
    const auto showExample = [which](Object& page) {
        if (auto* window = page.Find<BaseWindow>()) window->ShowExample(which);
        PlayerData::Instance().Save();  // the example may have given the player something
    };
    co_await WaitUntil(HasFirstPage, "the end of the start");
    MenuView* home = MenuView::Find();
    if (Object* panel = home ? home->OpenPanel(name, true) : nullptr) {
        showExample(*panel);
    } else {
        const auto page = FindEnum<UIName>(name);
        if (!page || !UIManager::Instance().GetPageBean(*page)) Fail("neither a page nor an open tab");
        GUIManager::Instance().ShowUI(*page, showExample);
        co_await WaitUntil([&] { return IsPageOpen(name); }, "page " + name);
    }
    co_await RealSeconds(0.5f);  // until the page has opened
}

Task<> ScriptPlayer::Pass(Words words, std::string_view) {
    constexpr std::string_view units = "smhd";
    constexpr double seconds[] = {1.0, 60.0, 3600.0, 86400.0};
    const std::string_view span = Word(words, 0);
    const std::size_t unit = units.find(span.back());
    if (unit == units.npos) Fail("a time is written 30s, 5m, 25h or 7d");
    DeviceClock::Turn(ReadNumber(span.substr(0, span.size() - 1)) * seconds[unit] * 1000.0);
    TimerSvc::Instance().OnReturnFromBackground();
    co_await RealSeconds(1.1f);  // some features look at the clock once a second
}

Task<> ScriptPlayer::Wander(Words words, std::string_view) {
    if (Word(words, 0) == "until") co_return co_await WanderUntil(std::string(Word(words, 1)));
    const double seconds = ReadNumber(words[0]);
    const bool isAway = words.size() > 1 && words[1] == "away";
    co_await Fingers().Wander(seconds, isAway);
    co_await Fingers().GoHome();
}

/// Plays until the page opens. Running out of time is no error, because random play may build nothing that
/// kills.
Task<> ScriptPlayer::WanderUntil(std::string page) {
    const double end = Time().realNow + LongestWait;
    const std::function<bool()> isOver = [&] { return IsPageOpen(page) || Time().realNow > end; };
    co_await Fingers().PlayOnUntil(isOver);
}

Task<> ScriptPlayer::Poke(Words words, std::string_view) {
    co_await Fingers().TapOnce();
    co_await RealSeconds(ReadNumber(Word(words, 0)));
}

RandomFingers& ScriptPlayer::Fingers() {
    if (!fingers) fingers.emplace(GameRandom().Next());
    return *fingers;
}

Task<> ScriptPlayer::Give(Words, std::string_view rest) {
    if (rest != "everything") Fail("give everything");
    co_await WaitUntil([] { return DataManager::Instance().IsInit(); }, "the tables");
    GivePlayerEverything();
}

Task<> ScriptPlayer::Drag(Words words, std::string_view rest) {
    co_await Carry(words, rest);
    co_await LetGoAt(carriedTo);
}

Task<> ScriptPlayer::Drop(Words, std::string_view) {
    return LetGoAt(carriedTo);
}

Task<> ScriptPlayer::Carry(Words words, std::string_view) {
    const auto to = std::find(words.begin(), words.end(), "to");
    if (to == words.end()) Fail("drag WHAT to WHERE");
    co_await WaitForGuard(std::string(words[0]));
    const Vec2 start = ReadPlace(words, 0);
    carriedTo = ReadPlace(words, static_cast<std::size_t>(to - words.begin()) + 1);
    co_await CarryBetween(start, carriedTo);
}

Task<> ScriptPlayer::Follow(Words words, std::string_view) {
    constexpr float readingSeconds = 2.5f;  // longer than a lesson waits for a target that can't be reached
    constexpr int mostTouches = 100;        // no lesson is that long, so it must be stuck
    const GameManager& game = GameManager::Instance();
    const std::function<bool()> isPlayersTurn = [&game] { return !game.isGuide || IsLessonAsking(); };
    const int touches = words.empty() ? mostTouches : Truncate(ReadNumber(words[0]));
    for (int touch = 0;; ++touch) {
        co_await WaitUntil(isPlayersTurn, "the lesson to go on");
        co_await RealSeconds(readingSeconds);
        if (!game.isGuide) co_return;
        if (touch == touches) break;
        co_await DoAsLessonAsks();
    }
    if (words.empty()) Fail("the lesson doesn't end");
}

Task<> ScriptPlayer::Type(Words, std::string_view rest) {
    InputEvent event;
    event.kind = InputKind::Text;
    event.text = rest;
    Input::Push(event);
    co_await NextFrame();
}

Task<> ScriptPlayer::PressKey(Words words, std::string_view) {
    const std::string_view name = Word(words, 0);
    const auto key = FindEnum<Key>(name);
    if (!key && name.size() != 1) Fail("unknown key");
    InputEvent event;
    event.key = key ? *key : Key{name.front()};
    for (const InputKind kind : {InputKind::KeyDown, InputKind::KeyUp}) {
        event.kind = kind;
        Input::Push(event);
        co_await NextFrame();
    }
}

Task<> ScriptPlayer::Shot(Words words, std::string_view) {
    picture = Word(words, 0);
    co_await Until([this] { return picture.empty(); });
    if (!wasShot) Fail("no picture was taken");
}

/// In the middle of a frame, where the commands run, things aren't in their places yet.
void ScriptPlayer::OnFrameDone() {
    if (fingers) fingers->OnFrameDone();
    if (!picture.empty()) wasShot = shoot(std::exchange(picture, {}));
}

Task<> ScriptPlayer::Print(Words words, std::string_view) {
    const std::string name(Word(words, 0));
    const std::string text = name == "save"      ? SaveText()
                             : name == "touched" ? Fingers().TouchedText()
                                                 : ReadValue(name);
    std::printf("%s = %s\n", name.c_str(), text.c_str());
    std::fflush(stdout);
    co_return;
}

Task<> ScriptPlayer::Expect(Words words, std::string_view rest) {
    const std::string found = ReadValue(Word(words, 0));
    const std::string_view how = Word(words, 1), wanted = TextFrom(words, rest, 2);
    if (!Holds(found, how, wanted)) Fail("it is " + found);
    co_return;
}

Task<> ScriptPlayer::Set(Words words, std::string_view rest) {
    if (!WriteNamedValue(Word(words, 0), TextFrom(words, rest, 1))) Fail("it can't be set");
    if (words[0].starts_with("PlayerData.")) PlayerData::Instance().SaveNow();
    co_return;
}
