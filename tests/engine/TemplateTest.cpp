#include "engine/scene/Template.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/assets/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestScene.h"

namespace {

/// Gives each test a content folder of its own.
class TemplateTest : public testing::Test {
protected:
    TemplateTest() {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder / "pages/widgets");
        std::filesystem::create_directories(folder / "objects");
        realContent = SetAssetFolder(folder);
        ForgetTemplates();
    }
    ~TemplateTest() override {
        ForgetTemplates();
        SetAssetFolder(realContent);
        std::filesystem::remove_all(folder);
    }

    void Write(const std::string& address, const std::string& text) {
        std::ofstream(folder / address) << text;
    }

    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("templates" + std::to_string(::getpid()));
    std::filesystem::path realContent;
    TestScene scene;
};

}  // namespace

TEST_F(TemplateTest, BuildsTheTreeThatIsWritten) {
    Write("pages/widgets/Knob.xml", R"(
        <object name="knob" size="200, 100">
            <Image color="#FF0000"/>
            <Button label="label"/>
            <object name="label" inset="10, 0, 10, 20"><Text text="knob" size="50"/></object>
        </object>)");
    Write("pages/Shop.xml", R"(
        <object name="Shop" fill="true">
            <object name="top" anchor="top wide" box="32, 80, 1016, 200"/>
            <include template="Knob" name="buy" anchor="bottom" position="0, 150">
                <Button clickSound="3"/>
                <change node="label"><Text text="Buy"/></change>
            </include>
            <include template="Knob" name="sell" active="false" position="0, 400"/>
        </object>)");
    RectTransform& screen = scene.Create("screen").Add<RectTransform>();
    screen.SetSize({1000.0f, 2000.0f});
    Object& shop = Instantiate("Shop", &screen.GetObject());

    EXPECT_EQ(shop.Rect()->Size(), (Vec2{1000.0f, 2000.0f}));
    EXPECT_EQ(shop.FindChild("top")->Rect()->Size(), (Vec2{936.0f, 200.0f}));  // keeps its margins
    Object& buy = *shop.FindChild("buy");
    Object& sell = *shop.FindChild("sell");
    EXPECT_EQ(buy.LocalPosition().y, -850.0f);
    EXPECT_EQ(buy.Find<Button>()->clickSound, 3);
    EXPECT_EQ(buy.Find<Button>()->label.Get(), buy.FindChild("label"));
    EXPECT_EQ(sell.Find<Button>()->label.Get(), sell.FindChild("label"));
    EXPECT_EQ(buy.FindChild("label")->Find<Text>()->GetText(), "Buy");
    EXPECT_EQ(sell.FindChild("label")->Find<Text>()->GetText(), "knob");
    EXPECT_EQ(buy.FindChild("label")->Rect()->Size(), (Vec2{180.0f, 80.0f}));
    EXPECT_TRUE(buy.IsActive());
    EXPECT_FALSE(sell.IsActive());
}

TEST_F(TemplateTest, ClonesReferToTheirOwnParts) {
    Write("objects/Cart.xml", R"(
        <object name="Cart" position="2, 3" layer="Neutrality" tags="cart, wood">
            <object name="window"><RectTransform size="60, 40"/><Button label="sign"/></object>
            <object name="sign"/>
        </object>)");
    Object& cart = Instantiate("objects/Cart");
    EXPECT_EQ(cart.Position(), (Vec2{2.0f, 3.0f}));
    EXPECT_EQ(cart.FindChild("sign")->Layer(), ObjectLayer::Neutrality);
    EXPECT_TRUE(cart.HasTag("wood"));
    EXPECT_FALSE(cart.Rect());
    Object& second = cart.Clone(nullptr);
    EXPECT_EQ(second.FindChild("window")->Find<Button>()->label.Get(), second.FindChild("sign"));
}

TEST_F(TemplateTest, NamesFileAndLineOfEveryFault) {
    Write("pages/Broken.xml",
          "<object name=\"Broken\" size=\"wide\">\n"
          "  <Image colour=\"#FF0000\"/>\n"
          "  <Imago/>\n"
          "  <object name=\"rest\" heigth=\"3\">\n"
          "    <Text size=\"big\"/>\n"
          "    <Button label=\"nobody\"/>\n"
          "  </object>\n"
          "</object>\n");
    for (const char* fault :
         {"pages/Broken.xml:1: \"wide\" is no value for size", "Broken.xml:2: Image has no field \"colour\"",
          "Broken.xml:3: unknown component \"Imago\"", "Broken.xml:4: unknown attribute \"heigth\"",
          "Broken.xml:5: \"big\" is no value for Text.size",
          "Broken.xml:6: \"nobody\" is no value for Button.label"}) {
        ExpectedErrors::Expect(fault);
    }
    EXPECT_TRUE(Instantiate("Broken").FindChild("rest"));
}

TEST_F(TemplateTest, WhatCannotBeReadWholeIsNotThere) {
    Write("pages/Torn.xml", "<object name=\"Torn\">\n<object>\n</object>");
    Write("pages/Shop.xml",
          "<object>\n<include template=\"Torn\"/>\n<include template=\"Nothing\"/>\n"
          "<include template=\"Shop\"/>\n</object>");
    for (const char* fault :
         {"pages/Torn.xml:3: ", "pages/Shop.xml:2: the template pages/Torn.xml can't be read",
          "pages/Shop.xml:3: there is no template \"Nothing\"",
          "pages/Shop.xml:4: the template includes itself"}) {
        ExpectedErrors::Expect(fault);
    }
    Write("pages/Latin.xml", "<object>\n<Text text=\"caf\xE9\"/></object>");
    ExpectedErrors::Expect("pages/Latin.xml:2: the file isn't written in UTF-8");
    for (const char* missing : {"Torn", "Shop", "Latin", "../secret"}) {
        EXPECT_FALSE(HasTemplate(missing)) << missing;
        EXPECT_THROW(Instantiate(missing), std::runtime_error) << missing;
    }
}

TEST_F(TemplateTest, APageOpensWithoutWhatIsOptionalAndIsReadAgainOnceItsFileIsMended) {
    Write("pages/Torn.xml", "<object>");
    Write("pages/Home.xml",
          "<object><include template=\"Torn\" optional=\"true\"/><object name=\"rest\"/></object>");
    Write("pages/Shop.xml", "<object><include template=\"Torn\" name=\"torn\"/></object>");
    for (const char* fault : {"pages/Torn.xml:1: ", "pages/Home.xml:1: ", "pages/Shop.xml:1: "})
        ExpectedErrors::Expect(fault);
    EXPECT_TRUE(Instantiate("Home").FindChild("rest"));
    EXPECT_FALSE(HasTemplate("Shop"));

    EXPECT_EQ(ForgetUnreadableTemplates(), std::vector<std::string>{"pages/Torn.xml"});
    Write("pages/Torn.xml", "<object/>");
    EXPECT_TRUE(Instantiate("Shop").FindChild("torn"));
}

TEST_F(TemplateTest, ChangedFilesReachWhatStandsInTheScene) {
    // In a checkout the sources lie beside the built content like this.
    const auto sources = folder / "content/pages";
    std::filesystem::create_directories(sources);
    std::filesystem::create_directories(folder / "build/content/pages");
    SetAssetFolder(folder / "build/content");
    const auto write = [&](const std::string& name, const std::string& text, int age) {
        for (const auto& place : {sources, folder / "build/content/pages"}) {
            std::ofstream(place / name) << text;
            std::filesystem::last_write_time(
                place / name, std::filesystem::file_time_type::clock::now() + std::chrono::seconds(age));
        }
    };
    write("Sign.xml", R"(<object name="Sign"><Text text="old" size="20"/></object>)", 0);
    write("Shop.xml", R"(<object name="Shop"><include template="Sign"/><object name="gone"/></object>)", 0);
    Object& shop = Instantiate("Shop");
    Text& sign = *shop.FindChild("Sign")->Find<Text>();
    sign.SetText("set by the game");

    write("Sign.xml", R"(<object name="Sign"><Text text="old" size="40"/></object>)", 5);
    write("Shop.xml", R"(<object name="Shop"><include template="Sign"/><object name="new"/></object>)", 5);
    std::this_thread::sleep_for(std::chrono::milliseconds(510));
    scene.RunFrames(2);
    EXPECT_EQ(sign.style.size, 40.0f);
    EXPECT_EQ(sign.GetText(), "set by the game");
    EXPECT_TRUE(shop.FindChild("new"));
    EXPECT_FALSE(shop.FindChild("gone"));
}
