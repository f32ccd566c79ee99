#include <gtest/gtest.h>

#include <utility>

#include "data/save/PlayerDataStruct.h"
#include "engine/base/TypeName.h"

// A field that a record of the save doesn't list works, and is gone at the next start.

namespace {

struct Anything {
    template <class T>
    operator T() const;
};

template <class T, std::size_t... Places>
consteval bool TakesAsMany(std::index_sequence<Places...>) {
    return requires {
        T{(void(Places), Anything{})...};
    };
}

/// Returns how many fields the record has: as many as there can be values in its braces.
template <class T, std::size_t Found = 0>
consteval std::size_t CountFields() {
    if constexpr (TakesAsMany<T>(std::make_index_sequence<Found + 1>{})) {
        return CountFields<T, Found + 1>();
    } else {
        return Found;
    }
}

/// Checks the records that a record holds, and those that they hold.
struct RecordCheck {
    int listed = 0;

    template <class Field>
    void operator()(std::string_view, Field&) {
        ++listed;
        Check<Field>();
    }

    template <class T>
    static void Check() {
        if constexpr (Described<T>) {
            if constexpr (std::is_aggregate_v<T>) CheckRecord<T>();
        } else if constexpr (requires { typename T::Entry; }) {  // of an `OrderedMap`
            Check<typename T::Entry::second_type>();
        } else if constexpr (requires { typename T::value_type; }) {
            Check<typename T::value_type>();
        } else if constexpr (requires { typename T::element_type; }) {
            Check<typename T::element_type>();
        }
    }

    template <class T>
    static void CheckRecord() {
        if constexpr (requires { T::OwnFieldCount; })
            static_assert(T::OwnFieldCount == CountFields<T>(), "the record has a field that FIELDS lacks");
        RecordCheck inside;
        T record;
        Describe(inside, record);
        EXPECT_EQ(inside.listed, CountFields<T>()) << TypeName(typeid(T)) << " doesn't list all its fields";
    }
};

}  // namespace

TEST(Save, KnowsEachFieldOfEachRecord) {
    RecordCheck::CheckRecord<PlayerDataStruct>();
}
