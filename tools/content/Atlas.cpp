#include "tools/content/Atlas.h"

#include <zstd.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <mutex>
#include <numeric>
#include <stdexcept>
#include <unordered_map>

#include "tools/content/Files.h"
#include "tools/content/Parallel.h"

namespace {

constexpr int LargestPage = 2048;
/// The edge of every picture is repeated around it this often, so that tiles meet without a seam, also when a
/// page is drawn at a quarter of its size.
constexpr int Edge = 4;
constexpr int CompressionLevel = 5;

std::string_view TextOf(const Pixels& pixels) {
    return {reinterpret_cast<const char*>(pixels.data()), pixels.size()};
}

std::string PageStart(const std::string& group) {
    return "art/" + group + '-';
}

/// What the last build has made.
class FormerBuild {
public:
    explicit FormerBuild(const std::filesystem::path& folder) : folder(folder) {
        try {
            index = SpriteIndex::Read(ReadFile(folder / SpriteIndex::Address));
        } catch (const std::exception&) {
            index = {};  // of an older kind, or cut off: everything is drawn anew
        }
        pages = std::vector<Page>(index.pages.size());
        for (const SpriteIndex::Entry& entry : index.entries)
            bySource.emplace(Key(entry.name, entry.source), &entry);
    }

    /// False when a drawing of the group has changed, came or went; otherwise its pages stay and are listed
    /// again.
    bool TakeOver(const AtlasGroup& group, SpriteIndex& into) const {
        std::map<int, int> newNumbers;
        std::vector<SpriteIndex::Entry> entries;
        for (const Drawing& drawing : group.drawings) {
            const auto found = bySource.find(Key(drawing.name, drawing.Source()));
            if (found == bySource.end()) return false;
            const SpriteIndex::Entry& entry = entries.emplace_back(*found->second);
            if (!IsPageOf(group, index.pages[entry.page])) return false;
            newNumbers.emplace(entry.page, 0);
        }
        const auto isOnThem = [&](const SpriteIndex::Entry& entry) {
            return newNumbers.contains(entry.page);
        };
        if (std::size_t(std::count_if(index.entries.begin(), index.entries.end(), isOnThem)) !=
            entries.size())
            return false;
        for (auto& [old, now] : newNumbers) {
            now = int(into.pages.size());
            into.pages.push_back(index.pages[old]);
        }
        for (SpriteIndex::Entry& entry : entries) {
            entry.page = newNumbers.at(entry.page);
            into.entries.push_back(std::move(entry));
        }
        return true;
    }

    std::optional<Raster> Find(const Drawing& drawing) {
        const auto found = bySource.find(Key(drawing.name, drawing.Source()));
        if (found == bySource.end()) return std::nullopt;
        const SpriteIndex::Entry& entry = *found->second;
        const Pixels& page = Unpack(entry.page);
        const int pageWidth = index.pages[entry.page].width;
        if (page.empty()) return std::nullopt;
        Raster raster{
            .entry = entry, .pixels = Pixels(std::size_t(entry.width) * entry.height * 4), .fault = {}};
        for (int y = 0; y < entry.height; ++y) {
            std::memcpy(&raster.pixels[std::size_t(y) * entry.width * 4],
                        &page[(std::size_t(entry.y + y) * pageWidth + entry.x) * 4],
                        std::size_t(entry.width) * 4);
        }
        return raster;
    }

private:
    struct Page {
        std::once_flag unpacked;
        Pixels pixels;
    };

    static std::uint64_t Key(const std::string& name, std::uint64_t source) { return HashOf(name, source); }

    bool IsPageOf(const AtlasGroup& group, const SpriteIndex::Page& page) const {
        const std::string start = PageStart(group.name);
        return page.address.starts_with(start) && std::filesystem::exists(folder / page.address);
    }

    /// Empty when the file is missing or damaged.
    const Pixels& Unpack(int number) {
        Page& page = pages[number];
        std::call_once(page.unpacked, [&] {
            const SpriteIndex::Page& place = index.pages[number];
            const std::string packed = ReadFile(folder / place.address);
            page.pixels.resize(std::size_t(place.width) * place.height * 4);
            if (ZSTD_decompress(page.pixels.data(), page.pixels.size(), packed.data(), packed.size()) !=
                page.pixels.size()) {
                page.pixels.clear();
            }
        });
        return page.pixels;
    }

    std::filesystem::path folder;
    SpriteIndex index;
    std::vector<Page> pages;
    std::unordered_map<std::uint64_t, const SpriteIndex::Entry*> bySource;
};

/// Fills pages with rows of pictures of like height.
class Packer {
public:
    struct Place {
        int page, x, y;
    };
    struct Size {
        int width = 0, height = 0;
    };

    explicit Packer(int width) : rowWidth(width) {}

    /// Expects the tallest first.
    Place Add(int width, int height) {
        if (rowX + width > rowWidth) {
            rowX = 0;
            rowY += rowHeight;
            rowHeight = 0;
        }
        if (sizes.empty() || rowY + height > LargestPage) {
            sizes.emplace_back();
            rowX = rowY = rowHeight = 0;
        }
        const Place place{int(sizes.size()) - 1, rowX, rowY};
        rowX += width;
        rowHeight = std::max(rowHeight, height);
        sizes.back() = {std::max(sizes.back().width, rowX), std::max(sizes.back().height, rowY + height)};
        return place;
    }
    const std::vector<Size>& Sizes() const { return sizes; }

private:
    int rowWidth;
    int rowX = 0, rowY = 0, rowHeight = 0;
    std::vector<Size> sizes;
};

void Copy(const Raster& raster, Pixels& page, int pageWidth) {
    const SpriteIndex::Entry& entry = raster.entry;
    const auto pixel = [](auto& pixels, int width, int x, int y) {
        return &pixels[(std::size_t(y) * width + x) * 4];
    };
    for (int y = -Edge; y < entry.height + Edge; ++y) {
        const int from = std::clamp(y, 0, entry.height - 1);
        std::memcpy(pixel(page, pageWidth, entry.x, entry.y + y), pixel(raster.pixels, entry.width, 0, from),
                    std::size_t(entry.width) * 4);
        for (int x = 1; x <= Edge; ++x) {
            std::memcpy(pixel(page, pageWidth, entry.x - x, entry.y + y),
                        pixel(raster.pixels, entry.width, 0, from), 4);
            std::memcpy(pixel(page, pageWidth, entry.x + entry.width - 1 + x, entry.y + y),
                        pixel(raster.pixels, entry.width, entry.width - 1, from), 4);
        }
    }
}

std::string Pack(const Pixels& pixels) {
    std::string packed(ZSTD_compressBound(pixels.size()), '\0');
    const std::size_t size =
        ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size(), CompressionLevel);
    if (ZSTD_isError(size)) throw std::runtime_error(ZSTD_getErrorName(size));
    packed.resize(size);
    return packed;
}

/// One group on its way to its pages.
class GroupPages {
public:
    GroupPages(const std::string& name, std::vector<Raster> drawn) : name(name), rasters(std::move(drawn)) {
        std::sort(rasters.begin(), rasters.end(), [](const Raster& a, const Raster& b) {
            return std::tuple(-a.entry.height, -a.entry.width, std::string_view(a.entry.name)) <
                   std::tuple(-b.entry.height, -b.entry.width, std::string_view(b.entry.name));
        });
        Place();
    }

    std::size_t Count() const { return sizes.size(); }

    void AddTo(SpriteIndex& index) const {
        const int first = int(index.pages.size());
        for (std::size_t i = 0; i < sizes.size(); ++i) {
            index.pages.push_back({Address(i), sizes[i].width, sizes[i].height});
        }
        for (const Raster& raster : rasters) {
            index.entries.push_back(raster.entry);
            index.entries.back().page += first;
        }
    }

    void Write(std::size_t page, const std::filesystem::path& folder) const {
        const auto [width, height] = sizes[page];
        Pixels pixels(std::size_t(width) * height * 4);
        for (const Raster& raster : rasters) {
            if (std::size_t(raster.entry.page) == page) Copy(raster, pixels, width);
        }
        WriteFile(folder / Address(page), Pack(pixels));
    }

private:
    std::string Address(std::size_t page) const { return PageStart(name) + std::to_string(page) + ".zst"; }

    /// Pictures that look the same share a place: the base plate of thirty traps.
    void Place() {
        int widest = 0;
        std::size_t area = 0;
        for (const Raster& raster : rasters) {
            const int width = raster.entry.width + 2 * Edge, height = raster.entry.height + 2 * Edge;
            widest = std::max(widest, width);
            area += std::size_t(width) * height;
        }
        int pageWidth = 256;
        while (pageWidth < LargestPage && std::size_t(pageWidth) * pageWidth < area)
            pageWidth *= 2;
        Packer packer(std::max(widest, pageWidth));
        std::map<std::uint64_t, Packer::Place> placed;
        for (Raster& raster : rasters) {
            SpriteIndex::Entry& entry = raster.entry;
            const auto [place, isNew] = placed.try_emplace(HashOf(TextOf(raster.pixels), entry.width));
            if (isNew) place->second = packer.Add(entry.width + 2 * Edge, entry.height + 2 * Edge);
            entry.page = place->second.page;
            entry.x = place->second.x + Edge;
            entry.y = place->second.y + Edge;
        }
        sizes = packer.Sizes();
    }

    std::string name;
    std::vector<Raster> rasters;
    std::vector<Packer::Size> sizes;
};

std::vector<std::vector<Raster>> RasteriseAll(const std::vector<const AtlasGroup*>& groups,
                                              FormerBuild& former) {
    struct Job {
        const Drawing* drawing;
        Raster* raster;
    };
    std::vector<std::vector<Raster>> rasters;
    std::vector<Job> jobs;
    for (const AtlasGroup* group : groups) {
        rasters.emplace_back(group->drawings.size());
        for (std::size_t i = 0; i < group->drawings.size(); ++i) {
            jobs.push_back({&group->drawings[i], &rasters.back()[i]});
        }
    }
    // The long ones first, so that no processor is left with them at the end.
    std::stable_sort(jobs.begin(), jobs.end(), [](const Job& a, const Job& b) {
        return a.drawing->svg.size() > b.drawing->svg.size();
    });
    InParallel(jobs.size(), [&](std::size_t i) {
        std::optional<Raster> found = former.Find(*jobs[i].drawing);
        *jobs[i].raster = found ? std::move(*found) : Rasterise(*jobs[i].drawing);
    });
    return rasters;
}

/// The same content gives the same index, whatever was taken over.
void SortByName(SpriteIndex& index) {
    const std::vector<SpriteIndex::Page> old = index.pages;
    const auto byAddress = [](const auto& a, const auto& b) { return a.address < b.address; };
    std::sort(index.pages.begin(), index.pages.end(), byAddress);
    for (SpriteIndex::Entry& entry : index.entries) {
        const auto page =
            std::lower_bound(index.pages.begin(), index.pages.end(), old[entry.page], byAddress);
        entry.page = int(page - index.pages.begin());
    }
    std::sort(index.entries.begin(), index.entries.end(),
              [](const auto& a, const auto& b) { return a.name < b.name; });
}

}  // namespace

Atlases BuildAtlases(const std::vector<AtlasGroup>& groups, const std::filesystem::path& folder) {
    Atlases atlases;
    FormerBuild former(folder);
    std::vector<const AtlasGroup*> changed;
    for (const AtlasGroup& group : groups) {
        if (!former.TakeOver(group, atlases.index)) changed.push_back(&group);
    }
    std::vector<std::vector<Raster>> rasters = RasteriseAll(changed, former);
    std::vector<GroupPages> packed;
    std::vector<std::pair<std::size_t, std::size_t>> pages;  // group and page
    for (std::size_t i = 0; i < changed.size(); ++i) {
        for (const Raster& raster : rasters[i]) {
            if (!raster.fault.empty()) atlases.faults.push_back(raster.fault);
        }
        packed.emplace_back(changed[i]->name, std::move(rasters[i]));
        packed.back().AddTo(atlases.index);
        for (std::size_t page = 0; page < packed.back().Count(); ++page)
            pages.emplace_back(i, page);
    }
    InParallel(pages.size(), [&](std::size_t i) { packed[pages[i].first].Write(pages[i].second, folder); });
    SortByName(atlases.index);
    return atlases;
}
