#pragma once

#include <functional>
#include <string_view>

// A type that must be reached by name lists its fields once:
//
//     template <class Visitor>
//     void Describe(Visitor& visitor, StallRecord& record) {
//         visitor("openedDay", record.openedDay);
//         visitor("soldRows", record.soldRows);
//         visitor("Close", Operation{[&record] { record.Close(); }});
//     }
//
// JSON, tables, templates, cloning, the tutorial's steps and the scripted player all read that one list.
// A derived type first calls Describe for its base: Describe(visitor, static_cast<Base&>(record)).
// A class with private fields declares: template <class Visitor> friend void Describe(Visitor&, TheClass&);

/// Something that can be done, listed among a type's fields. Whoever reads or writes values skips it.
struct Operation {
    std::function<void()> run;
};

struct AnyVisitor {
    template <class Field>
    void operator()(std::string_view, Field&&) {}
};

template <class T>
concept Described = requires(AnyVisitor& visitor, T& value) {
    Describe(visitor, value);
};
