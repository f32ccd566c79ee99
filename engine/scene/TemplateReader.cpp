/*
 * Builds a tree of objects from the XML text of one template, below a shelf of the template store.
 * It works in two passes: ReadElement, ReadContent and ReadChange call each other down the
 * document and make objects, includes and components, and SetFields then fills in the components'
 * fields, which may refer to any node. Two tables, one of layouts and one of layers, translate
 * attribute texts. Most faults are logged with their line and reading goes on, so that one run
 * shows as many as possible; a text that can't be parsed, an unusable first element or a missing
 * include that isn't optional leaves no root.
 */
#include "engine/scene/TemplateReader.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cstring>
#include <optional>
#include <pugixml.hpp>
#include <stdexcept>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Registration.h"
#include "engine/base/Utf8.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"

namespace {

using Attribute = pugi::xml_attribute;
using Node = pugi::xml_node;

// Shares of the parent's size, with y upwards: left and bottom are 0, right and top are 1. Where
// `min` equals `max`, the anchor is a point.
struct Anchors {
    Vec2 min;
    Vec2 max;
};

/// Reads "top left", "wide" (the whole width), "tall", "fill", or shares of the parent: "0.5, 1" or "0, 0.5,
/// 1, 0.5".
std::optional<Anchors> ReadAnchors(std::string_view text) {
    std::vector<float> numbers;
    if (FieldText<std::vector<float>>::Read(text, numbers, {})) {
        // Two numbers are a point, so they serve as both corners; "0, 0.5, 1, 0.5" is a line
        // across the middle.
        if (numbers.size() == 2) return Anchors{{numbers[0], numbers[1]}, {numbers[0], numbers[1]}};
        if (numbers.size() == 4) return Anchors{{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
        return std::nullopt;
    }
    // Starts in the middle, and a word changes just its own axis: "top" gives (0.5, 1), and "top
    // wide" runs from (0, 1) to (1, 1). A later word wins over an earlier one on the same axis.
    Anchors anchors{{0.5f, 0.5f}, {0.5f, 0.5f}};
    for (const std::string_view word : SplitList(text, ' ')) {
        if (word == "left")
            anchors.min.x = anchors.max.x = 0.0f;
        else if (word == "right")
            anchors.min.x = anchors.max.x = 1.0f;
        else if (word == "bottom")
            anchors.min.y = anchors.max.y = 0.0f;
        else if (word == "top")
            anchors.min.y = anchors.max.y = 1.0f;
        else if (word == "wide")
            anchors.min.x = 0.0f, anchors.max.x = 1.0f;
        else if (word == "tall")
            anchors.min.y = 0.0f, anchors.max.y = 1.0f;
        else if (word == "fill")
            anchors = {{0.0f, 0.0f}, {1.0f, 1.0f}};
        else if (word != "middle")
            return std::nullopt;
    }
    return anchors;
}

bool ReadFour(std::string_view text, std::array<float, 4>& numbers) {
    std::vector<float> list;
    if (!FieldText<std::vector<float>>::Read(text, list, {}) || list.size() != 4) return false;
    std::copy(list.begin(), list.end(), numbers.begin());
    return true;
}

bool ReadPoint(std::string_view text, Vec2& point) {
    return FieldText<Vec2>::Read(text, point, {});
}

/// An attribute that places an element in its parent. They are applied in the order of this table.
struct RectAttribute {
    std::string_view name;
    // Returns false for a text it can't use; ReadAttributes then reports it.
    bool (*apply)(RectTransform& rect, std::string_view text);
};
// The order matters where two entries touch the same values: `inset`, for one, calls Fill after
// `anchor` has been applied. The names must be literals, as their data() is passed on as a C
// string.
constexpr auto RectAttributes = std::to_array<RectAttribute>({
    {"anchor",
     [](RectTransform& rect, std::string_view text) {
         const std::optional<Anchors> anchors = ReadAnchors(text);
         if (anchors) rect.SetAnchors(anchors->min, anchors->max);
         return anchors.has_value();
     }},
    {"pivot",
     [](RectTransform& rect, std::string_view text) {
         const std::optional<Anchors> point = ReadAnchors(text);
         if (point) rect.SetPivot(point->min);
         // A pivot is a point, so "top left" will do, but "wide" is refused: its corners (0, 0.5)
         // and (1, 0.5) differ.
         return point && point->min == point->max;
     }},
    {"fill",
     [](RectTransform& rect, std::string_view text) {
         if (text == "true") rect.Fill();
         // "false" counts as a wrong value; an element that shouldn't fill its parent leaves the
         // attribute out.
         return text == "true";
     }},
    {"inset",
     [](RectTransform& rect, std::string_view text) {
         std::array<float, 4> sides{};  // left, top, right, bottom
         if (!ReadFour(text, sides)) return false;
         rect.Fill();
         // The offsets are those of the lower left and the upper right corner, with y upwards.
         // "10, 20, 30, 40" becomes (10, 40) and (-30, -20).
         rect.SetOffsets({sides[0], sides[3]}, {-sides[2], -sides[1]});
         return true;
     }},
    {"size",
     [](RectTransform& rect, std::string_view text) {
         Vec2 size;
         if (!ReadPoint(text, size)) return false;
         rect.SetSizeDelta(size);
         return true;
     }},
    {"position",
     [](RectTransform& rect, std::string_view text) {
         Vec2 position;
         if (!ReadPoint(text, position)) return false;
         rect.SetAnchoredPosition(position);
         return true;
     }},
    {"box",
     [](RectTransform& rect, std::string_view text) {
         std::array<float, 4> box{};  // from the parent's upper left corner, y down, as drawings are measured
         if (!ReadFour(text, box)) return false;
         const RectTransform* parent =
             rect.GetObject().Parent() ? rect.GetObject().Parent()->Rect() : nullptr;
         const Rect around = parent ? parent->Box() : Rect{};
         // Turns y around and goes from the upper to the lower edge. In a parent whose box starts
         // at x = -540 and has its top at 1170, "40, 100, 200, 50" gives x = -500 and y = 1170 -
         // 100 - 50 = 1020. The parent must have its own place by now, which is why ReadContent
         // reads attributes before children.
         rect.SetPlace({around.x + box[0], around.Top() - box[1] - box[3], box[2], box[3]});
         return true;
     }},
});

bool IsRectAttribute(std::string_view name) {
    return std::any_of(RectAttributes.begin(), RectAttributes.end(),
                       [&](const auto& a) { return a.name == name; });
}

// A new element with none of these takes the size of its picture at the end of SetFields.
constexpr std::string_view SizeAttributes[] = {"size", "fill", "inset", "box"};

/// These say how to read the element, and nothing about the node.
constexpr std::string_view ElementAttributes[] = {"template", "node", "page", "optional"};

bool IsComponent(const Node& element) {
    // Components are told from `object`, `include` and `change` by their capital letter. The cast
    // is needed because isupper is undefined for negative values.
    return std::isupper(static_cast<unsigned char>(element.name()[0]));
}

struct LayerName {
    std::string_view name;
    ObjectLayer layer;
};
constexpr auto LayerNames = std::to_array<LayerName>({{"Default", ObjectLayer::Default},
                                                      {"Water", ObjectLayer::Water},
                                                      {"UI", ObjectLayer::UI},
                                                      {"Wall", ObjectLayer::Wall},
                                                      {"Enemy", ObjectLayer::Enemy},
                                                      {"Player", ObjectLayer::Player},
                                                      {"Neutrality", ObjectLayer::Neutrality}});

/// Finds one field of a component by its name; "style.size" is a field of the field `style`.
struct FieldFinder final : FieldVisitor {
    explicit FieldFinder(std::string_view wanted) : wanted(wanted) {}

    void Field(std::string_view name, void* address, const FieldType& fieldType) override {
        // `path` holds the groups entered so far, each with a dot. With "style.size" wanted and
        // "style." as the path, the rest must be "size". The first match stays.
        if (field || !wanted.starts_with(path) || wanted.substr(path.size()) != name) return;
        field = address;
        type = &fieldType;
    }
    bool Enter(std::string_view name) override {
        path += std::string(name) + '.';
        return true;
    }
    void Leave() override {
        // Removes the last dot and then everything behind the one before: "a.b." becomes "a.", and
        // "style." becomes empty, as npos + 1 is 0.
        path.pop_back();
        path.resize(path.find_last_of('.') + 1);
    }

    std::string_view wanted;
    std::string path;
    void* field = nullptr;
    const FieldType* type = nullptr;
};

}  // namespace

/// Everything that is needed only while the file is read.
struct TemplateReader::Reading {
    TemplateReader& reader;
    std::string file;
    // The text that was parsed, kept to count lines in Report.
    std::string_view text;
    const TemplateNames& names;
    bool isPage;

    /// A component whose fields are still to be set. That happens once the whole tree stands, because they
    /// may refer to any part of it.
    struct Waiting {
        Component* component;
        // A handle into the parsed document, which therefore has to live until SetFields is done.
        Node element;
    };
    std::vector<Waiting> waiting;
    // New interface elements that were given no size.
    std::vector<Object*> unsized;
    // False once an include has failed that isn't marked as optional; the finished tree is then
    // thrown away.
    bool isWhole = true;

    void Report(const Node& at, const std::string& fault) const { Report(at.offset_debug(), fault); }
    void Report(std::ptrdiff_t offset, const std::string& fault) const {
        const auto end =
            text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, static_cast<std::ptrdiff_t>(text.size()));
        LogError(file + ':' + std::to_string(1 + std::count(text.begin(), end, '\n')) + ": " + fault);
    }

    /// Returns the text of an attribute. "$ink" is replaced by what that name stands for.
    std::string_view ValueOf(const Node& element, const Attribute& attribute) const {
        const std::string_view value = attribute.value();
        // A name needs a letter after the "$"; other texts stay as they are.
        if (value.size() < 2 || value[0] != '$' || !std::isalpha(static_cast<unsigned char>(value[1]))) {
            return value;  // as in "$4.99", a price
        }
        const auto named = names.find(value.substr(1));
        if (named != names.end()) return named->second;
        Report(element, "there is no name \"" + std::string(value) + "\" in pages/names.json");
        return value;
    }

    /// Places are measured on a phone's page, or on one of the size that the first element gives: page="1920,
    /// 1080".
    Object* ReadPage(const Node& first, Object& shelf) {
        Vec2 size{1080.0f, 2340.0f};
        const Attribute written = first.attribute("page");
        if (written && !ReadPoint(written.value(), size)) ReportValue(first, "page", written.value());
        const Vec2 sizeBefore = shelf.Rect()->SizeDelta();  // a page that includes this one is half read
        // Has to be set before the element is read, since a `box` at the top of the page is
        // measured against the shelf. The shelf is shared by all pages, so the size before is put
        // back afterwards.
        shelf.Rect()->SetSizeDelta(size);
        Object* page = ReadElement(first, shelf);
        shelf.Rect()->SetSizeDelta(sizeBefore);
        return page;
    }

    /// Reads an `object` or an `include` with everything in it. Returns null when it can't be made.
    Object* ReadElement(const Node& element, Object& parent) {
        Object* object = nullptr;
        if (std::strcmp(element.name(), "object") == 0) {
            object = &parent.AddChild(element.attribute("name").as_string("object"));
            // In a page each object becomes an interface element; elsewhere those below an
            // interface element do.
            if (isPage || parent.Rect()) object->Add<RectTransform>();
        } else if (std::strcmp(element.name(), "include") == 0) {
            object = Include(element, parent);
            if (!object) return nullptr;
        } else {
            Report(element, "unknown element \"" + std::string(element.name()) + '"');
            return nullptr;
        }
        // For an include, this applies the attributes and children of the element on top of the
        // fresh copy.
        ReadContent(element, *object);
        return object;
    }

    /// Without what it includes, the whole file counts as unreadable: whoever opens a page relies on its
    /// nodes. A page that must open in any case marks as optional what it can do without.
    Object* Include(const Node& element, Object& parent) {
        const std::string address = element.attribute("template").as_string();
        reader.includes.push_back(address);  // also a broken one, which may be mended while the game runs
        try {
            // This may read another file first, with a Reading of its own. The copied prototype
            // has its fields set already, so nothing of it is added to `waiting`.
            return &LoadTemplate(address).Clone(&parent);
        } catch (const std::runtime_error& problem) {
            Report(element, problem.what());
            // Once false it stays false: an optional include that fails later doesn't make up for
            // an earlier one.
            isWhole = isWhole && element.attribute("optional").as_bool();
            return nullptr;
        }
    }

    /// Reads attributes, components and children. For a `change`, the node is there already.
    void ReadContent(const Node& element, Object& object) {
        ReadAttributes(element, object);
        // Only an `object` is new. An `include` or a `change` works on nodes that have components
        // already, and these are to be altered, not doubled.
        const bool isNew = std::strcmp(element.name(), "object") == 0;
        for (const Node& child : element.children()) {
            if (child.type() != pugi::node_element) continue;
            if (IsComponent(child)) {
                ReadComponent(child, object, isNew);
            } else if (std::strcmp(child.name(), "change") == 0 && !isNew) {
                ReadChange(child, object);
            } else {
                // A `change` directly inside an `object` comes here, too, and is reported as an
                // unknown element, as a new object has nothing to change.
                ReadElement(child, object);
            }
        }
        // In pugixml, empty() tells that the attribute is missing, not that its text is empty;
        // size="" counts as given.
        const auto isSized = [&](std::string_view name) { return !element.attribute(name.data()).empty(); };
        if (isNew && object.Rect() &&
            std::none_of(std::begin(SizeAttributes), std::end(SizeAttributes), isSized)) {
            unsized.push_back(&object);
        }
    }

    void ReadChange(const Node& element, Object& included) {
        const std::string path = element.attribute("node").as_string();
        // The path starts at the node that the surrounding element stands for, so a `change`
        // inside a `change` goes on from the inner node.
        if (Object* node = FindNode({&included}, path)) return ReadContent(element, *node);
        Report(element, "there is no node \"" + path + "\" in " + included.name);
    }

    void ReadAttributes(const Node& element, Object& object) {
        for (const Attribute& attribute : element.attributes()) {
            const std::string_view name = attribute.name(), value = ValueOf(element, attribute);
            if (std::ranges::count(ElementAttributes, name) > 0) continue;
            // Any of the layout attributes makes a plain object an interface element, except
            // `position`: without a rectangle it is the local position, which ReadObjectAttribute
            // sets.
            if (IsRectAttribute(name) && (object.Rect() || name != "position")) {
                if (!object.Rect()) object.Add<RectTransform>();
                continue;  // applied below, in the order of their table
            }
            const std::optional<bool> done = ReadObjectAttribute(name, value, object);
            if (!done)
                Report(element, "unknown attribute \"" + std::string(name) + '"');
            else if (!*done)
                ReportValue(element, name, value);
        }
        // Goes through the table and not through the element, so the order in which the attributes
        // are written makes no difference.
        for (const RectAttribute& known : RectAttributes) {
            const Attribute attribute = element.attribute(known.name.data());
            if (!attribute || !object.Rect()) continue;
            if (!known.apply(*object.Rect(), attribute.value()))
                ReportValue(element, known.name, attribute.value());
        }
    }

    void ReportValue(const Node& element, std::string_view name, std::string_view value) const {
        Report(element, '"' + std::string(value) + "\" is no value for " + std::string(name));
    }

    /// Returns nothing for an unknown attribute, and false for a wrong value.
    static std::optional<bool> ReadObjectAttribute(std::string_view name, std::string_view value,
                                                   Object& object) {
        const FieldContext context;
        if (name == "name") {
            object.name = value;
        } else if (name == "active") {
            bool isActive = true;
            if (!FieldText<bool>::Read(value, isActive, context)) return false;
            object.SetActive(isActive);
        } else if (name == "layer") {
            const auto layer = std::find_if(LayerNames.begin(), LayerNames.end(),
                                            [&](const auto& known) { return known.name == value; });
            if (layer == LayerNames.end()) return false;
            // Takes the nodes below along, which matters for an include or a change, where they
            // exist already.
            object.SetLayer(layer->layer);
        } else if (name == "tags") {
            for (const std::string_view tag : SplitList(value))
                object.AddTag(std::string(tag));
        } else if (name == "position") {
            Vec2 position;
            if (!ReadPoint(value, position)) return false;
            object.SetLocalPosition(position);
        } else if (name == "rotation") {
            float degrees = 0.0f;
            if (!FieldText<float>::Read(value, degrees, context)) return false;
            object.SetLocalRotation(degrees);
        } else if (name == "scale") {
            Vec2 scale;
            // One number scales both axes: "2" gives (2, 2), while "2, 1" is read as a point.
            if (FieldText<float>::Read(value, scale.x, context))
                scale.y = scale.x;
            else if (!ReadPoint(value, scale))
                return false;
            object.SetLocalScale(scale);
        } else {
            return std::nullopt;
        }
        return true;
    }

    void ReadComponent(const Node& element, Object& object, bool isNew) {
        // Not a component to be added here: its attributes are read as if they stood on the
        // object's own element.
        if (std::strcmp(element.name(), "RectTransform") == 0) return ReadAttributes(element, object);
        const ComponentType* type = FindComponentType(element.name());
        if (!type) return Report(element, "unknown component \"" + std::string(element.name()) + '"');
        Component* component = nullptr;
        for (const auto& present : object.Components()) {
            // In an included node, a component of exactly this type is used again; with several of
            // them, the last one is taken.
            if (!isNew && TypeOf(*present) == type) component = present.get();
        }
        // The component is made now, so that fields elsewhere can refer to it, but its own fields
        // wait for SetFields.
        waiting.push_back({component ? component : &type->add(object), element});
    }

    void SetFields() {
        for (const auto& [component, element] : waiting) {
            for (const Attribute& attribute : element.attributes())
                SetField(*component, element, attribute);
        }
        // Comes after the fields, because an image gets its sprite there. Without an image or a
        // sprite the element keeps the size it has.
        for (Object* object : unsized) {
            const Image* image = object->Find<Image>();
            if (image && image->sprite) object->Rect()->SetSizeDelta(image->sprite->size);
        }
    }

    void SetField(Component& component, const Node& element, const Attribute& attribute) {
        // A switch that every component has, and not one of the registered fields.
        if (std::strcmp(attribute.name(), "enabled") == 0) return component.SetEnabled(attribute.as_bool());
        FieldFinder finder(attribute.name());
        // The visitor leaves an untyped address inside this component together with its type, and
        // fromText below has to come from that same type.
        TypeOf(component)->visit(finder, component);
        if (!finder.field) {
            return Report(element, std::string(element.name()) + " has no field \"" + attribute.name() + '"');
        }
        // References are looked up from the template's root, so `root` must be set before
        // SetFields runs.
        FieldContext context{reader.root};
        context.owner = &component.GetObject();
        const std::string_view value = ValueOf(element, attribute);
        if (!finder.type->fromText(finder.field, value, context)) {
            ReportValue(element, element.name() + std::string(".") + attribute.name(), value);
        }
    }
};

TemplateReader::TemplateReader(std::string file, std::string_view text, const TemplateNames& names,
                               Object& shelf) {
    // The values follow the order of Reading's members. Whether the file is a page depends on the
    // shelf alone.
    Reading reading{*this, std::move(file), text, names, shelf.Rect() != nullptr, {}, {}, true};
    const std::size_t foreign = FindForeignLetter(text);
    // Checked before parsing; the offset of the first bad byte gives the line to report.
    if (foreign < text.size()) {
        reading.Report(static_cast<std::ptrdiff_t>(foreign), "the file isn't written in UTF-8");
        return;
    }
    // Must outlive SetFields, as `waiting` holds nodes of it.
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) {
        reading.Report(result.offset, result.description());
    } else if (shelf.Rect()) {
        root = reading.ReadPage(document.document_element(), shelf);
    } else {
        root = reading.ReadElement(document.document_element(), shelf);
    }
    if (root) reading.SetFields();
    // Thrown away after the fields were set, so that their faults have been logged as well. The
    // exchange makes sure that the reader doesn't hand out the destroyed object.
    if (root && !reading.isWhole) std::exchange(root, nullptr)->DestroyNow();
}
