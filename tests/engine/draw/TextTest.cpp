#include <gtest/gtest.h>

#include "engine/base/Numbers.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextLayout.h"
#include "engine/system/Languages.h"
#include "tests/DrawnScene.h"

namespace {

constexpr Color Ink{0.1f, 0.1f, 0.1f, 1.0f};

/// Writes a narrow gap as '_', and any other character that isn't Latin as '?'.
std::string Seen(const TextMarkup& markup) {
    std::string seen;
    for (const MarkedCharacter& character : markup.characters) {
        const char32_t c = character.character;
        seen += c < 128 ? static_cast<char>(c) : c == U'×' ? '*' : c == 0x202F ? '_' : '?';
    }
    return seen;
}

}  // namespace

TEST(TextMarkup, ShowsNoTagsButKeepsOtherBrackets) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"<color=red>12</color>/30", "12/30"},
        {"<color=\"red\">12", "12"},
        {"12</color>/30</size>", "12/30"},
        {"MAX<br> Lv5 <color=green>+1", "MAX\n Lv5 +1"},
        {"<size=30>a</size><mspace=31>b", "ab"},
        {"<color=#12345>a</color>b", "ab"},
        {"1 < 2, 3 > 2", "1 < 2, 3 > 2"},
        {"<3 <heart> <color>", "<3 <heart> <color>"},
        {"a\xff\xe4\xb8", "a???"},
    };
    for (const auto& [text, seen] : cases)
        EXPECT_EQ(Seen(TextMarkup(text, 20.0f, Ink, TextKind::Words)), seen) << text;
    EXPECT_EQ(Seen(TextMarkup("<color=red>Tom x12345", 20.0f, Ink, TextKind::Plain)),
              "<color=red>Tom x12345");
}

TEST(TextMarkup, WritesAmountsAndLongNumbersInOneWay) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"x5 X10.0k", "*5 *10.0k"},
        {"2x <color=red>Elite", "2* Elite"},
        {"7X6", "7_*_6"},
        {"Box 3, Exit, MAX5, x", "Box 3, Exit, MAX5, x"},
        {"9999/12345678", "9999/12_345_678"},
        {"-100000 0.123456 ID:local-123456", "-100_000 0.123456 ID:local-123456"},
    };
    for (const auto& [text, seen] : cases)
        EXPECT_EQ(Seen(TextMarkup(text, 20.0f, Ink, TextKind::Words)), seen);
    for (const auto& [text, seen] : {std::pair{"5", "*5"}, std::pair{"x5", "*5"}, std::pair{"+5", "+5"}})
        EXPECT_EQ(Seen(TextMarkup(text, 20.0f, Ink, TextKind::Amount)), seen);
}

TEST(TextMarkup, ClosingATagBringsBackWhatHeldBefore) {
    const auto characters =
        TextMarkup("a<color=#330000>b<color=#00FF0080>c</color>d</color></color>e<size=30>f</size>g", 20.0f,
                   Ink, TextKind::Words)
            .characters;
    const Color red{0.2f, 0.0f, 0.0f, 1.0f}, green{0.0f, 1.0f, 0.0f, 128.0f / 255.0f};
    const Color colors[] = {Ink, red, green, red, Ink, Ink, Ink};
    for (std::size_t i = 0; i < characters.size(); ++i)
        EXPECT_EQ(characters[i].color, colors[i]) << i;
    EXPECT_EQ(characters[5].size, 30.0f);
    EXPECT_EQ(characters[6].size, 20.0f);
}

TEST(TextMarkup, AsianDotsStandAtHalfHeight) {
    const auto lastOf = [](std::string_view text) {
        return TextMarkup(text, 20.0f, Ink, TextKind::Words).characters.back().character;
    };
    EXPECT_EQ(lastOf("请稍候…"), U'⋯');
    EXPECT_EQ(lastOf("One moment…"), U'…');
}

TEST(TextLayout, BreaksLinesWhereTheLanguageAllows) {
    TextStyle style;
    style.size = 20.0f;
    TextLayout layout;
    const struct {
        std::string_view text;
        float width;
        int lines;
    } cases[] = {
        {"Build traps along their way", 1000.0f, 1},
        {"Build traps along their way", 120.0f, 3},
        {"Unbreakableword", 60.0f, 4},
        {"敌人从传送门里走出来", 125.0f, 2},
        {"敌人从传送。", 105.0f, 2},
        {"one\n\ntwo<br>", 1000.0f, 4},
        {"", 100.0f, 1},
    };
    for (const auto& [text, width, lines] : cases) {
        layout.Arrange(text, style, {0.0f, 0.0f, width, 100.0f});
        EXPECT_EQ(layout.LineCount(), lines) << text << " in " << width;
        EXPECT_LE(layout.Size().x, width) << text;
        EXPECT_EQ(PreferredTextSize(text, style, width), layout.Size()) << text;
    }
    layout.Arrange("敌人从传送。", style, {0.0f, 0.0f, 105.0f, 100.0f});
    EXPECT_GT(layout.CaretBefore(3 * 4).y, layout.CaretBefore(3 * 5).y - 1.0f)
        << "a full stop begins no line";
}

/// Returns the text with a '|' at each line's end.
std::string Broken(const std::string& text, float width) {
    TextStyle style;
    style.size = 20.0f;
    TextLayout layout;
    layout.Arrange(text, style, {0.0f, 0.0f, width, 1000.0f});
    std::string broken;
    float line = layout.CaretBefore(0).y;
    for (std::size_t place = 0; place < text.size(); ++place) {
        const bool beginsCharacter = (static_cast<unsigned char>(text[place]) & 0xC0u) != 0x80u;
        const float above = line;
        if (beginsCharacter) line = layout.CaretBefore(place).y;
        broken += line < above - 1.0f ? "|" : "";
        broken += text[place];
    }
    return broken;
}

TEST(TextLayout, LeavesNoWordAloneAndCutsFewAsianWords) {
    EXPECT_EQ(Broken("Choose what you take with you", 260.0f), "Choose what you |take with you");
    EXPECT_EQ(Broken("Jack-in-the-Box", 100.0f), "Jack-in-|the-Box");
    Font::UseJapaneseForms(false);
    EXPECT_EQ(Broken("请更新游戏后继续。", 165.0f), "请更新游戏|后继续。");
    EXPECT_EQ(Broken("新路障耐久+15%", 100.0f), "新路障|耐久+15%");
    Font::UseJapaneseForms(true);
    EXPECT_EQ(Broken("罠の押す力+15%", 125.0f), "罠の|押す力+15%");
    EXPECT_EQ(Broken("同じ種類の装備で品質が上がります。", 225.0f), "同じ種類の装備で|品質が上がります。");
    EXPECT_EQ(Broken("小悪魔のびっくり箱", 125.0f), "小悪魔の|びっくり箱");
    EXPECT_EQ(Broken("報酬を受け取ると増える", 125.0f), "報酬を|受け取ると|増える");
    Font::UseJapaneseForms(false);
}

TEST(TextLayout, ShrinksOnlyAsFarAsNeeded) {
    TextStyle style;
    style.size = 40.0f;
    style.smallestSize = 10.0f;
    TextLayout layout;
    layout.Arrange("Upgrade", style, {0.0f, 0.0f, 500.0f, 60.0f});
    EXPECT_EQ(layout.ShownSize(), 40.0f);
    const float width = layout.Size().x;
    layout.Arrange("Upgrade", style, {0.0f, 0.0f, width / 2.0f, 60.0f});
    EXPECT_EQ(layout.ShownSize(), 20.0f);
    EXPECT_EQ(layout.LineCount(), 1);
    layout.Arrange("Upgrade", style, {0.0f, 0.0f, 5.0f, 60.0f});
    EXPECT_EQ(layout.ShownSize(), 10.0f);
}

TEST(TextLayout, CaretAndTouchAgree) {
    TextStyle style;
    style.size = 20.0f;
    style.align = TextAlign::Start;
    TextLayout layout;
    const std::string text = "Tom 汤姆\nnext";
    layout.Arrange(text, style, {10.0f, 0.0f, 300.0f, 100.0f});
    EXPECT_EQ(layout.CaretBefore(0).x, 10.0f);
    for (const std::size_t place : {0u, 1u, 4u, 7u, 10u, 11u, 13u, 15u}) {
        const Rect caret = layout.CaretBefore(place);
        EXPECT_EQ(layout.PlaceAt({caret.x + 0.5f, caret.Center().y}), place);
    }
}

TEST(TextLayout, LettersAreSharpAtEverySize) {
    DrawnScene scene({200.0f, 200.0f});
    class Word final : public Renderer {
    public:
        float size = 0.0f;
        void Draw(DrawList& list) override {
            TextStyle style;
            style.size = size;
            TextLayout layout;
            layout.Arrange("I", style, {-100.0f, -100.0f, 200.0f, 200.0f});
            layout.Draw(list, {});
        }
    };
    Word& word = scene.Create("word").Add<Word>();
    for (const float size : {28.0f, 50.0f, 104.0f, 180.0f}) {
        word.size = size;
        const Picture picture = TakePicture();
        int full = 0, partly = 0;
        for (int x = 0; x < 200; ++x) {
            const float light = picture.At(x, 100).r;
            full += light > 0.98f;
            partly += light > 0.02f && light <= 0.98f;
        }
        EXPECT_GE(full, static_cast<int>(size * 0.14f)) << size;
        EXPECT_LE(partly, 4) << size;
    }
}

/// Gives the brightest of the outermost pixels in the box.
float BrightestAtRim(const Picture& picture, Rect box) {
    const int left = Floor(box.x), right = Ceiling(box.Right());
    const int bottom = Floor(box.y), top = Ceiling(box.Top());
    float brightest = 0.0f;
    for (int inset = 0; inset < 3; ++inset) {
        for (int x = left; x < right; ++x) {
            for (const int y : {bottom + inset, top - 1 - inset})
                brightest = std::max(brightest, picture.At(x, y).r);
        }
        for (int y = bottom; y < top; ++y) {
            for (const int x : {left + inset, right - 1 - inset})
                brightest = std::max(brightest, picture.At(x, y).r);
        }
    }
    return brightest;
}

TEST(Font, NothingShowsAroundALetterWhateverItsPagesHeldBefore) {
    constexpr float Middle = 256.0f, Size = 208.0f;
    class Letter final : public Renderer {
    public:
        Glyph glyph;
        void Draw(DrawList& list) override { list.AddGlyph(glyph, {}, {}, Size, 0.0f, {}); }
    };
    DrawnScene scene({2.0f * Middle, 2.0f * Middle});
    DrawnScene::SoilTexturePage();
    Letter& letter = scene.Create("letter").Add<Letter>();
    for (char32_t character = '!'; character < 127; ++character) {
        letter.glyph = Font::GetGlyph(character);
        const Picture picture = TakePicture();
        const Rect box = Font::GetPicture(letter.glyph).box;
        const Rect seen{Middle + box.x * Size, Middle + box.y * Size, box.width * Size, box.height * Size};
        EXPECT_LT(BrightestAtRim(picture, seen), 0.02f) << static_cast<char>(character);
    }
}

TEST(Font, ChineseCharactersTakeTheFormsOfTheCurrentLanguage) {
    class Word final : public Renderer {
    public:
        TextLayout layout;
        void Draw(DrawList& list) override {
            TextStyle style;
            style.size = 150.0f;
            layout.Arrange("角", style, {-100.0f, -100.0f, 200.0f, 200.0f});
            layout.Draw(list, {});
        }
    };
    Languages::RemoveAll();
    Languages::AddTerms("key,zh-CN,en,ja\n", "terms/test.csv");
    DrawnScene scene({200.0f, 200.0f});
    scene.Create("word").Add<Word>();
    const auto pixelsIn = [](std::string_view language) {
        EXPECT_TRUE(Languages::SetCurrent(language));
        return TakePicture().pixels;
    };
    const Pixels chinese = pixelsIn("zh-CN");
    EXPECT_NE(pixelsIn("ja"), chinese);
    EXPECT_EQ(pixelsIn("zh-CN"), chinese);
    Languages::RemoveAll();
}
