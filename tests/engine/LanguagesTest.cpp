#include "engine/system/Languages.h"

#include <gtest/gtest.h>

#include "tests/ExpectedErrors.h"

namespace {

/// Two languages and a half-translated term.
class LanguagesTest : public testing::Test {
protected:
    LanguagesTest() {
        Languages::RemoveAll();
        Languages::AddTerms(
            "key,zh-CN,en\nGold,金币,Gold\nLeft,剩余{COUNT}次,{COUNT} of {MAX} left\nNew,,New\n",
            "terms/test.csv");
    }
    ~LanguagesTest() override { Languages::RemoveAll(); }
};

}  // namespace

TEST_F(LanguagesTest, TranslateIntoTheCurrentLanguageOrEnglish) {
    EXPECT_EQ(Languages::Translate("Gold"), "Gold");
    const Referable owner;
    int changes = 0;
    Languages::OnChange().Listen(owner, [&] { ++changes; });
    EXPECT_TRUE(Languages::SetCurrent("Chinese"));
    EXPECT_FALSE(Languages::SetCurrent("Klingon"));
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(Languages::Current(), "zh-CN");
    EXPECT_EQ(Languages::Translate("Gold"), "金币");
    EXPECT_EQ(Languages::Translate("New"), "New") << "not translated yet";
    ExpectedErrors::Expect("Nonsense");
    EXPECT_EQ(Languages::Translate("Nonsense"), "Nonsense") << "a missing term is seen at once";
    EXPECT_EQ(Languages::TranslateTo("en", "Gold"), "Gold");
}

TEST_F(LanguagesTest, FillParametersIntoTexts) {
    TextParameters parameters;
    parameters["COUNT"] = "{MAX}";  // a player's name may look like a parameter
    EXPECT_EQ(Languages::Translate("Left", parameters), "{MAX} of {MAX} left");
    Languages::SetGlobalParameter("MAX", "5");
    EXPECT_EQ(Languages::Translate("Left", parameters), "{MAX} of 5 left");
    EXPECT_EQ(Languages::Format("{1}/{0} {2} {x} {", {"a", "b"}), "b/a {2} {x} {");
}

TEST_F(LanguagesTest, SayWhereATableIsWrong) {
    ExpectedErrors::Expect("terms/more.csv:3: \"Gold\" is there already");
    ExpectedErrors::Expect("terms/more.csv:4: more cells than languages");
    Languages::AddTerms("key,ja,en\nSword,剣,Sword\nGold,x,x\nAxe,斧,Axe,Axt\n", "terms/more.csv");
    EXPECT_EQ(Languages::TranslateTo("ja", "Sword"), "剣");
    EXPECT_EQ(Languages::TranslateTo("ja", "Gold"), "Gold");
    ExpectedErrors::Expect("terms/other.csv: the first column must be \"key\"");
    Languages::AddTerms("term,ja\n", "terms/other.csv");
}
