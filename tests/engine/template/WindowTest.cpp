// One small window, made from a template file and from its declarations alone, must act the same.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"

namespace Engine {
namespace {

/// A title, a list of rows and a button that adds one.
struct CrewWindow : Component {
    // Fields are matched to children by name. In the file, title and list are found that way,
    // while the button's child has another name and needs an explicit reference.
    Field<Text> title{this, "title"};
    Field<VerticalLayoutGroup> list{this, "list"};
    Field<Text> rowTemplate{this, "rowTemplate"};
    Field<Button> hireButton{this, "hireButton", &CrewWindow::Hire};

    // The row is only a pattern to copy, so it is hidden. This relies on the field being bound
    // before the hook runs.
    void OnCreated() override { rowTemplate->GetObject().SetActive(false); }
    void Hire() {
        SceneObject& row = rowTemplate->GetObject().Clone(&list->GetObject());
        // The pattern was switched off when the window was made, so its copy has to be switched
        // on.
        row.SetActive(true);
        // The count goes up here, before the title is written, so the new row and the title show
        // the same number.
        row.Get<Text>()->SetText("Sailor " + std::to_string(++crew));
        title->SetText(std::to_string(crew) + " aboard");
    }
    // A plain member and not a Field, so it is not carried into a clone: the cloned window starts
    // at 0 again, although the first has reached 2.
    int crew = 0;
};
ENGINE_COMPONENT(CrewWindow);

// Has no rowTemplate, so that text must come from the declaration even when the file is used.
constexpr const char* File = R"({
    "name": "CrewWindow",
    "components": {"Canvas": {}, "CrewWindow": {"hireButton": "@Buttons/Hire"}},
    "children": [
        {"name": "title", "components": {"Text": {"text": "Crew"}}},
        {"name": "list", "components": {"VerticalLayoutGroup": {"childControlHeight": false}}},
        {"name": "Buttons", "children": [{"name": "Hire", "components": {"Button": {}}}]}
    ]})";

// The parameter chooses the source of the window: true reads the file, false uses only the
// declared classes.
class WindowTest : public testing::TestWithParam<bool> {
protected:
    std::shared_ptr<Template> Make() {
        auto& templates = world.Service<Templates>();
        if (GetParam()) return templates.Read(File, "CrewWindow.template");
        // The Canvas is named here because the file lists one too, and CrewWindow declares no
        // field for it.
        const std::array classes{&ComponentClass::Of<Canvas>(), &ComponentClass::Of<CrewWindow>()};
        return templates.Declare("CrewWindow", classes);
    }

    TestWorld world;
};

TEST_P(WindowTest, ListsLayOutButtonsCallAndClonesAnswerOnTheirOwn) {
    const auto window = Make();
    CrewWindow& first = *window->Instantiate().Get<CrewWindow>();
    Operations::Call(*first.hireButton, "Press");
    Operations::Call(*first.hireButton, "Press");
    // Lets the layout group place the new rows before their positions are read.
    world.Step();
    EXPECT_EQ(first.title->GetText(), "2 aboard");

    const Transform& rows = first.list->GetTransform();
    std::vector<float> heights;
    // Counts only active rows, so a hidden pattern among the children is passed over.
    for (const Transform* row : rows.Children())
        if (row->GetObject().IsActive()) heights.push_back(row->LocalPosition().y);
    ASSERT_EQ(heights.size(), 2u);
    // Heights grow upwards, so a later row has the smaller value.
    EXPECT_GT(heights[0], heights[1]) << "rows stand below each other";

    CrewWindow& second = *first.GetObject().Clone().Get<CrewWindow>();
    Operations::Call(*second.hireButton, "Press");
    EXPECT_EQ(second.title->GetText(), "1 aboard");
    EXPECT_EQ(first.title->GetText(), "2 aboard");
    // Both ways of making the window must also get by without a single complaint.
    EXPECT_EQ(world.complaints, std::vector<std::string>());
}

INSTANTIATE_TEST_SUITE_P(From, WindowTest, testing::Bool(),
                         [](const auto& info) { return info.param ? "File" : "DeclarationsAlone"; });

// No file is written here, so the template comes from the class that the path names. The folder
// matters: the same name under "Elsewhere" gives nothing, and neither does an unknown class.
TEST(WindowWithoutFile, OpensByThePathOfItsTemplate) {
    TestWorld world;
    auto& assets = world.Service<Assets>();
    const auto window = assets.LoadNow<Template>("UISceneTemplates/CREWWINDOW.template");
    ASSERT_TRUE(window) << "the class is found in any case of letters";
    SceneObject& opened = window->Instantiate();
    ASSERT_TRUE(opened.Get<CrewWindow>());
    EXPECT_TRUE(opened.Get<GraphicRaycaster>()) << "pointers would pass through it";
    opened.Get<CrewWindow>()->hireButton->Press();
    EXPECT_EQ(opened.Get<CrewWindow>()->crew, 1);

    // The same pointer comes back because window still holds the template.
    EXPECT_EQ(assets.LoadNow<Template>("UISceneTemplates/CREWWINDOW.template"), window) << "shared while it is held";
    EXPECT_FALSE(assets.LoadNow<Template>("UISceneTemplates/NoSuchWindow.template"));
    EXPECT_FALSE(assets.LoadNow<Template>("Elsewhere/CrewWindow.template"));
}

}  // namespace
}  // namespace Engine
