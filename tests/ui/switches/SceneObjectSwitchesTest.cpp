/*
 * Checks helpers that copy objects and switch them on or off, and two components that choose the
 * active objects, one by number and one by name. Both choosers are judged through On, which joins
 * the names of the active objects among X, Y and Z.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Field.h"
#include "ui/switches/FiniteStateChanger.h"
#include "ui/switches/SceneObjectExtensionMethods.h"
#include "ui/switches/SceneObjectSwitch.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;
using testing::ElementsAre;

TEST(SceneObjectExtensionMethodsTest, ACopyStandsWhereItsOriginalStands) {
    Engine::TestWorld world;
    SceneObject& root = SceneObject::Create("Root");
    root.GetTransform().SetLocalScale({2, 2, 2});
    SceneObject& leaf = SceneObject::Create("Leaf", &SceneObject::Create("Mid", &root));
    // The root doubles its children, so the local {1, 2, 3} lies at {2, 4, 6} in the world. The
    // copy reaches the same place and path because it gets the same parent.
    leaf.GetTransform().SetLocalPosition({1, 2, 3});
    SceneObject& copy = SceneObjectExtensionMethods::Instantiate(leaf);
    EXPECT_EQ(copy.GetTransform().Position(), Vector3(2, 4, 6));
    EXPECT_EQ(SceneObjectExtensionMethods::FullPath(copy), "/Root/Mid/Leaf");
    // A null object is accepted and ignored.
    SceneObjectExtensionMethods::SetActiveSafe(nullptr, true);
    SceneObjectExtensionMethods::SetActiveSafe(&copy, false);
    EXPECT_FALSE(copy.IsActiveSelf());
}

class SwitchTest : public testing::Test {
protected:
    /// The names of the objects that are on.
    std::string On() const {
        std::string on;
        for (const SceneObject* object : {&x, &y, &z})
            if (object->IsActiveSelf()) on += object->Name();
        return on;
    }

    Engine::TestWorld world;
    SceneObject &x = SceneObject::Create("X"), &y = SceneObject::Create("Y"), &z = SceneObject::Create("Z");
    SceneObject& host = SceneObject::Create("host");
};

TEST_F(SwitchTest, ANumberChoosesTheObjectsThatAreOn) {
    auto& chooser = host.Add<SceneObjectSwitch>();
    const auto add = [&](SceneObject* object, int state) {
        auto& entry = chooser.SwitchList.Add().Get();
        entry.Go = object;
        entry.State = state;
    };
    // An object may have several entries. X stands under 1 and 2, so state 2 shows X and Y.
    add(&x, 1);
    add(&x, 2);
    add(&y, 2);
    add(&z, 3);
    for (const auto& [state, on] : {std::pair{1, "X"}, {2, "XY"}, {3, "Z"}}) {
        EXPECT_TRUE(chooser.Switch(state));
        EXPECT_EQ(On(), on) << state;
    }
    // An unknown state answers false and still switches everything off.
    EXPECT_FALSE(chooser.Switch(4));
    EXPECT_EQ(On(), "");
    // State 5 has only an entry without an object: it counts as found but is reported as lost.
    add(nullptr, 5);
    add(&x, 1);
    EXPECT_TRUE(chooser.Switch(5));
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("SceneObject(5) Lost In GameSwitcher")));
    // Neighbouring entries of one object count together, but the later entry of X stands apart and
    // asks for state 1. It decides last, so state 2 now leaves X off.
    chooser.Switch(2);
    EXPECT_EQ(On(), "Y") << "another object stands between the entries of the first";
}

TEST_F(SwitchTest, ANameChoosesTheObjectsThatAreOn) {
    auto& chooser = host.Add<FiniteStateChanger>();
    // Builds one entry in the form that the _infos field is read from: a name and a list of
    // objects.
    const auto info = [](const char* state, std::initializer_list<SceneObject*> objects) {
        Engine::Value::List list;
        for (SceneObject* object : objects) list.push_back(Engine::ToValue(object));
        return Engine::Value(
            Engine::Value::Map{{"state", Engine::Value(state)}, {"sceneObjects", Engine::Value(list)}});
    };
    Engine::WriteField(chooser, "_infos", Engine::Value(Engine::Value::List{info("A", {&x, &y}), info("B", {&y, &z})}));
    // Y belongs to both states and stays on through the change.
    chooser.Change("B");
    EXPECT_EQ(On(), "YZ");
    chooser.Change("A");
    EXPECT_EQ(On(), "XY");
    // Names are compared with their case. An unknown one throws before any object is switched, so
    // X and Y stay on.
    EXPECT_THROW(chooser.Change("b"), std::invalid_argument);
    EXPECT_EQ(On(), "XY");
}

}  // namespace
