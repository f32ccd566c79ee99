#include <gtest/gtest.h>

#include "battle/map/format/MapDataStruct.h"

namespace {

MapDataStruct SmallMap() {
    MapDataStruct map;
    map.Routes = {{{"A", "9"}}};
    map.Field = {{"1111", "1A91", "1111"}};
    return map;
}

/// Gives the fault that `CheckMap` finds; an empty text when there is none.
std::string FaultOf(const MapDataStruct& map) {
    try {
        CheckMap(map);
    } catch (const std::exception& fault) {
        return fault.what();
    }
    return "";
}

}  // namespace

TEST(MapRecord, ReadsBackWhatItWrote) {
    MapDataStruct map = SmallMap();
    map.Weights.emplace();
    (*map.Weights)[2] = {"0000", "0!00", "0000"};
    map.Decorations.emplace(1).front().Name = "leaf";
    map.Decorations->front().OffsetX = 0.35f;
    map.PrebuiltTrapDatas.emplace(1).front().Tiers.emplace()[0][1] = true;
    map.PrebuiltTrapDatas->front().Direction = Direction::Up;
    map.ConnectPoint = {{{2, 3}}};
    EXPECT_EQ(ReadMap(WriteMap(map)), map);
}

TEST(MapRecord, WritesEveryMemberInItsOrder) {
    const std::string text = WriteMap(SmallMap());
    EXPECT_TRUE(
        text.starts_with(R"({"title":null,"startGold":0,"route":[["A","9"]],"field":["1111","1A91","1111"],)"
                         R"("tileset":"stone","chapter":"C1","weatherEffectType":0,"decorations":null,)"))
        << text;
    EXPECT_NE(text.find(R"("difficultyFactor":0.0,"lineFlowPoint":null,"connectPoint":null})"),
              std::string::npos);
}

TEST(MapRecord, KeepsDefaultsOfWhatIsMissingAndIgnoresTheUnknown) {
    const MapDataStruct map =
        ReadMap(R"({"field": ["0"], "decorations": [{"row": 3}], "weather": 5, "chapter": null})");
    EXPECT_EQ(map.Chapter, "C1");
    EXPECT_EQ(map.Decorations->front().Count, 1);
    EXPECT_EQ(map.Decorations->front().totemType, TotemType::Count);
    EXPECT_FALSE(map.Rails);
}

TEST(MapRecord, FaultsNameTheirPlace) {
    const auto with = [](auto change) {
        MapDataStruct map = SmallMap();
        change(map);
        return FaultOf(map);
    };
    EXPECT_EQ(FaultOf(SmallMap()), "");
    EXPECT_EQ(with([](auto& map) { map.Field.reset(); }), "there are no rows in \"field\"");
    EXPECT_EQ(with([](auto& map) { map.Routes.reset(); }), "there is no \"route\"");
    EXPECT_EQ(with([](auto& map) { (*map.Field)[2] = "11"; }),
              "\"field\", line 3: shorter than the first line");
    EXPECT_EQ(with([](auto& map) { (*map.Field)[1] = "1A x"; }),
              "\"field\", line 2, column 3: ' ' is no tile");
    EXPECT_EQ(with([](auto& map) { (*map.Field)[1] = "1-91"; }),
              "\"field\", line 2, column 2: '-' is no tile");
    EXPECT_EQ(with([](auto& map) { map.Field = {std::string(300, '1')}; }),
              "\"field\" has 300 columns; 256 are the most");
    EXPECT_EQ(with([](auto& map) {
                  map.Routes = {{{"A", "Q"}}};
              }),
              "\"route\", entry 1: 'Q' is no hexadecimal number");
    EXPECT_EQ(with([](auto& map) {
                  map.Routes = {{{"A", "5", "9"}}};
              }),
              "\"route\", entry 1: there is no weight layer 5");
    EXPECT_EQ(with([](auto& map) {
                  (map.Weights.emplace())[7] = {"", "", ""};
              }),
              "\"weights\", layer 7: layers go from 0 to 4");
}
