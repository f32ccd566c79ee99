#include "tools/content/ContentBuild.h"

#include <algorithm>
#include <set>

#include "tools/content/Files.h"
#include "tools/content/Fonts.h"
#include "tools/content/PicturePlan.h"
#include "tools/content/Pictures.h"
#include "tools/content/Rig.h"

namespace fs = std::filesystem;

namespace {

/// The file that tells from which sources the output was made, and its size. It is missing while anything is
/// broken, so that the next build reports the fault again.
constexpr std::string_view Stamp = "built.txt";

class ContentBuild {
public:
    ContentBuild(std::vector<SourceFile> sources, const fs::path& output)
        : sources(std::move(sources)), output(output) {}

    std::vector<std::string> Run() {
        fs::create_directories(output);
        if (ReadFile(output / Stamp) == StampText()) return {};
        fs::remove(output / Stamp);
        CopyPlainFiles();
        BuildArt();
        AddFaults(CopyFonts(output / "fonts"));
        RemoveOldFiles();
        if (faults.empty()) WriteFile(output / Stamp, StampText());
        return faults;
    }

private:
    static bool IsDrawing(const SourceFile& file) { return file.address.ends_with(".svg"); }

    void CopyPlainFiles() {
        for (const SourceFile& file : sources) {
            if (!IsDrawing(file)) Write(file.address, file.text);
        }
    }

    void BuildArt() {
        Rigs cut = CutRigs(sources);
        AddFaults(cut.faults);
        std::vector<Drawing> drawings = WholeDrawings();
        for (Rig& rig : cut.rigs) {
            Write(rig.address, rig.json.dump(1, '\t'));
            std::move(rig.pieces.begin(), rig.pieces.end(), std::back_inserter(drawings));
        }
        const PicturePlan plan(sources);
        for (Drawing& drawing : drawings)
            plan.Complete(drawing);
        const Pictures pictures = BuildPictures(drawings, output);
        AddFaults(pictures.faults);
        for (const SpriteIndex::Entry& entry : pictures.index.entries)
            written.merge(entry.Files());
        Write(std::string(SpriteIndex::Address), pictures.index.Write());
    }

    std::vector<Drawing> WholeDrawings() const {
        constexpr std::string_view Art = "art/";
        std::vector<Drawing> drawings;
        for (const SourceFile& file : sources) {
            if (!IsDrawing(file) || !file.address.starts_with(Art)) continue;
            const std::string name =
                fs::path(file.address.substr(Art.size())).replace_extension().generic_string();
            drawings.push_back({.name = name, .file = file.address, .svg = file.text, .pivot = {}});
        }
        return drawings;
    }

    void RemoveOldFiles() const {
        std::vector<fs::path> old;
        for (const auto& entry : fs::recursive_directory_iterator(output)) {
            const std::string address = entry.path().lexically_relative(output).generic_string();
            if (entry.is_regular_file() && !written.contains(address) && !address.starts_with("fonts/")) {
                old.push_back(entry.path());
            }
        }
        for (const fs::path& path : old)
            fs::remove(path);
    }

    std::string StampText() const {
        std::uint64_t made = Recipe;
        for (const SourceFile& file : sources)
            made = HashOf(file.address, made ^ file.hash);
        std::uint64_t files = 0, bytes = 0;
        for (const auto& entry : fs::recursive_directory_iterator(output)) {
            if (!entry.is_regular_file() || entry.path().filename() == Stamp) continue;
            ++files;
            bytes += entry.file_size();
        }
        return std::to_string(made) + ' ' + std::to_string(files) + ' ' + std::to_string(bytes) + '\n';
    }

    void Write(const std::string& address, std::string_view text) {
        WriteFile(output / address, text);
        written.insert(address);
    }

    void AddFaults(const std::vector<std::string>& more) {
        faults.insert(faults.end(), more.begin(), more.end());
    }

    std::vector<SourceFile> sources;
    fs::path output;
    std::set<std::string> written;
    std::vector<std::string> faults;
};

}  // namespace

std::vector<std::string> BuildContent(const fs::path& source, const fs::path& output) {
    return ContentBuild(ReadSources(source), output).Run();
}
