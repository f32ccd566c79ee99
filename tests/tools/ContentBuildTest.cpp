#include "tools/content/ContentBuild.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <zstd.h>

#include <algorithm>

#include "tools/content/Drawing.h"
#include "tools/content/Files.h"
#include "tools/content/Rig.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::string Square(const std::string& colour, int size = 16) {
    const std::string side = std::to_string(size);
    return "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 16 16' width='16' height='16'><rect "
           "width='" +
           side + "' height='" + side + "' fill='" + colour + "'/></svg>";
}

/// Builds a few content files in a folder of its own.
class SmallContent {
public:
    SmallContent() {
        fs::remove_all(folder);
        Write("art/plan.json", R"({"groups": [{"scale": 2, "pictures": ["tiles/*"]}],
                                      "pivots": [{"pictures": "tiles/red", "at": [0, 0]}]})");
        Write("art/interface/kit.json", R"({"panel": {"size": [16, 16], "left": 4, "top": 3}})");
        Write("art/interface/kit/panel.svg", Square("white"));
        Write("art/tiles/red.svg", Square("#FF0000"));
        Write("art/tiles/small.svg", Square("#0000FF", 8));
        Write("tables/Levels.csv", "id,name\n1,Meadow\n");
        Write("tables/README.md", "Not for the game.");
    }
    ~SmallContent() { fs::remove_all(folder); }

    void Write(const std::string& address, const std::string& text) const {
        WriteFile(Source() / address, text);
    }
    std::vector<std::string> Build() const { return BuildContent(Source(), Output()); }
    fs::path Source() const { return folder / "content"; }
    fs::path Output() const { return folder / "built"; }

    SpriteIndex::Entry Entry(const std::string& name) const {
        for (const SpriteIndex::Entry& entry : Index().entries) {
            if (entry.name == name) return entry;
        }
        return {};
    }
    fs::path FileOf(const std::string& name) const {
        return Output() / SpriteIndex::FileOf(Entry(name).look);
    }
    /// Gives red, green, blue and alpha of the pixel `dx`, `dy` from the picture's lower left corner.
    std::vector<int> Pixel(const std::string& name, int dx, int dy) const {
        const SpriteIndex::Entry entry = Entry(name);
        constexpr int Edge = SpriteIndex::Edge;
        const int width = entry.width + 2 * Edge;
        const std::string packed = ReadFile(FileOf(name));
        Pixels pixels(std::size_t(width) * (entry.height + 2 * Edge) * 4);
        EXPECT_EQ(ZSTD_decompress(pixels.data(), pixels.size(), packed.data(), packed.size()), pixels.size());
        const auto pixel = pixels.begin() + ((Edge + dy) * width + Edge + dx) * 4;
        return {pixel, pixel + 4};
    }

private:
    SpriteIndex Index() const { return SpriteIndex::Read(ReadFile(Output() / SpriteIndex::Address)); }

    fs::path folder = fs::temp_directory_path() / ("content_build_test_" + std::to_string(getpid()));
};

}  // namespace

TEST(ContentBuild, DrawsPicturesWithTheirMeasuresAndCopiesTheRest) {
    const SmallContent content;
    EXPECT_THAT(content.Build(), IsEmpty());
    EXPECT_EQ(ReadFile(content.Output() / "tables/Levels.csv"), "id,name\n1,Meadow\n");
    EXPECT_FALSE(fs::exists(content.Output() / "tables/README.md"));

    const SpriteIndex::Entry red = content.Entry("tiles/red");
    EXPECT_EQ(red.width, 32) << "twice as fine, as its group asks";
    EXPECT_EQ(red.size, (Vec2{16, 16}));
    EXPECT_EQ(red.pivot, (Vec2{0, 16})) << "upper left in the drawing, y up in the game";
    for (const auto& [dx, dy] : {std::pair{0, 0}, {31, 31}, {-4, -4}, {35, 35}}) {
        EXPECT_THAT(content.Pixel("tiles/red", dx, dy), ElementsAre(255, 0, 0, 255))
            << "the edge goes on, else seams show";
    }

    const SpriteIndex::Entry small = content.Entry("tiles/small");
    EXPECT_EQ(small.width, 17) << "without its empty margin, but for the soft edge";
    EXPECT_EQ(small.drawn, (Vec2{0, 7.5f}));
    EXPECT_EQ(small.pivot, (Vec2{8, 8}));
    EXPECT_THAT(content.Pixel("tiles/small", 5, 5), ElementsAre(0, 0, 255, 255));

    const SpriteIndex::Entry panel = content.Entry("interface/kit/panel");
    EXPECT_EQ(panel.left, 4);
    EXPECT_EQ(panel.top, 3);
}

TEST(ContentBuild, DoesOnlyWhatHasChanged) {
    const SmallContent content;
    content.Build();
    const auto timeOf = [&](const fs::path& address) {
        return fs::last_write_time(content.Output() / address);
    };
    const auto table = timeOf("tables/Levels.csv"), tiles = timeOf(content.FileOf("tiles/red")),
               others = timeOf(content.FileOf("interface/kit/panel"));

    // When the sources are copied, their dates are new but their content is the same.
    fs::last_write_time(content.Source() / "art/tiles/red.svg", fs::file_time_type::clock::now());
    content.Build();
    EXPECT_EQ(timeOf(content.FileOf("tiles/red")), tiles);

    content.Write("art/tiles/red.svg", Square("#00FF00"));
    fs::remove(content.Source() / "art/tiles/small.svg");
    content.Build();
    EXPECT_THAT(content.Pixel("tiles/red", 0, 0), ElementsAre(0, 255, 0, 255));
    EXPECT_EQ(content.Entry("tiles/small").name, "");
    EXPECT_EQ(timeOf("tables/Levels.csv"), table);
    EXPECT_EQ(timeOf(content.FileOf("interface/kit/panel")), others);

    fs::remove(content.Source() / "tables/Levels.csv");
    fs::remove(content.FileOf("tiles/red"));
    content.Build();
    EXPECT_FALSE(fs::exists(content.Output() / "tables/Levels.csv"));
    EXPECT_TRUE(fs::exists(content.FileOf("tiles/red"))) << "what got lost comes back";
}

TEST(ContentBuild, NamesABrokenDrawingUntilItIsMended) {
    const SmallContent content;
    content.Write("art/tiles/red.svg", "<svg viewBox='0 0 16 16'><rect");
    for (int i = 0; i < 2; ++i)
        EXPECT_THAT(content.Build(), ElementsAre(HasSubstr("art/tiles/red.svg: ")));
    EXPECT_THAT(content.Pixel("tiles/red", 0, 0), ElementsAre(255, 0, 255, 255));
    EXPECT_THAT(content.Pixel("tiles/small", 5, 5), ElementsAre(0, 0, 255, 255));

    content.Write("art/tiles/red.svg", Square("#FF0000"));
    EXPECT_THAT(content.Build(), IsEmpty());
    EXPECT_THAT(content.Pixel("tiles/red", 0, 0), ElementsAre(255, 0, 0, 255));
}

namespace {

/// Draws pieces over one another, as the game does.
class Canvas {
public:
    static constexpr int Width = 320, Height = 320;

    void Paint(const Drawing& drawing) {
        const Raster raster = Rasterise(drawing);
        EXPECT_EQ(raster.fault, "");
        const int left = int(raster.entry.drawn.x) + 32, bottom = int(raster.entry.drawn.y) + 32;
        for (int y = 0; y < raster.entry.height; ++y) {
            for (int x = 0; x < raster.entry.width; ++x) {
                const std::uint8_t* const over =
                    &raster.pixels[(std::size_t(y) * raster.entry.width + x) * 4];
                float* const under = &pixels[(std::size_t(y + bottom) * Width + x + left) * 4];
                for (int i = 0; i < 4; ++i)
                    under[i] = over[i] + under[i] * (1.0f - over[3] / 255.0f);
            }
        }
    }
    /// Counts the pixels that look different.
    int Difference(const Canvas& other) const {
        int count = 0;
        for (std::size_t i = 0; i < pixels.size(); i += 4) {
            float largest = 0.0f;
            for (std::size_t k = i; k < i + 4; ++k)
                largest = std::max(largest, std::abs(pixels[k] - other.pixels[k]));
            count += largest > 8.0f;
        }
        return count;
    }

private:
    std::vector<float> pixels = std::vector<float>(Width * Height * 4);
};

}  // namespace

TEST(Rigs, PutTogetherLookLikeTheirDrawings) {
    const std::vector<SourceFile> sources = ReadSources("content");
    const Rigs cut = CutRigs(sources);
    EXPECT_THAT(cut.faults, IsEmpty());
    EXPECT_GT(cut.rigs.size(), 90u);
    for (const Rig& rig : cut.rigs) {
        for (const auto& [skin, slots] : rig.json["skins"].items()) {
            Canvas pieces, whole;
            std::string file;
            for (const Json& slot : rig.json["slots"]) {
                if (!slots.contains(slot["name"])) continue;
                const std::string name = slots[slot["name"].get<std::string>()];
                const auto piece = std::find_if(rig.pieces.begin(), rig.pieces.end(),
                                                [&](const Drawing& d) { return d.name == name; });
                ASSERT_NE(piece, rig.pieces.end()) << name;
                file = piece->file;
                if (!slot.contains("show")) pieces.Paint(*piece);
            }
            const auto source = std::find_if(sources.begin(), sources.end(),
                                             [&](const auto& f) { return f.address == file; });
            whole.Paint({.name = {}, .file = file, .svg = source->text, .margin = 32.0f, .pivot = {}});
            EXPECT_EQ(pieces.Difference(whole), 0) << file;
        }
    }
}
