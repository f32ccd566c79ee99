#include "engine/draw/Font.h"

#include <fcntl.h>
#include <ft2build.h>
#include <unistd.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <array>
#include <deque>
#include <filesystem>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/draw/DistanceField.h"
#include "engine/draw/Texture.h"
#include "engine/system/Window.h"

namespace {

constexpr int DrawnSize = 64;  // size of the lettering in all pictures, in pixels
constexpr int Margin = 12;
static_assert(GlyphPicture::Reach == static_cast<float>(Margin) / DrawnSize);

/// A texture for letters. Its four channels are filled one after another, in rows.
class GlyphPage {
public:
    static constexpr int Size = 960;  // fits beside a picture as wide as the screen

    /// Returns false when the page is full.
    bool Add(const std::vector<std::uint8_t>& field, int width, int height, GlyphPicture& picture) {
        if (x + width > Size - Border) {
            x = Border;
            y += rowHeight;
            rowHeight = 0;
        }
        if (y + height > Size - Border) {
            if (++channel == 4) return false;
            x = y = Border;
            rowHeight = 0;
        }
        Write(field, width, height);
        picture.page = &texture;
        picture.channel = channel;
        picture.uvMin = Vec2{static_cast<float>(x), static_cast<float>(y)} / Size;
        picture.uvMax = Vec2{static_cast<float>(x + width), static_cast<float>(y + height)} / Size;
        x += AlignedUp(width);
        rowHeight = std::max(rowHeight, AlignedUp(height));
        return true;
    }

private:
    /// This rim of the page stays empty, because a letter at the rim takes in a little of what lies beside
    /// it.
    static constexpr int Border = 4;

    static int AlignedUp(int value) { return (value + 3) / 4 * 4; }

    /// Writes into one channel. The others must keep their letters, so this class has its own copy of the
    /// page.
    void Write(const std::vector<std::uint8_t>& field, int width, int height) {
        Pixels part(static_cast<std::size_t>(width) * height * 4);
        for (int row = 0; row < height; ++row) {
            for (int column = 0; column < width; ++column) {
                std::uint8_t* pixel = &pixels[(static_cast<std::size_t>(y + row) * Size + x + column) * 4];
                pixel[channel] = field[static_cast<std::size_t>(row) * width + column];
                std::copy_n(pixel, 4, &part[(static_cast<std::size_t>(row) * width + column) * 4]);
            }
        }
        texture.Update(x, y, width, height, std::move(part));
    }

    Pixels pixels = Pixels(static_cast<std::size_t>(Size) * Size * 4);
    Texture texture{Size, Size, [this] { return pixels; }};
    int channel = 0;
    int x = Border;
    int y = Border;
    int rowHeight = 0;
};

/// Walks along a glyph's outline.
class OutlineTracer {
public:
    const std::vector<std::uint8_t>& Trace(FT_Outline& outline, Vec2 newCorner, int width, int height) {
        static constexpr FT_Outline_Funcs Steps{
            [](const FT_Vector* to, void* tracer) { return Of(tracer).Jump(*to); },
            [](const FT_Vector* to, void* tracer) {
                return Of(tracer).Go(*to, [](auto& field, Vec2 from, Vec2 to) { field.AddLine(from, to); });
            },
            [](const FT_Vector* control, const FT_Vector* to, void* tracer) {
                const Vec2 middle = Of(tracer).At(*control);
                return Of(tracer).Go(
                    *to, [&](auto& field, Vec2 from, Vec2 to) { field.AddCurve(from, middle, to); });
            },
            [](const FT_Vector* control1, const FT_Vector* control2, const FT_Vector* to, void* tracer) {
                const Vec2 first = Of(tracer).At(*control1), second = Of(tracer).At(*control2);
                return Of(tracer).Go(
                    *to, [&](auto& field, Vec2 from, Vec2 to) { field.AddCurve(from, first, second, to); });
            },
            0,
            0};
        corner = newCorner;
        field.Begin(width, height, Margin);
        FT_Outline_Decompose(&outline, &Steps, this);
        return field.End();
    }

private:
    static OutlineTracer& Of(void* tracer) { return *static_cast<OutlineTracer*>(tracer); }
    Vec2 At(const FT_Vector& point) const {
        return Vec2{static_cast<float>(point.x), static_cast<float>(point.y)} / 64.0f - corner;
    }
    int Jump(const FT_Vector& to) {
        pen = At(to);
        return 0;
    }
    template <class Add>
    int Go(const FT_Vector& to, Add add) {
        const Vec2 next = At(to);
        add(field, pen, next);
        pen = next;
        return 0;
    }

    DistanceField field;
    Vec2 corner;
    Vec2 pen;
};

/// Reads a part of a font. FreeType by itself would map the whole file, and soon hold all 20 MB of the Asian
/// one.
unsigned long ReadFont(FT_Stream stream, unsigned long offset, unsigned char* bytes, unsigned long count) {
    const ssize_t read =
        pread(static_cast<int>(stream->descriptor.value), bytes, count, static_cast<off_t>(offset));
    return static_cast<unsigned long>(std::max<ssize_t>(read, 0));
}

class Faces {
public:
    Faces() {
        FT_Init_FreeType(&library);
        latin = Open("fonts/latin.ttf", 0);
    }

    float Advance(char32_t character, bool inJapan) {
        FT_Face face = FaceFor(character, inJapan);
        if (!face || FT_Load_Char(face, character, FT_LOAD_NO_HINTING) != 0) return 0.0f;
        return static_cast<float>(face->glyph->linearHoriAdvance) / 65536.0f / DrawnSize;
    }

    GlyphPicture Draw(char32_t character, bool inJapan) {
        GlyphPicture picture;
        FT_Face face = FaceFor(character, inJapan);
        if (face && FT_Load_Char(face, character, FT_LOAD_NO_HINTING) == 0) {
            AddPicture(*face->glyph, picture);
        }
        return picture;
    }

private:
    FT_Face Open(std::string_view address, int number) {
        FT_Face face = nullptr;
        try {
            const std::filesystem::path file = AssetPath(address);
            FT_StreamRec& stream = files.emplace_back();
            stream.size = file_size(file);
            stream.descriptor.value = open(file.c_str(), O_RDONLY | O_CLOEXEC);
            stream.read = &ReadFont;
            FT_Open_Args source{};
            source.flags = FT_OPEN_STREAM;
            source.stream = &stream;
            if (FT_Open_Face(library, &source, number, &face) != 0)
                throw std::runtime_error(file.string() + " is no font");
            FT_Set_Pixel_Sizes(face, 0, DrawnSize);
        } catch (const std::exception& problem) {
            LogError(std::string("no lettering: ") + problem.what());
        }
        return face;
    }

    FT_Face FaceFor(char32_t character, bool inJapan) {
        if (latin && FT_Get_Char_Index(latin, character) != 0) return latin;
        FT_Face asian = AsianFace(inJapan);
        return asian && (FT_Get_Char_Index(asian, character) != 0 || !latin) ? asian : latin;
    }

    /// Opens the font when its first letter is needed, because these fonts are large.
    FT_Face AsianFace(bool inJapan) {
        std::optional<FT_Face>& face = inJapan ? japanese : chinese;
        if (!face) face = Open("fonts/cjk.ttc", inJapan ? 0 : 2);
        return *face;
    }

    void AddPicture(FT_GlyphSlotRec& slot, GlyphPicture& picture) {
        FT_BBox bounds;
        FT_Outline_Get_CBox(&slot.outline, &bounds);
        if (bounds.xMin == bounds.xMax) return;
        const int left = static_cast<int>(bounds.xMin >> 6) - Margin;
        const int bottom = static_cast<int>(bounds.yMin >> 6) - Margin;
        const int width = static_cast<int>((bounds.xMax + 63) >> 6) + Margin - left;
        const int height = static_cast<int>((bounds.yMax + 63) >> 6) + Margin - bottom;
        const std::vector<std::uint8_t>& field =
            tracer.Trace(slot.outline, {static_cast<float>(left), static_cast<float>(bottom)}, width, height);
        picture.box = {static_cast<float>(left) / DrawnSize, static_cast<float>(bottom) / DrawnSize,
                       static_cast<float>(width) / DrawnSize, static_cast<float>(height) / DrawnSize};
        if (!pages.empty() && pages.back()->Add(field, width, height, picture)) return;
        pages.push_back(std::make_unique<GlyphPage>());
        pages.back()->Add(field, width, height, picture);
    }

    FT_Library library = nullptr;
    std::deque<FT_StreamRec> files;  // of the faces; they stay open as long as these
    FT_Face latin = nullptr;
    std::optional<FT_Face> chinese;
    std::optional<FT_Face> japanese;
    std::vector<std::unique_ptr<GlyphPage>> pages;
    OutlineTracer tracer;
};

Faces& AllFaces() {
    static Faces& faces = *new Faces;  // never destroyed: its textures outlive the window
    return faces;
}

bool usesJapaneseForms = false;
int generation = 1;

}  // namespace

Glyph Font::GetGlyph(char32_t character) {
    static std::array<std::unordered_map<char32_t, float>, 2> advances;
    const auto [entry, isNew] = advances[usesJapaneseForms].try_emplace(character);
    if (isNew) entry->second = AllFaces().Advance(character, usesJapaneseForms);
    return {character, usesJapaneseForms, entry->second};
}

const GlyphPicture& Font::GetPicture(const Glyph& glyph) {
    static const GlyphPicture nothing;
    static std::array<std::unordered_map<char32_t, GlyphPicture>, 2> pictures;
    auto& known = pictures[glyph.isJapanese];
    const auto found = known.find(glyph.character);
    if (found != known.end()) return found->second;
    if (!Window::IsOpen()) return nothing;
    return known.emplace(glyph.character, AllFaces().Draw(glyph.character, glyph.isJapanese)).first->second;
}

void Font::UseJapaneseForms(bool japanese) {
    if (usesJapaneseForms == japanese) return;
    usesJapaneseForms = japanese;
    ++generation;
}

int Font::Generation() {
    return generation;
}
