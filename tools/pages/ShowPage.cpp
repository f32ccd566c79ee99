/*
 * Turns one page template into a picture file. The command line becomes an Order, which gives the
 * size of the window, the language and the names of the page and the picture. The page then runs
 * in a scene of its own for a fixed number of frames before it is drawn and saved. The exit code
 * is 2 for a command line that can't be used, and 1 when the window doesn't open or the picture
 * isn't saved.
 */
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <string_view>

#include "engine/FrameLoop.h"
#include "engine/assets/Assets.h"
#include "engine/base/Registration.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"
#include "engine/system/Window.h"
#include "engine/ui/Canvas.h"

namespace {

constexpr const char* Help =
    "show_page TEMPLATE PICTURE.png [--size 1080x2340] [--lang en] [--content DIR]\n"
    "Takes a picture of a page as it stands in its template, without a display.\n";

struct Order {
    std::string page;
    std::string picture;
    int width = 1080;
    int height = 2340;
    std::string language = "en";
};

// Splits at the first 'x', so "1080x2340" gives a width of 1080 and a height of 2340. A size of
// zero or less is refused.
bool ReadSize(std::string_view text, Order& order) {
    const auto by = text.find('x');
    if (by == text.npos) return false;
    std::from_chars(text.data(), text.data() + by, order.width);
    std::from_chars(text.data() + by + 1, text.data() + text.size(), order.height);
    return order.width > 0 && order.height > 0;
}

// The first word that is no option names the page and the next one the picture, so a picture is
// proof that there is a page too.
bool ReadOrder(int count, char** words, Order& order) {
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        const bool hasValue = i + 1 < count;
        if (word == "--size" && hasValue) {
            if (!ReadSize(words[++i], order)) return false;
        } else if (word == "--lang" && hasValue) {
            order.language = words[++i];
        } else if (word == "--content" && hasValue) {
            SetAssetFolder(words[++i]);
        } else if (order.page.empty()) {
            order.page = word;
        } else {
            order.picture = word;
        }
    }
    return !order.picture.empty();
}

bool TakePictureOf(const Order& order) {
    constexpr int settledFrames = 60;  // by then the page's entrance is over
    Scene scene;
    scene.Create("camera").Add<Camera>();
    Object& canvas = scene.Create("canvas");
    if (order.width > order.height)
        canvas.Add<Canvas>().pageWidth = 1920.0f;  // the width of pages for editors
    else
        canvas.Add<Canvas>();
    Instantiate(order.page, &canvas).SetActive(true);
    // 60 steps of 1/60 make one second of scene time, however long the frames really take.
    for (int i = 0; i < settledFrames; ++i)
        RunFrameOf(scene, 1.0 / 60.0);
    DrawEverything();
    return SavePicture(TakePicture(), order.picture);
}

}  // namespace

int main(int count, char** words) {
    // The last argument, 0, keeps a driver that the environment already names. Both must be set
    // before the window opens, because SDL reads its driver when it starts.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);
    Order order;
    if (!ReadOrder(count, words, order)) {
        std::fputs(Help, stderr);
        return 2;
    }
    RegisterTypes();
    const auto window = Window::Open("page", order.width, order.height);
    if (!window) return 1;
    Languages::Load();
    Languages::SetCurrent(order.language);
    return TakePictureOf(order) ? 0 : 1;
}
