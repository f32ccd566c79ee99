#include "tools/content/Pictures.h"

#include <zstd.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <mutex>
#include <stdexcept>

#include "engine/draw/Halve.h"
#include "tools/content/Files.h"
#include "tools/content/Parallel.h"

namespace {

constexpr int CompressionLevel = 5;

/// Gives the pictures that the last build has made, by name.
std::map<std::string, SpriteIndex::Entry> FormerEntries(const std::filesystem::path& folder) {
    std::map<std::string, SpriteIndex::Entry> entries;
    try {
        for (const SpriteIndex::Entry& entry :
             SpriteIndex::Read(ReadFile(folder / SpriteIndex::Address)).entries)
            entries.emplace(entry.name, entry);
    } catch (const std::exception&) {
        return {};  // the index has an old format or is incomplete, so everything is drawn again
    }
    return entries;
}

/// Gives the pixels with the outermost ones repeated around them.
Pixels WithEdge(const Raster& raster) {
    constexpr int Edge = SpriteIndex::Edge;
    const int width = raster.entry.width, height = raster.entry.height;
    Pixels framed;
    for (int y = -Edge; y < height + Edge; ++y) {
        const std::uint8_t* const row = &raster.pixels[std::size_t(std::clamp(y, 0, height - 1)) * width * 4];
        for (int x = -Edge; x < width + Edge; ++x) {
            const std::uint8_t* const pixel = row + std::clamp(x, 0, width - 1) * 4;
            framed.insert(framed.end(), pixel, pixel + 4);
        }
    }
    return framed;
}

std::string Pack(const Pixels& pixels) {
    std::string packed(ZSTD_compressBound(pixels.size()), '\0');
    const std::size_t size =
        ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size(), CompressionLevel);
    if (ZSTD_isError(size)) throw std::runtime_error(ZSTD_getErrorName(size));
    packed.resize(size);
    return packed;
}

/// Packs the pixels at half their width and height.
std::string PackSmall(Pixels pixels, const SpriteIndex::Entry& entry) {
    int width = entry.width + 2 * SpriteIndex::Edge, height = entry.height + 2 * SpriteIndex::Edge;
    Halve(pixels, width, height);
    pixels.resize(std::size_t(width) * height * 4);
    return Pack(pixels);
}

}  // namespace

Pictures BuildPictures(const std::vector<Drawing>& drawings, const std::filesystem::path& folder) {
    Pictures pictures;
    const std::map<std::string, SpriteIndex::Entry> former = FormerEntries(folder);
    std::vector<const Drawing*> changed;
    for (const Drawing& drawing : drawings) {
        const auto old = former.find(drawing.name);
        const bool isSame = old != former.end() && old->second.source == drawing.Source() &&
                            std::ranges::all_of(old->second.Files(), [&](const std::string& address) {
                                return std::filesystem::exists(folder / address);
                            });
        if (isSame) {
            pictures.index.entries.push_back(old->second);
        } else {
            changed.push_back(&drawing);
        }
    }
    // The longest drawings come first, so that no processor is left alone with one at the end.
    std::ranges::sort(changed, std::greater(), [](const Drawing* drawing) { return drawing->svg.size(); });
    std::mutex writing;
    InParallel(changed.size(), [&](std::size_t i) {
        Raster raster = Rasterise(*changed[i]);
        const Pixels pixels = WithEdge(raster);
        const std::string packed = Pack(pixels),
                          small = raster.entry.HasSmallFile() ? PackSmall(pixels, raster.entry) : "";
        raster.entry.look =
            HashOf({reinterpret_cast<const char*>(pixels.data()), pixels.size()}, raster.entry.width);
        const std::lock_guard lock(writing);
        WriteFile(folder / SpriteIndex::FileOf(raster.entry.look), packed);
        if (!small.empty()) WriteFile(folder / SpriteIndex::SmallFileOf(raster.entry.look), small);
        pictures.index.entries.push_back(raster.entry);
        if (!raster.fault.empty()) pictures.faults.push_back(raster.fault);
    });
    // Is sorted so that the same content always gives the same index, however much was drawn again.
    std::ranges::sort(pictures.index.entries, {}, &SpriteIndex::Entry::name);
    std::ranges::sort(pictures.faults);
    return pictures;
}
