#include "engine/draw/Painter.h"

#include <GLES3/gl3.h>
#include <png.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/draw/Batcher.h"
#include "engine/draw/Camera.h"
#include "engine/draw/HiddenPaint.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TexturePages.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include "engine/system/Window.h"

namespace {

/// All active renderers in painting order. They are sorted again only when a renderer was added, removed or
/// moved to another layer or order, or when the tree changed.
class Painters {
public:
    void Join(Renderer& renderer) {
        entries.push_back({&renderer, {}, 0, 0, ++joined});
        isSorted = false;
    }

    void Leave(Renderer& renderer) {
        // Searches from the end, where effects are, because they come and go most often.
        const auto found = std::ranges::find(entries.rbegin(), entries.rend(), &renderer, &Entry::renderer);
        if (found == entries.rend()) return;
        entries.erase(std::next(found).base());
        isSorted = false;
    }

    void Draw(DrawList& list) {
        if (HasChanged()) Sort();
        for (std::size_t i = 0; i < paintedOnTheirOwn; ++i)
            entries[i].renderer->Draw(list);
    }

private:
    struct Entry {
        Renderer* renderer;
        SortingLayer layer;
        int order;
        std::uint32_t placeInTree;
        std::uint64_t joined;  // when it was added; sorts the renderers of one object
        bool isPaintedByCanvas = false;

        auto Key() const { return std::tuple(isPaintedByCanvas, layer, order, placeInTree, joined); }
    };

    bool HasChanged() const {
        const Scene* scene = FindCurrentScene();
        if (!isSorted || (scene && scene->TreeChanges() != treeChanges)) return true;
        return std::any_of(entries.begin(), entries.end(), [](const Entry& entry) {
            return entry.layer != entry.renderer->sortingLayer || entry.order != entry.renderer->sortingOrder;
        });
    }

    void Sort() {
        if (Scene* scene = FindCurrentScene()) {
            scene->NumberTree();
            treeChanges = scene->TreeChanges();
        }
        canvases.clear();
        for (Entry& entry : entries) {
            entry.layer = entry.renderer->sortingLayer;
            entry.order = entry.renderer->sortingOrder;
            entry.placeInTree = entry.renderer->GetObject().PlaceInTree().first;
            if (entry.renderer->PaintsBelow()) canvases.push_back(entry.renderer->GetObject().PlaceInTree());
        }
        paintedOnTheirOwn = 0;
        for (Entry& entry : entries) {
            entry.isPaintedByCanvas = !entry.renderer->PaintsBelow() && IsBelowCanvas(entry.placeInTree);
            if (!entry.isPaintedByCanvas) ++paintedOnTheirOwn;
        }
        std::sort(entries.begin(), entries.end(),
                  [](const Entry& a, const Entry& b) { return a.Key() < b.Key(); });
        isSorted = true;
    }

    bool IsBelowCanvas(std::uint32_t place) const {
        return std::any_of(canvases.begin(), canvases.end(), [&](const TreePlace& canvas) {
            return place >= canvas.first && place <= canvas.last;
        });
    }

    std::vector<Entry> entries;
    std::vector<TreePlace> canvases;
    std::size_t paintedOnTheirOwn = 0;
    std::uint64_t joined = 0;
    std::uint64_t treeChanges = 0;
    bool isSorted = true;
};

Painters painters;

struct View {
    Rect visible;
    Color background;
};

View CurrentView() {
    if (const Camera* camera = FindMainCamera()) return {camera->VisibleRect(), camera->background};
    const Vec2 screen = ScreenSize();  // without a camera the interface lies around the origin, see Canvas
    return {{-540.0f, -540.0f * screen.y / screen.x, 1080.0f, 1080.0f * screen.y / screen.x},
            {0.0f, 0.0f, 0.0f, 1.0f}};
}

}  // namespace

void Renderer::OnEnable() {
    painters.Join(*this);
}
void Renderer::OnDisable() {
    painters.Leave(*this);
}

void Renderer::DrawAmongWidgets(DrawList& list, const Paint& around) {
    list.SetAround(around);
    Draw(list);
    list.SetAround({});
}

namespace {

/// Returns whether the computer has slept since the last call. Some graphics drivers lose all textures then.
bool HasSlept() {
    using std::chrono::nanoseconds;
    const auto read = [](clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return std::chrono::seconds(time.tv_sec) + nanoseconds(time.tv_nsec);
    };
    constexpr std::chrono::milliseconds Shortest(500);
    static nanoseconds sleptBefore = nanoseconds::max();
    const nanoseconds slept = read(CLOCK_BOOTTIME) - read(CLOCK_MONOTONIC);
    return slept - Shortest > std::exchange(sleptBefore, slept);
}

/// Returns all that can be seen, and sets the background as it looks below it. The list keeps its memory from
/// frame to frame.
const DrawList& ListEverything(View& view) {
    static DrawList list;
    static HiddenPaint hidden;
    const Vec2 screen = ScreenSize();
    const auto paint = [&] {
        Texture::BeginPicture();
        list.Begin(screen.x / view.visible.width);
        painters.Draw(list);
    };
    if (HasSlept()) Texture::ReleaseAll();
    paint();
    if (AllTexturePages().IsOverfull()) {
        Texture::ReleaseUnseen();
        paint();
    }
    if (AllTexturePages().IsOverfull()) {  // the free places are too small
        Texture::ReleaseAll();
        paint();
        Texture::PackAnew();
        paint();
    }
    hidden.Drop(list, view.visible, screen);
    view.background = hidden.BelowVeils(view.background);
    return list;
}

void Clear(Color color) {
    glClearColor(color.r, color.g, color.b, 1.0f);
    glClear(GL_COLOR_BUFFER_BIT);
}

/// Draws with the picture's lower left corner at `corner`.
void DrawAt(Vec2 corner) {
    static Batcher batcher;
    View view = CurrentView();
    const Color besidePicture = view.background;
    const Vec2 screen = ScreenSize();
    const DrawList& list = ListEverything(view);
    // Before clearing: else Mesa draws that apart, and may free a lock that its thread still holds.
    Texture::FinishLoading();
    const auto x = static_cast<GLint>(corner.x), y = static_cast<GLint>(corner.y);
    const auto width = static_cast<GLsizei>(screen.x), height = static_cast<GLsizei>(screen.y);
    glViewport(x, y, width, height);
    Clear(besidePicture);
    if (view.background != besidePicture) {
        glEnable(GL_SCISSOR_TEST);
        glScissor(x, y, width, height);
        Clear(view.background);
        glDisable(GL_SCISSOR_TEST);
    }
    batcher.Draw(list, view.visible);
}

}  // namespace

void DrawEverything() {
    DrawAt(Window::PictureCorner());
}

float PaintedLayers() {
    View view = CurrentView();
    return ListEverything(view).PaintedArea(view.visible) / (view.visible.width * view.visible.height);
}

Color Picture::At(int x, int y) const {
    const std::uint8_t* pixel = &pixels[(static_cast<std::size_t>(y) * width + x) * 4];
    return Color{pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

/// Draws into a picture of its own, because what a window shows can't be read reliably.
Picture TakePicture() {
    const Vec2 screen = ScreenSize();
    Picture picture{static_cast<int>(screen.x), static_cast<int>(screen.y), {}};
    picture.pixels.resize(static_cast<std::size_t>(picture.width) * picture.height * 4);
    GLuint framebuffer = 0, colors = 0;
    glGenFramebuffers(1, &framebuffer);
    glGenRenderbuffers(1, &colors);
    glBindRenderbuffer(GL_RENDERBUFFER, colors);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, picture.width, picture.height);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colors);
    DrawAt({});
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glDeleteRenderbuffers(1, &colors);
    glDeleteFramebuffers(1, &framebuffer);
    return picture;
}

bool SavePicture(const Picture& picture, const std::string& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(picture.width);
    image.height = static_cast<png_uint_32>(picture.height);
    image.format = PNG_FORMAT_RGBA;
    Pixels opaque = picture.pixels;
    for (std::size_t i = 3; i < opaque.size(); i += 4)
        opaque[i] = 255;
    const int fromBelow = -picture.width * 4;
    if (png_image_write_to_file(&image, file.c_str(), 0, opaque.data(), fromBelow, nullptr) != 0) return true;
    LogError("can't write " + file + ": " + image.message);
    return false;
}
