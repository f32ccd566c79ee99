#include "tools/content/Fonts.h"

#include <fontconfig/fontconfig.h>

#include <array>

#include "tools/content/Files.h"

namespace {

struct Font {
    const char* file;
    const char* family;
};
constexpr auto Fonts = std::to_array<Font>({{"latin.ttf", "Noto Sans"}, {"cjk.ttc", "Noto Sans CJK SC"}});

/// Gives an empty path when this font isn't installed; fontconfig would then offer another one.
std::filesystem::path FindBold(FcConfig* config, const char* family) {
    FcPattern* const wanted = FcPatternBuild(
        nullptr, FC_FAMILY, FcTypeString, family, FC_WEIGHT, FcTypeInteger, FC_WEIGHT_BOLD, FC_WIDTH,
        FcTypeInteger, FC_WIDTH_NORMAL, FC_SLANT, FcTypeInteger, FC_SLANT_ROMAN, nullptr);
    FcConfigSubstitute(config, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    FcPattern* const found = FcFontMatch(config, wanted, &result);
    std::filesystem::path path;
    FcChar8* text = nullptr;
    int weight = 0;
    for (int i = 0; found && path.empty() && FcPatternGetString(found, FC_FAMILY, i, &text) == FcResultMatch;
         ++i) {
        if (std::string_view(reinterpret_cast<char*>(text)) != family) continue;
        if (FcPatternGetInteger(found, FC_WEIGHT, 0, &weight) != FcResultMatch || weight != FC_WEIGHT_BOLD)
            continue;
        if (FcPatternGetString(found, FC_FILE, 0, &text) == FcResultMatch)
            path = reinterpret_cast<char*>(text);
    }
    if (found) FcPatternDestroy(found);
    FcPatternDestroy(wanted);
    return path;
}

}  // namespace

std::vector<std::string> CopyFonts(const std::filesystem::path& folder) {
    std::vector<std::string> missing;
    FcConfig* const config = FcInitLoadConfigAndFonts();
    for (const Font& font : Fonts) {
        const std::filesystem::path path = FindBold(config, font.family);
        if (path.empty()) {
            missing.push_back(std::string("the font ") + font.family + " Bold is not installed");
        } else {
            WriteFile(folder / font.file, ReadFile(path));
        }
    }
    FcConfigDestroy(config);
    return missing;
}
