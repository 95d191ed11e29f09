/*
 * Shows a component with one field of each kind in the panel and checks both directions: what is
 * entered must reach the component, and what the component changes must appear in the rows. Write,
 * the toggle and the dropdown act as a user would, while SetField takes text directly and throws
 * if it doesn't fit. The tester notes each field it is told about, so the tests also see which
 * changes were announced.
 */
#include "tools/workshop/FieldPanel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ObjectNamed.h"
#include "engine/TestWorld.h"
#include "engine/template/Template.h"

namespace {

// The values have a gap, so a position in the dropdown can't be mistaken for a value: position 1
// has to become 4.
enum class Sea { Calm = 1, Rough = 4 };

struct Rig : Engine::Record {
    Engine::Field<int> masts{this, "masts", 2};
};

// Six fields make five rows: the object has none, and the record is shown through its one field,
// as "rig.masts".
class Tester : public Engine::Component {
public:
    Engine::Field<float> speed{this, "speed", 1.5f};
    Engine::Field<bool> isSailing{this, "isSailing"};
    Engine::Field<Sea> sea{this, "sea", Sea::Calm};
    Engine::Field<Engine::Vector3> place{this, "place"};
    Engine::Field<Rig> rig{this, "rig"};
    Engine::Field<Engine::SceneObject> harbour{this, "harbour"};

    // Keeps the names in the order they are told, repeats included.
    void OnFieldSet(std::string_view name) override { heard.emplace_back(name); }
    std::vector<std::string> heard;
};
ENGINE_COMPONENT(Tester);

struct FieldPanelTest : testing::Test, Engine::TestWorld {
    FieldPanelTest() {
        panel.Show(tester);
        // The rows are looked up only after this frame, which lets the panel build them.
        Step();
    }
    // Finds a row by the name it displays, and throws instead of answering null, so callers can
    // use the reference directly.
    FieldRow& Row(std::string_view name) {
        for (FieldRow* const row : panel.GetObject().GetAllInChildren<FieldRow>())
            if (Engine::ObjectNamed(row->GetObject(), "nameText").Get<Engine::Text>()->GetText() == name) return *row;
        throw std::runtime_error("no row " + std::string(name));
    }
    Engine::InputField& Input(std::string_view name) {
        return *Row(name).GetObject().GetInChildren<Engine::InputField>();
    }
    // Enters the field, writes and leaves it as a user does. The frames let the panel follow,
    // first the entering and then the finished text.
    void Write(std::string_view name, const std::string& text) {
        Input(name).ActivateInputField();
        Step();
        Input(name).SetText(text);
        Input(name).DeactivateInputField();
        Step();
    }

    // Both are made after the TestWorld base and before the constructor's body, which already
    // shows the one in the other.
    Tester& tester = Engine::SceneObject::Create("Tester").Add<Tester>();
    FieldPanel& panel = *Engine::AssetAt<Engine::Template>("Editors/FieldPanel")->Instantiate().Get<FieldPanel>();
};

TEST_F(FieldPanelTest, SetsEachFieldAndTellsTheComponent) {
    EXPECT_EQ(panel.GetObject().GetAllInChildren<FieldRow>().size(), 5u) << "an object cannot be written";
    EXPECT_EQ(tester.sea, Sea::Calm) << "looking changes nothing";
    Write("speed", "2.25");
    // The uneven spaces are deliberate and must not matter.
    Write("place", "1, -2,0.5");
    Write("rig.masts", "3");
    Row("isSailing").GetObject().GetInChildren<Engine::Toggle>()->Press();
    Row("sea").GetObject().GetInChildren<Engine::Dropdown>()->SetValue(1);
    EXPECT_EQ(tester.speed, 2.25f);
    EXPECT_EQ(tester.place.Get(), (Engine::Vector3{1, -2, 0.5f}));
    EXPECT_EQ(tester.rig->masts, 3);
    EXPECT_TRUE(tester.isSailing);
    EXPECT_EQ(tester.sea, Sea::Rough);
    // Writing "rig.masts" is told as "rig", since the record is the component's field and not the
    // masts in it.
    EXPECT_THAT(tester.heard, testing::ElementsAre("speed", "place", "rig", "isSailing", "sea"));
}

TEST_F(FieldPanelTest, TakesWhatASceneWouldSay) {
    panel.SetField("speed", "2.25");
    panel.SetField("isSailing", "true");
    panel.SetField("place", "[1, -2, 0.5]");
    panel.SetField("rig", R"({"masts": 3})");
    EXPECT_EQ(tester.speed, 2.25f);
    EXPECT_TRUE(tester.isSailing);
    EXPECT_EQ(tester.place.Get(), (Engine::Vector3{1, -2, 0.5f}));
    EXPECT_EQ(tester.rig->masts, 3);
    panel.SetField("rig.masts", "4");
    EXPECT_EQ(tester.rig->masts, 4);
    // An unknown field in a record, text that is no number, and an unknown field of the component
    // are all refused.
    EXPECT_THROW(panel.SetField("rig.oars", "4"), Engine::WrongValue);
    EXPECT_THROW(panel.SetField("speed", "fast"), Engine::WrongValue);
    EXPECT_THROW(panel.SetField("sped", "1"), Engine::WrongValue);
}

TEST_F(FieldPanelTest, KeepsWhatDoesNotFitAndShowsWhatTheComponentChanges) {
    // An empty text, a word, a number beyond what a float can hold, and one that is not a number.
    // Each time the old value stays and is shown again.
    for (const char* const text : {"", "fast", "1e999", "nan"}) {
        Write("speed", text);
        EXPECT_EQ(tester.speed, 1.5f) << text;
        EXPECT_EQ(Input("speed").GetText(), "1.5");
    }
    Write("place", "1, 2");
    EXPECT_EQ(tester.place.Get(), Engine::Vector3());
    EXPECT_TRUE(tester.heard.empty());
    // Four refused speeds and a place with two numbers instead of three make five complaints.
    // Taking them out leaves the list empty for the last check.
    EXPECT_EQ(std::exchange(complaints, {}).size(), 5u);
    tester.speed = 4;
    Step();
    EXPECT_EQ(Input("speed").GetText(), "4");
    // The panel outlives what it shows, so writing afterwards must neither reach the dead
    // component nor complain.
    tester.GetObject().DestroyNow();
    Step();
    Write("speed", "5");
    EXPECT_TRUE(complaints.empty()) << complaints.front();
}

TEST_F(FieldPanelTest, ASceneSaysWhoseFieldsItShows) {
    // The target names an object of the same scene and a component on it, and the panel must fill
    // its rows without a call of Show.
    Engine::SceneObject& scene = Service<Engine::Templates>()
                                     .Read(R"({"name": "Scene", "children": [
                                                {"name": "Ship", "components": {"Tester": {"speed": 9}}},
                                                {"from": "Editors/FieldPanel",
                                                 "components": {"FieldPanel": {"target": "@Ship:Tester"}}}]})",
                                           "Scene")
                                     ->Instantiate();
    panel.GetObject().DestroyNow();
    Step();
    const auto rows = scene.GetAllInChildren<FieldRow>();
    ASSERT_EQ(rows.size(), 5u);
    // Speed is declared first and so has the first row. The 9 comes from the scene, as the default
    // would be 1.5.
    EXPECT_EQ(rows[0]->GetObject().GetInChildren<Engine::InputField>()->GetText(), "9");
}

}  // namespace
