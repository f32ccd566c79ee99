#include "engine/scene/Template.h"

#include <algorithm>
#include <map>
#include <optional>

#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/TemplateReader.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace {

constexpr Vec2 PageSize{1080.0f, 2340.0f};  // what pages are drawn for

struct Loaded {
    Object* prototype = nullptr;
    std::vector<std::string> includes;
};

/// All templates that were needed so far. They sleep in a scene of their own.
struct TemplateStore {
    Scene scene{Scene::Use::Storage};
    Object& pages = MakeShelf("pages");
    Object& objects = MakeShelf("objects");
    std::map<std::string, std::string, std::less<>> addresses;  // of all files, by name
    std::map<std::string, Loaded, std::less<>> loaded;          // by address
    std::vector<std::string> loading;
    TemplateNames names;

    TemplateStore() {
        pages.Add<RectTransform>().SetSizeDelta(PageSize);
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
        shelf.SetActive(false);
        return shelf;
    }

    void List(const std::string& address) {
        if (!address.ends_with(".xml")) return;
        const std::string whole = address.substr(0, address.size() - 4);
        const std::string name = whole.substr(whole.find_last_of('/') + 1);
        if (const auto& [known, isNew] = addresses.emplace(name, whole); !isNew) {
            LogError(address + ": there is a template of that name already: " + known->second);
        }
    }

    /// The path of a template that is named by its file's name or its path; empty when there is none.
    std::string Find(std::string_view address) const {
        const auto named = addresses.find(address);
        if (named != addresses.end()) return named->second;
        const auto isIt = [&](const auto& entry) { return entry.second == address; };
        return std::any_of(addresses.begin(), addresses.end(), isIt) ? std::string(address) : std::string();
    }

    const Loaded& Load(const std::string& address) {
        const auto found = loaded.find(address);
        if (found != loaded.end()) return found->second;
        Loaded entry = Read(address);
        if (!entry.prototype) entry.prototype = &MakeStandIn(address);
        return loaded.insert_or_assign(address, std::move(entry)).first->second;
    }

    Loaded Read(const std::string& address) {
        if (std::find(loading.begin(), loading.end(), address) != loading.end()) {
            LogError(address + ".xml: the template includes itself");
            return {};
        }
        loading.push_back(address);
        Loaded entry;
        try {
            const std::string text = LoadText(address + ".xml");
            const TemplateReader reader(address + ".xml", text, names, ShelfOf(address));
            entry = {reader.Root(), reader.Includes()};
        } catch (const std::exception& problem) {
            LogError(address + ".xml: " + problem.what());
        }
        loading.pop_back();
        return entry;
    }

    Object& ShelfOf(std::string_view address) { return address.starts_with("objects/") ? objects : pages; }

    /// Something that nobody overlooks.
    Object& MakeStandIn(const std::string& address) {
        Object& object = ShelfOf(address).AddChild(address);
        if (&ShelfOf(address) == &objects) {
            object.Add<SpriteRenderer>();
            return object;
        }
        object.Add<Image>().color = {1.0f, 0.0f, 0.8f, 0.6f};
        object.Rect()->SetSizeDelta({600.0f, 300.0f});
        Object& label = object.AddChild("label");
        label.Add<Text>().SetText("no " + address);
        label.Rect()->Fill();
        return object;
    }
};

std::unique_ptr<TemplateStore>& StorePlace() {
    static auto* store = new std::unique_ptr<TemplateStore>;
    return *store;
}

TemplateStore& Store() {
    auto& store = StorePlace();
    if (!store) store = std::make_unique<TemplateStore>();
    return *store;
}

}  // namespace

bool HasTemplate(std::string_view address) {
    return !Store().Find(address).empty();
}

const Object& LoadTemplate(std::string_view address) {
    const std::string path = Store().Find(address);
    if (!path.empty()) return *Store().Load(path).prototype;
    LogError("there is no template \"" + std::string(address) + '"');
    return Store().MakeStandIn(std::string(address));
}

Object& Instantiate(std::string_view address, Object* parent) {
    const Object& prototype = LoadTemplate(address);
    return parent ? prototype.Clone(parent) : prototype.CloneInto(CurrentScene());
}

Task<Ref<Object>> InstantiateLater(std::string address, Ref<Object> parent) {
    const bool hasParent = static_cast<bool>(parent);
    co_await NextFrame();
    if (hasParent && !parent) co_return Ref<Object>();
    co_return Instantiate(address, parent.Get());
}

void ForgetTemplates() {
    StorePlace().reset();
}

void ReloadChangedTemplates() {}
