#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "engine/base/CallBack.h"
#include "engine/base/Field.h"
#include "engine/base/Json.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Ref.h"

TEST(Numbers, BecomeWholeAsTheirNameSays) {
    const float infinity = std::numeric_limits<float>::infinity();
    const struct {
        double value;
        int halfEven, truncated, up;
    } cases[] = {{0.5, 0, 0, 1},
                 {1.5, 2, 1, 2},
                 {2.5, 2, 2, 3},
                 {-1.5, -2, -1, -1},
                 {-0.2, 0, 0, 0},
                 {2.4999, 2, 2, 3},
                 {infinity, INT32_MAX, INT32_MAX, INT32_MAX},
                 {-1e20, INT32_MIN, INT32_MIN, INT32_MIN},
                 {std::nan(""), 0, 0, 0}};
    for (const auto& [value, halfEven, truncated, up] : cases) {
        EXPECT_EQ(RoundHalfEven(value), halfEven) << value;
        EXPECT_EQ(Truncate(value), truncated) << value;
        EXPECT_EQ(Ceiling(value), up) << value;
    }
    EXPECT_EQ(AddSaturating(INT64_MAX - 1, 5), INT64_MAX);
}

TEST(Ref, IsFalseAfterDeathAndInTheNextLife) {
    auto thing = std::make_unique<Referable>();
    const Ref<Referable> first = thing.get();
    EXPECT_TRUE(first);
    thing->EndLife();
    const Ref<Referable> second = thing.get();
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
    EXPECT_NE(first, second);
    thing.reset();
    const Referable next;  // takes the place that was freed
    EXPECT_FALSE(second);
}

TEST(CallBack, CallsWhoeverListenedAsItBeganThoughOneOfThemEndsIt) {
    auto closed = std::make_unique<CallBack<>>();
    Referable page, forgotten, gone;
    std::string called;
    closed->Listen(page, [&] {
        closed->Listen(page, [&] { called += "a new one"; });
        closed->Forget(forgotten);
        gone.EndLife();
        closed.reset();
    });
    closed->Listen(forgotten, [&] { called += "forgotten"; });
    closed->Listen(gone, [&] { called += "gone"; });
    (*closed)();
    EXPECT_EQ(called, "forgotten");
}

TEST(Random, RepeatsWithItsSeedAndKeepsItsRange) {
    Random one(7), two(7);
    for (int i = 0; i < 1000; ++i) {
        const int drawn = one.Range(-2, 3);
        EXPECT_EQ(drawn, two.Range(-2, 3));
        EXPECT_GE(drawn, -2);
        EXPECT_LT(drawn, 3);
    }
    EXPECT_EQ(one.Range(4, 4), 4);
}

namespace {

enum class Toy { Top, Drum };
struct Shelf {
    float price = 1.3f;
    Toy toy = Toy::Drum;
    OrderedMap<int, std::string> labels;
    std::vector<int> counts{1, 2};
    int untouched = 9;
    bool operator==(const Shelf&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, Shelf& shelf) {
    visitor("price", shelf.price);
    visitor("toy", shelf.toy);
    visitor("labels", shelf.labels);
    visitor("counts", shelf.counts);
    visitor("untouched", shelf.untouched);
    visitor("Close", Operation{});
}

}  // namespace

TEST(Json, WritesInDeclaredOrderAndReadsItBack) {
    Shelf shelf;
    shelf.labels[30] = "late";
    shelf.labels[4] = "early";
    const std::string text = ToJson(shelf).dump();
    EXPECT_EQ(text,
              R"({"price":1.3,"toy":1,"labels":{"30":"late","4":"early"},"counts":[1,2],"untouched":9})");
    EXPECT_EQ(FromJson<Shelf>(text), shelf);
    EXPECT_EQ(FromJson<Shelf>(R"({"unknown":[],"price":null})"), Shelf{});
    EXPECT_THROW(FromJson<Shelf>(R"({"counts":"many"})"), std::exception);
}
