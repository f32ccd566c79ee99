#include "app/Options.h"

#include <cstdio>
#include <string_view>

#include "engine/base/FieldText.h"

namespace {

struct OptionKind {
    std::string_view name;
    std::string_view value;  // the word after the option; empty: none
    std::string_view help;
    bool (*read)(Options& options, std::string_view value);
};

bool ReadSize(Options& options, std::string_view text) {
    const auto cross = text.find('x');
    return cross != text.npos && FieldText<int>::Read(text.substr(0, cross), options.width, {}) &&
           FieldText<int>::Read(text.substr(cross + 1), options.height, {}) && options.width > 0 &&
           options.height > 0;
}

template <auto Field>
bool Read(Options& options, std::string_view text) {
    return FieldText<std::remove_reference_t<decltype(options.*Field)>>::Read(text, options.*Field, {});
}

template <auto Field>
bool Set(Options& options, std::string_view) {
    return options.*Field = true;
}

constexpr OptionKind Kinds[] = {
    {"--help", "", "list these", Set<&Options::wantsHelp>},
    {"--size", "WxH", "size of the window, such as 1080x2340", ReadSize},
    {"--headless", "", "no window, no pictures", Set<&Options::isHeadless>},
    {"--fast", "", "as quickly as the processor can", Set<&Options::isFast>},
    {"--log", "", "print the whole log", Set<&Options::hasLog>},
    {"--frames", "N", "end after N frames", Read<&Options::frames>},
    {"--scene", "NAME", "begin there; Gallery shows all that the game draws", Read<&Options::scene>},
    {"--save", "DIR", "keep the save in that folder", Read<&Options::save>},
    {"--script", "FILE", "play from a text, see docs/scripts.md", Read<&Options::script>},
    {"--lang", "CODE", "show the texts in that language: en, ja or zh-CN", Read<&Options::language>},
    {"--seed", "N", "draw the same random numbers again", Read<&Options::seed>},
    {"--clock", "SECONDS", "the device's clock begins at that UTC time and keeps pace with the frames",
     Read<&Options::clock>},
};

}  // namespace

void Options::Explain() {
    std::puts("Pegs & Portals. Options:");
    for (const OptionKind& kind : Kinds) {
        const std::string option = std::string(kind.name) + ' ' + std::string(kind.value);
        std::printf("  %-18s %s\n", option.c_str(), std::string(kind.help).c_str());
    }
}

std::optional<Options> Options::Read(int count, const char* const* words) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        const OptionKind* found = nullptr;
        for (const OptionKind& kind : Kinds) {
            if (kind.name == word) found = &kind;
        }
        if (!found) {
            std::printf("There is no option %s\n\n", words[i]);
            Explain();
            return std::nullopt;
        }
        const bool hasValue = !found->value.empty();
        if (!hasValue ? found->read(options, {}) : i + 1 < count && found->read(options, words[i + 1])) {
            i += hasValue;
            continue;
        }
        std::printf("%s wants %s\n", words[i], std::string(found->value).c_str());
        return std::nullopt;
    }
    return options;
}
