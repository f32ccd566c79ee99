/*
 * Turns template addresses into prototypes and copies these into running scenes. A single store,
 * made on first use, reads a file when it is first asked for and keeps the result, even a failed
 * one, under the file's path. Reading is recursive: a TemplateReader that meets an include calls
 * LoadTemplate, which comes back into the same store. When the game runs from its sources, the
 * store also remembers the copies, so that ReloadChangedTemplates can read edited files again and
 * bring their copies up to date.
 */
#include "engine/scene/Template.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <stdexcept>
#include <utility>

#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/scene/TemplateReader.h"
#include "engine/scene/TemplateUpdate.h"
#include "engine/ui/RectTransform.h"

namespace {

struct Loaded {
    Object* prototype = nullptr;  // null when the file can't be read
    // As written in the file, by name or by path, so they go through Find before they are compared
    // with keys of `loaded`.
    std::vector<std::string> includes;
    std::filesystem::path
        source;  // the file that people edit; empty when the game doesn't run from its sources
    std::filesystem::file_time_type readAt;
    std::vector<Ref<Object>> instances;  // kept only while there is a source
};

/// Returns the file from which the content build took the template; empty when the game doesn't run from its
/// sources.
std::filesystem::path SourceOf(const std::string& address) {
    // Goes up one folder for each part of the address. With "pages/Shop" and the asset
    // game/build/data/pages/Shop.xml it ends at game/build/data; as the folder above is "build",
    // the source is game/content/pages/Shop.xml.
    std::filesystem::path folder = AssetPath(address + ".xml");
    for (const auto& part : std::filesystem::path(address)) {
        if (!part.empty()) folder = folder.parent_path();
    }
    const std::filesystem::path source = folder.parent_path().parent_path() / "content" / (address + ".xml");
    return folder.parent_path().filename() == "build" && std::filesystem::exists(source) ? source : "";
}

/// All templates that were needed so far. They are kept in a scene of their own, which never runs.
struct TemplateStore {
    // Must stand before the shelves, whose initializers create objects in it.
    Scene scene{Scene::Use::Storage};
    Object& pages = MakeShelf("pages");
    Object& objects = MakeShelf("objects");
    std::map<std::string, std::string, std::less<>> addresses;  // of every file, by its name
    std::map<std::string, Loaded, std::less<>> loaded;          // by address
    std::map<std::string, Loaded> former;                       // of those whose files have changed
    // The files being read right now, the outermost first; Load finds circles with it.
    std::vector<std::string> loading;
    TemplateNames names;

    TemplateStore() {
        // The rectangle marks this shelf as the one for pages: TemplateReader takes a file for a
        // page when its shelf has one.
        pages.Add<RectTransform>();
        for (const char* folder : {"pages", "objects"}) {
            for (const std::string& address : ListAssets(folder))
                List(address);
        }
        ReadNames();
    }

    void ReadNames() {
        constexpr const char* file = "pages/names.json";
        if (!HasAsset(file)) return;
        try {
            names = Json::parse(LoadText(file)).get<TemplateNames>();
        } catch (const std::exception& problem) {
            LogError(std::string(file) + ": " + problem.what());
        }
    }

    Object& MakeShelf(const char* name) {
        Object& shelf = scene.Create(name);
        // What hangs below an inactive shelf is inactive as well, whatever its own switch says, so
        // prototypes stay asleep.
        shelf.SetActive(false);
        return shelf;
    }

    void List(const std::string& address) {
        if (!address.ends_with(".xml")) return;
        const std::string whole = address.substr(0, address.size() - 4);
        const std::string name = whole.substr(whole.find_last_of('/') + 1);
        // For "pages/shop/Offer.xml" this enters "Offer" with the path "pages/shop/Offer". Of two
        // files with the same name the first listed stays, and the second can't be found by its
        // path either, since Find looks up the name first.
        if (const auto& [known, isNew] = addresses.emplace(name, whole); !isNew) {
            LogError(address + ": there is a template of that name already: " + known->second);
        }
    }

    /// Returns the path of a template that is given by its file's name or its path; empty when there is none.
    const std::string& Find(std::string_view address) const {
        static const std::string none;
        const auto named = addresses.find(address.substr(address.find_last_of('/') + 1));
        // The last part alone isn't enough: "objects/Offer" must not find "pages/Offer".
        const bool isIt = named != addresses.end() && (named->first == address || named->second == address);
        return isIt ? named->second : none;
    }

    Loaded& Load(const std::string& address) {
        const auto found = loaded.find(address);
        if (found != loaded.end()) return found->second;
        // If A includes B and B includes A, `loading` holds A and B when A is asked for again. The
        // exception ends up in the reader of B, which reports it at its include.
        if (std::find(loading.begin(), loading.end(), address) != loading.end())
            throw std::runtime_error("the template includes itself");
        Loaded entry = Read(address);
        // Taking the old prototype out of `former` also tells ReadAgain that there is nothing to
        // update or destroy.
        const auto before = former.find(address);
        if (!entry.prototype && before != former.end())  // half written: the one before still serves
            entry.prototype = std::exchange(before->second.prototype, nullptr);
        return loaded.insert_or_assign(address, std::move(entry)).first->second;
    }

    Loaded Read(const std::string& address) {
        loading.push_back(address);
        Loaded entry;
        try {
            entry.source = SourceOf(address);
            const std::string text = LoadNewest(address, entry);
            const TemplateReader reader(address + ".xml", text, names, ShelfOf(address));
            entry.prototype = reader.Root();
            // Kept even when there is no root, so that mending an included file makes FindChanged
            // pick this one, too.
            entry.includes = reader.Includes();
        } catch (const std::exception& problem) {
            LogError(address + ".xml: " + problem.what());
        }
        loading.pop_back();
        return entry;
    }

    static std::string LoadNewest(const std::string& address, Loaded& entry) {
        if (entry.source.empty()) return LoadText(address + ".xml");
        // The time is taken before the text. If the file is saved in between, it still counts as
        // changed at the next check.
        entry.readAt = std::filesystem::last_write_time(entry.source);
        std::ifstream file(entry.source);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    bool IsUnreadable(const std::string& name) const {
        const auto found = loaded.find(Find(name));
        return found != loaded.end() && !found->second.prototype;
    }

    std::vector<std::string> ForgetUnreadable() {
        std::vector<std::string> files;
        for (const auto& [address, entry] : loaded) {
            const auto isAtFault = [this](const std::string& name) { return IsUnreadable(name); };
            // If page A fails because it includes the broken B, B alone is returned, though both
            // are forgotten. An include that names no template isn't in `loaded`, so there the
            // including file is at fault.
            if (!entry.prototype && std::ranges::none_of(entry.includes, isAtFault))
                files.push_back(address + ".xml");
        }
        std::erase_if(loaded, [](const auto& entry) { return !entry.second.prototype; });
        return files;
    }

    // ---- Changed files

    bool IsChanged(const Loaded& entry) const {
        // A file that has vanished, perhaps because an editor is just replacing it, sets the error
        // and counts as unchanged.
        std::error_code gone;
        return !entry.source.empty() && std::filesystem::last_write_time(entry.source, gone) > entry.readAt &&
               !gone;
    }

    /// Returns the templates that were edited, and those that include them.
    std::set<std::string> FindChanged() const {
        std::set<std::string> changed;
        for (const auto& [address, entry] : loaded) {
            if (IsChanged(entry)) changed.insert(address);
        }
        // Repeats until a round adds nothing. If A includes B and B includes C, an edit of C
        // brings in B and then A, in whichever order the map lists them.
        for (std::size_t before = 0; before != changed.size();) {
            before = changed.size();
            for (const auto& [address, entry] : loaded) {
                const auto isChanged = [&](const std::string& name) { return changed.count(Find(name)) > 0; };
                if (std::any_of(entry.includes.begin(), entry.includes.end(), isChanged))
                    changed.insert(address);
            }
        }
        return changed;
    }

    void ReadAgain(const std::set<std::string>& changed) {
        // All of them leave `loaded` before the first is read again; otherwise a changed page
        // could include the old prototype of another changed one.
        for (const std::string& address : changed)
            former.insert(loaded.extract(address));
        for (auto& [address, old] : former) {
            Loaded& entry = Load(address);
            Log(address + ".xml has changed");
            for (const Ref<Object>& instance : old.instances) {
                if (!instance) continue;
                // The new prototype can't be null here: when reading fails, Load moves the old one
                // into the entry, and `old.prototype` is null.
                if (old.prototype) UpdateInstance(*instance, *old.prototype, *entry.prototype);
                entry.instances.push_back(instance);
            }
        }
        for (auto& [address, old] : former) {
            if (old.prototype) old.prototype->DestroyNow();
        }
        former.clear();
        // No frame loop runs this scene, so its destroyed objects are freed here.
        scene.RunDestructions();
    }

    Object& ShelfOf(std::string_view address) { return address.starts_with("objects/") ? objects : pages; }
};

std::unique_ptr<TemplateStore>& StorePlace() {
    // The pointer's holder is left alive on purpose: no destructor runs at exit, and the store
    // goes when ForgetTemplates is called.
    static auto* store = new std::unique_ptr<TemplateStore>;
    return *store;
}

TemplateStore& Store() {
    auto& store = StorePlace();
    // The place stays empty until the constructor has returned, so the constructor mustn't call
    // anything that uses Store.
    if (!store) store = std::make_unique<TemplateStore>();
    return *store;
}

}  // namespace

bool HasTemplate(std::string_view address) {
    const std::string& path = Store().Find(address);
    return !path.empty() && Store().Load(path).prototype;
}

const Object& LoadTemplate(std::string_view address) {
    const std::string& path = Store().Find(address);
    if (path.empty()) throw std::runtime_error("there is no template \"" + std::string(address) + '"');
    const Object* const prototype = Store().Load(path).prototype;
    if (!prototype) throw std::runtime_error("the template " + path + ".xml can't be read");
    return *prototype;
}

Object& Instantiate(std::string_view address, Object* parent) {
    const Object& prototype = LoadTemplate(address);
    Object& instance = parent ? prototype.Clone(parent) : prototype.CloneInto(CurrentScene());
    const auto loaded = Store().loaded.find(Store().Find(address));
    if (loaded != Store().loaded.end() && !loaded->second.source.empty()) {
        // Dropping the dead ones at each new copy keeps the list about as long as the number of
        // living copies.
        std::erase_if(loaded->second.instances, [](const Ref<Object>& old) { return !old; });
        loaded->second.instances.emplace_back(instance);
    }
    return instance;
}

Task<Ref<Object>> InstantiateLater(std::string address, Ref<Object> parent) {
    // Remembered before the wait, because afterwards a null Ref could mean either that no parent
    // was given or that it is gone.
    const bool hasParent = static_cast<bool>(parent);
    co_await NextFrame();
    if (hasParent && !parent) co_return Ref<Object>();
    co_return Instantiate(address, parent.Get());
}

std::vector<std::string> ForgetUnreadableTemplates() {
    return Store().ForgetUnreadable();
}

void ForgetTemplates() {
    // References that LoadTemplate has returned end here, and existing copies are no longer
    // updated when their file changes.
    StorePlace().reset();
}

void ReloadChangedTemplates() {
    using Clock = std::chrono::steady_clock;
    static Clock::time_point next;
    // Asks StorePlace and not Store, so that polling doesn't create a store. Files are looked at
    // twice a second at most.
    if (!StorePlace() || Clock::now() < next) return;
    next = Clock::now() + std::chrono::milliseconds(500);
    const std::set<std::string> changed = Store().FindChanged();
    if (!changed.empty()) Store().ReadAgain(changed);
}
