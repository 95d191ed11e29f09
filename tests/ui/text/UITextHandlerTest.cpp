/*
 * Checks the layer that lets callers use the two kinds of text widget alike. A wrapper holds one
 * widget at a time and can be pointed at another or at none; the handler component creates such a
 * wrapper for the widget on its own object when it is first needed. The last test covers what the
 * handler does on being added: it exchanges the default font and matching materials for those of
 * the current language.
 */
#include "ui/text/UITextHandler.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"
#include "services/localisation/TestFonts.h"
#include "tables/TestTables.h"
#include "tables/player/LanguageSettings.h"

namespace Utility::UI {
namespace {

TEST(TextElementWrapperTest, BothKindsOfTextWidgetAreUsedAlike) {
    Engine::UiWorld world;
    auto& basic = world.Make<Engine::Text>("basic", {{0, 0}, {100, 20}});
    auto& sdf = world.Make<Engine::SdfText>("sdf", {{0, 0}, {100, 20}});
    const auto handle = TextElementWrapper::Allocate(&basic);
    handle->SetText("full speed");
    handle->SetFontSize(15.7f);
    EXPECT_EQ(basic.GetText(), "full speed");
    // The basic widget keeps whole font sizes and cuts the fraction off: 15.7 becomes 15, not 16.
    // The other kind keeps 15.7, as checked below.
    EXPECT_EQ(handle->FontSize(), 15);
    EXPECT_TRUE(handle->IsTextTruncateMode());
    EXPECT_EQ(handle->GetElementType(), typeid(Engine::Text));

    handle->UpdateHandle(&sdf);
    handle->SetCharArray("stop");
    handle->SetFontSize(15.7f);
    EXPECT_EQ(sdf.GetText(), "stop");
    EXPECT_EQ(basic.GetText(), "full speed") << "a widget that was let go of stays as it is";
    EXPECT_EQ(handle->FontSize(), 15.7f);
    EXPECT_FALSE(handle->IsTextTruncateMode());

    sdf.DestroyNow();
    // Without an argument the wrapper lets go of its widget. From then on writes have no effect,
    // and reads give an empty text and black.
    handle->UpdateHandle();
    handle->SetText("nobody sees this");
    EXPECT_EQ(handle->Text(), "");
    EXPECT_EQ(handle->Color(), Engine::Color::Black());
}

TEST(TextElementWrapperTest, AWidgetWithoutTextIsReported) {
    Engine::UiWorld world;
    const auto handle = TextElementWrapper::Allocate(&world.Make<Engine::Image>("image", {}));
    // The words must match the logged message letter by letter, including its spelling. The
    // wrapper is still returned and can be used without a widget.
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("element shouble not be null")));
    handle->SetText("a");
    EXPECT_EQ(handle->Text(), "");
}

TEST(UITextHandlerTest, ItBindsItsWidgetWhenItIsFirstUsed) {
    Engine::UiWorld world;
    auto& text = world.Make<Engine::Text>("text", {{0, 0}, {100, 20}});
    text.SetText("coal");
    text.GetObject().SetActive(false);
    auto& handler = text.GetObject().Add<UITextHandler>();
    // Adding the handler to an inactive object binds nothing yet; reading the text below does.
    EXPECT_FALSE(handler.Handle());
    EXPECT_EQ(handler.Text(), "coal");
    const auto kept = handler.Handle();
    text.GetObject().SetActive(true);
    // Activating the object must not replace a wrapper that callers may already hold.
    EXPECT_EQ(handler.Handle(), kept);
    text.GetObject().DestroyNow();
    // The handler gives up its share when its object is destroyed, which leaves the one held here.
    EXPECT_EQ(kept->UseCount(), 1);
}

TEST(UITextHandlerTest, TheDefaultFontGivesWayToThatOfTheLanguage) {
    TableManager::TestTables tables;
    tables.Load<TableManager::LanguageSettings>("LanguageID|LanguageCode|Key|Display", {"10003|ja|Japanese|1"});
    Engine::UiWorld world;
    const LanguageDataManager& fonts = UseLanguageWithFont(world, "Japanese", "ja");
    // The asset is a shared pointer, so the name is set on the shared object and not on a copy.
    const auto named = [](auto asset, const char* name) {
        asset->name = name;
        return asset;
    };
    const auto defaultFont = named(std::make_shared<Engine::SdfFont>(), "NotoSans SDF 1");
    const auto &outline = fonts.GetCurrentLanguageOutlineMaterial(), &shadow = fonts.GetCurrentLanguageShadowMaterial();
    // Without these assets the comparisons below could pass by comparing null with null.
    ASSERT_TRUE(fonts.GetCurrentLanguageSDF() && outline && shadow);

    struct Case {
        const char* material;
        std::shared_ptr<Engine::Material> expected;  ///< null: the material stays
    };
    for (const Case& c :
         {Case{"NotoSans Outline", outline}, Case{"NotoSans Shadow", shadow}, Case{"NotoSans", nullptr}}) {
        auto& text = world.Make<Engine::SdfText>("text", {});
        const auto material = named(std::make_shared<Engine::Material>("Text"), c.material);
        text.SetFont(defaultFont);
        text.SetMaterial(material);
        // Font and material are set before this, because the exchange happens when the handler is
        // added.
        text.GetObject().Add<UITextHandler>();
        EXPECT_EQ(text.GetFont(), fonts.GetCurrentLanguageSDF()) << c.material;
        // The material's name decides: "Outline" and "Shadow" lead to the language's own
        // materials, and a name with neither keeps the material it had.
        EXPECT_EQ(text.GetMaterial(), c.expected ? c.expected : material) << c.material;
    }
}

}  // namespace
}  // namespace Utility::UI
