#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/NameList.h"

// A type that must be reached by name lists its fields once, in one line at the end of its class:
//
//     FIELDS(StallRecord, openedDay, soldRows);
//     DERIVED_FIELDS(Trap_Tar, Trap, puddle);  // those of its base come first
//     FIELDS(Mask);                            // nothing to set; templates may still name it
//
// JSON, tables, templates, cloning, the tutorial's steps and the scripted player all read that one list.
// Where names differ from the fields, or there are operations, the list is written by hand below the class:
//
//     template <class Visitor>
//     void Describe(Visitor& visitor, StallRecord& record) {
//         visitor("opened_day", record.openedDay);
//         visitor("Close", OperationOf(record, &StallRecord::Close));
//     }
//
// A derived type then first calls Describe for its base: Describe(visitor, static_cast<Base&>(record)).
// A class with private fields declares: template <class Visitor> friend void Describe(Visitor&, TheClass&);

class Object;

/// Something that can be done with a thing, listed among its fields. Visitors that read or write values skip
/// it. Operations.h makes operations from member functions, and calls them by name.
struct Operation {
    using Texts = std::span<const std::string>;
    /// Returns the object that the operation answers with; null when it answers with none.
    std::function<Object*(Texts arguments)> run;
};

struct AnyVisitor {
    template <class Field>
    void operator()(std::string_view, Field&&) {}
};

template <class T>
concept Described = requires(AnyVisitor& visitor, T& value) {
    Describe(visitor, value);
};

namespace FieldLists {

template <class Visitor, class... Fields>
void VisitEach(Visitor& visitor, const std::string_view* name, Fields&... fields) {
    (visitor(*name++, fields), ...);
}

template <class Visitor, class T>
void VisitOperations(Visitor& visitor, T& self) {
    if constexpr (requires { self.VisitOwnOperations(visitor); }) self.VisitOwnOperations(visitor);
}

}  // namespace FieldLists

#define VISIT_OWN_FIELDS(...)                                                                    \
    [[maybe_unused]] static constexpr std::size_t OwnFieldCount = NameList::Count(#__VA_ARGS__); \
    template <class Visitor>                                                                     \
    void VisitOwnFields([[maybe_unused]] Visitor& fieldVisitor) {                                \
        __VA_OPT__(static constexpr auto fieldNames =                                            \
                       NameList::Split<NameList::Count(#__VA_ARGS__)>(#__VA_ARGS__);             \
                   FieldLists::VisitEach(fieldVisitor, fieldNames.data(), __VA_ARGS__);)         \
    }                                                                                            \
    static_assert(true)

#define FIELDS(Type, ...)                                \
    template <class Visitor>                             \
    friend void Describe(Visitor& visitor, Type& self) { \
        self.VisitOwnFields(visitor);                    \
        FieldLists::VisitOperations(visitor, self);      \
    }                                                    \
    VISIT_OWN_FIELDS(__VA_ARGS__)

#define DERIVED_FIELDS(Type, Base, ...)                  \
    template <class Visitor>                             \
    friend void Describe(Visitor& visitor, Type& self) { \
        Describe(visitor, static_cast<Base&>(self));     \
        self.VisitOwnFields(visitor);                    \
        FieldLists::VisitOperations(visitor, self);      \
    }                                                    \
    VISIT_OWN_FIELDS(__VA_ARGS__)
