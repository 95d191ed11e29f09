/*
 * Checks the component that keeps a text on screen in step with a key, the current language and
 * the font settings per language. The fixture puts a switcher on a plain text; a test then sets
 * keys or changes the language and reads the text back. A new language code is followed by
 * ReLocalize, which makes the switcher refresh. Further tests cover templates, font sizes and
 * texts too long for their box.
 */
#include "services/localisation/LanguageSwitcher.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/template/Template.h"
#include "engine/text/Fonts.h"
#include "engine/ui/UiWorld.h"
#include "services/localisation/TestFonts.h"
#include "services/localisation/TestTexts.h"
#include "tables/TestTables.h"
#include "tables/player/LanguageSettings.h"

namespace {

using Localization::AddTexts;
using Localization::LocalizationManager;

class LanguageSwitcherTest : public testing::Test {
protected:
    LanguageSwitcherTest() {
        tables.Load<TableManager::LanguageSettings>("LanguageID|LanguageCode|Key|Display",
                                                    {"10002|en|English|1", "10003|de|German|1"});
        // The doubled backslash puts a backslash and an n into the one-line resource, not a line
        // break; the switcher shows them as a real break.
        AddTexts({{"Coal", "coal"}, {"Dock", "dock"}, {"Left", "{0:#,0} tons of {1} left"}, {"Lines", "a\\nb"}});
    }

    template <class Text>
    LanguageSwitcher& Make(Text& text) {
        return text.GetObject().template Add<LanguageSwitcher>();
    }
    template <class Text>
    Text& MakeText(float width = 1000) {
        return world.Make<Text>("text", {{0, 0}, {width, 20}});
    }

    TableManager::TestTables tables;
    Engine::UiWorld world;
    Engine::Text& text = MakeText<Engine::Text>();
    LanguageSwitcher& switcher = Make(text);
};

TEST_F(LanguageSwitcherTest, ItShowsTheTextOfAKey) {
    switcher.SetStringKey("Coal");
    EXPECT_EQ(text.GetText(), "coal");
    text.SetText("changed by somebody");
    switcher.SetStringKey("Coal");
    EXPECT_EQ(text.GetText(), "changed by somebody") << "the key is shown already";

    switcher.SetStringKey("Left", {1200, "{Coal}"});
    EXPECT_EQ(text.GetText(), "1,200 tons of coal left");
    // The format {0:#,0} drops the decimals, so 5.4 becomes 5. Tin has no braces and stays as it
    // is, unlike {Coal} above.
    switcher.SetStringKey("Left", {5.4f, "Tin"});
    EXPECT_EQ(text.GetText(), "5 tons of Tin left");
    // One value cannot fill two places, so the translation appears with its placeholders.
    switcher.SetStringKey("Left", {1});
    EXPECT_EQ(text.GetText(), "{0:#,0} tons of {1} left");
    switcher.SetStringKey("Tin {0}", {1});
    EXPECT_EQ(text.GetText(), "Tin {0}") << "only a translation is filled in";
    switcher.SetStringKey("Lines");
    EXPECT_EQ(text.GetText(), "a\nb");
}

TEST_F(LanguageSwitcherTest, APlainTextTakesThePlaceOfAllKeys) {
    switcher.SetStringKey("Coal");
    switcher.SetPrefix("Dock");
    // No text is known for this key, so it is appended as it stands: dock, coal and ! make
    // dockcoal!.
    switcher.SetPostfix("!");
    EXPECT_EQ(text.GetText(), "dockcoal!");
    switcher.SetText("Coal");
    EXPECT_EQ(text.GetText(), "Coal");
    // SetText has dropped the key, so the same key counts as new here and is translated again.
    switcher.SetStringKey("Coal");
    EXPECT_EQ(text.GetText(), "coal");
    switcher.SetText("Coal");
    switcher.Clear();
    EXPECT_EQ(text.GetText(), "");
    LocalizationManager::ReLocalize();
    EXPECT_EQ(text.GetText(), "");
}

TEST_F(LanguageSwitcherTest, ATextInTheTemplateIsItsKey) {
    auto& typed = MakeText<Engine::Text>();
    typed.SetText("Coal");
    Make(typed);
    world.Step();
    EXPECT_EQ(typed.GetText(), "coal");
}

TEST_F(LanguageSwitcherTest, ItFollowsTheLanguage) {
    AddTexts({{"Coal", "Kohle"}}, "German");
    switcher.SetStringKey("Coal");
    LocalizationManager::SetCurrentLanguageCode("de");
    LocalizationManager::ReLocalize();
    EXPECT_EQ(text.GetText(), "Kohle");

    switcher.SetFontSize(10003, 12);
    LocalizationManager::ReLocalize();
    EXPECT_EQ(text.FontSize(), 12);

    // A destroyed switcher must no longer react to ReLocalize, or it would write Kohle over the
    // new text.
    switcher.DestroyNow();
    text.SetText("nobody's");
    LocalizationManager::ReLocalize();
    EXPECT_EQ(text.GetText(), "nobody's");
}

TEST_F(LanguageSwitcherTest, ALanguageMayHaveASizeOfItsOwn) {
    struct Case {
        float size, scale;
        int expected;
    };
    // A size of 0 leaves the choice to the scale: 30 times 1 stays 30, and 30 times 0.8 gives 24.
    // A size of 17 wins over the scale.
    for (const Case& c : {Case{0, 1, 30}, Case{0, 0.8f, 24}, Case{17, 0.8f, 17}}) {
        auto& sized = MakeText<Engine::Text>();
        sized.SetFontSize(30);
        Engine::SceneObject::Assembly assembly("label", &world.canvas);
        auto& label = assembly.Root().Add<LanguageSwitcher>();
        // The switcher sits on an object without a text of its own, so the target is named through
        // the field.
        Engine::SetField(label, "targetText", Engine::ToValue(Engine::Ref<Engine::Graphic>(sized)));
        Engine::SetField(label, "_fontSizeSettings",
                         Engine::Value(Engine::Value::List{
                             Engine::Value(Engine::Value::Map{{"LanguageID", Engine::Value(10002)},
                                                              {"FontSize", Engine::Value(double(c.size))},
                                                              {"FontScale", Engine::Value(double(c.scale))}})}));
        label.SetStringKey("Coal");
        EXPECT_EQ(sized.FontSize(), c.expected);
    }
}

TEST_F(LanguageSwitcherTest, MakersOfTemplatesCanShrinkEnglishTexts) {
    const auto label = world.Service<Engine::Templates>().Read(
        R"({"components": {"Text": {"text": "Coal", "fontSize": 32}, "LanguageSwitcher": {}}})", "test");
    EXPECT_TRUE(label->Prototype().Get<LanguageSwitcher>()->AddDefaultEnglishFontScaleSetting());
    // English has its setting from the call before, so a second one is refused.
    EXPECT_FALSE(label->Prototype().Get<LanguageSwitcher>()->AddDefaultEnglishFontScaleSetting());
    const Engine::SceneObject& copy = label->Instantiate(&world.canvas);
    world.Step();
    // The copy takes the setting over from the prototype: the 32 of the template comes out as 25.
    EXPECT_EQ(copy.Get<Engine::Text>()->FontSize(), 25);
    EXPECT_FALSE(copy.Get<LanguageSwitcher>()->AddLanguageFontSettingScale(10003, 2)) << "the game runs";
}

TEST_F(LanguageSwitcherTest, LongTextsStayVisible) {
    using Engine::SdfText;
    Engine::Service<Engine::Fonts>().UseFixedWidths();
    // Four letters do not fit into 10 units, so Truncate gives way to Overflow; in 500 units they
    // fit and the chosen mode stays.
    for (const auto& [width, expected] :
         {std::pair{10.f, SdfText::Overflow::Overflow}, std::pair{500.f, SdfText::Overflow::Truncate}}) {
        auto& sdf = MakeText<SdfText>(width);
        sdf.SetWraps(false);
        sdf.SetOverflow(SdfText::Overflow::Truncate);
        Make(sdf).SetStringKey("Coal");
        EXPECT_EQ(sdf.GetOverflow(), expected) << width;
    }

    // With fixed widths a size of 14 gives 7 units a character, so four fit into 28: Air and the
    // ellipsis, or the whole of dock.
    auto& cut = MakeText<Engine::Text>(7 * 4);
    cut.SetFontSize(14);
    auto& label = Make(cut);
    Engine::SetField(label, "_isEllipsis", Engine::Value(true));
    label.SetStringKey("Aircraft");
    EXPECT_EQ(cut.GetText(), "Air…");
    label.SetStringKey("Dock");
    EXPECT_EQ(cut.GetText(), "dock");
}

TEST(LanguageSwitcherFontTest, ASignedDistanceFieldTextGetsTheFontOfTheLanguage) {
    TableManager::TestTables tables;
    tables.Load<TableManager::LanguageSettings>("LanguageID|LanguageCode|Key|Display", {"10003|de|German|1"});
    Engine::UiWorld world;
    const LanguageDataManager& fonts = UseLanguageWithFont(world, "German", "de");
    auto& text = world.Make<Engine::SdfText>("text", {});
    text.GetObject().Add<LanguageSwitcher>();
    // No key is set and no frame passes: adding the switcher is enough to bring the font.
    EXPECT_TRUE(text.GetFont());
    EXPECT_EQ(text.GetFont(), fonts.GetCurrentLanguageSDF());
}

}  // namespace
