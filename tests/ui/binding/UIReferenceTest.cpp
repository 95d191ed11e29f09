/*
 * Builds a small panel, lets a UIReference record where its title and the buttons that refer to it
 * are, destroys the panel and builds an equal one. ReconnectSceneData must then find the new
 * objects from the recorded paths and child places, since the old pointers are gone. Its result
 * tells whether everything was found, and failures also appear in world.complaints.
 */
#include "ui/binding/UIReference.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "engine/ui/UiWorld.h"

namespace Utility::UI {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// A panel with a title that two buttons refer to. It can be built anew.
struct Panel {
    // Both buttons get the same name on purpose, so their paths are equal and only their places
    // among the children tell them apart.
    explicit Panel(Engine::UiWorld& world)
        : root(Engine::SceneObject::Create("Panel", &world.canvas)),
          title(Engine::SceneObject::Create("Title", &root).Add<Engine::Text>()),
          first(Engine::SceneObject::Create("Button", &root).Add<Engine::Button>()),
          second(Engine::SceneObject::Create("Button", &root).Add<Engine::Button>()) {
        title.GetObject().Add<UITextHandler>();
        for (const Engine::Transform* child : root.GetTransform().Children())
            ReferenceHelper::AddTrackingSceneObject(child->GetObject());
    }

    // Members are initialized in the order of their declaration, so root has to stay first: the
    // others are created as its children.
    Engine::SceneObject& root;
    Engine::Text& title;
    Engine::Button &first, &second;
};

TEST(UIReference, FindsEverythingAgainWhenTheSceneWasBuiltAnew) {
    Engine::UiWorld world;
    auto old = std::make_unique<Panel>(world);
    UIReference reference(&old->title);
    for (Engine::Button* const button : {&old->first, &old->second})
        reference.references.Add().Get() = ReferenceLink(*button, "targetGraphic", "Text", false);
    EXPECT_EQ(UIReference::GetShortName(&*reference.objectInfo), "Canvas/Panel/Title");
    EXPECT_EQ(reference.references[0]->propertyType(), &Engine::ComponentClass::Of<Engine::Text>());

    old->root.DestroyNow();
    // Nothing stands at the recorded paths now, so reconnecting fails, but it must keep the
    // records for the next attempt.
    EXPECT_FALSE(reference.ReconnectSceneData());
    Panel panel(world);
    EXPECT_TRUE(reference.ReconnectSceneData());
    EXPECT_EQ(reference.graphic.Get(), &panel.title);
    EXPECT_TRUE(reference.isHandler);
    EXPECT_EQ(reference.references[0]->component.Get(), &panel.first);
    EXPECT_EQ(reference.references[1]->component.Get(), &panel.second) << "told apart by their places";
    EXPECT_THAT(world.complaints, IsEmpty());

    // One link that fails does not keep the others from being found.
    UIReference copy = reference;
    // The first link now names a component that the button lacks, and the second has lost its
    // pointer. The second must be found again although the first fails.
    copy.references[0]->componentType = "Slider";
    copy.references[1]->component = nullptr;
    EXPECT_FALSE(copy.ReconnectSceneData());
    EXPECT_EQ(copy.references[1]->component.Get(), &panel.second);
    EXPECT_THAT(world.complaints, ElementsAre("Component Slider is missing on SceneObject Canvas/Panel/Button"));
    EXPECT_EQ(reference.references[0]->component.Get(), &panel.first) << "a copy is on its own";
}

TEST(UIReference, TakesTheFirstObjectOfAPathWhenThePlacesDiffer) {
    Engine::UiWorld world;
    Panel panel(world);
    SceneObjectInfo info;
    EXPECT_FALSE(info.ReconnectSceneData());
    info.goPath = "Canvas/Panel/Button";
    // The first button is child 1, after the title, and no child 7 exists. The path alone then
    // decides, with a complaint that names both places.
    info.childIndex = 7;
    EXPECT_TRUE(info.ReconnectSceneData());
    EXPECT_EQ(info.sceneObject.Get(), &panel.first.GetObject());
    EXPECT_THAT(world.complaints, ElementsAre("Scene Object Path is null", HasSubstr("mismatched 1 != 7")));
}

}  // namespace
}  // namespace Utility::UI
