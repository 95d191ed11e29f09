/*
 * Tests building objects from JSON templates, from declared fields alone, and from a mixture of
 * both. Templates::Read or Declare gives a template whose prototype is not part of the running
 * scenes, and Instantiate makes a living copy. The components below have fields, events and hooks
 * that show when each step happens: fields are bound first, and only then does OnCreated run. The
 * last tests cover assets, templates that begin as copies of others, and the messages for faulty
 * files.
 */
#include "engine/template/Template.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/template/Event.h"

namespace Engine {
namespace {

using testing::AllOf;
using testing::HasSubstr;

struct Knob : Component {
    Field<int> size{this, "size", 10};
    Event<> onPressed{this, "onPressed"};
    Event<>& MainEvent() { return onPressed; }
};
ENGINE_COMPONENT(Knob);

struct Door : Component {
    Field<Knob> knob{this, "knob", &Door::Open};
    Field<SceneObject> frame{this, "frame"};
    // Tests that read a door from a file set this to null there, and the null keeps it empty where
    // a declared reference would otherwise be filled.
    Field<Door> behind{this, "behind"};
    FieldList<Knob> spares{this, "spares", 2};

    void Open() { ++opened; }
    // Notes whether the knob was bound at this very moment. A check after Instantiate could not
    // tell that from a later binding.
    void OnCreated() override { sawKnob = knob; }
    int opened = 0;
    bool sawKnob = false;
};
ENGINE_COMPONENT(Door);
ENGINE_OPERATION(Door, Open);

class TemplateTest : public testing::Test {
protected:
    TestWorld world;
    Templates& templates = world.Service<Templates>();
};

TEST_F(TemplateTest, AFileArrangesAndDeclarationsFillIn) {
    // The file never mentions the knob field, yet its size is 25 and not the default 10, so the
    // field has found the child named knob under Panel. The list of spares names that knob twice
    // and goes beyond the two that are declared.
    const auto door = templates.Read(R"({
        "name": "Door",
        "components": {"Door": {"behind": null, "spares": ["@Panel/knob", "@Panel/knob", "@Bell"]}},
        "children": [
            {"name": "Panel", "layer": 3, "children": [{"name": "knob", "components": {"Knob": {"size": 25}}}]},
            {"name": "Bell", "components": {"Knob": {"onPressed": [{"target": "@:Door", "operation": "Open"}]}}}
        ]})",
                                     "door.template");
    EXPECT_EQ(world.GetScenes().FindFirst<Door>(), nullptr) << "a template does not live";

    Door& made = *door->Instantiate().Get<Door>();
    EXPECT_TRUE(made.sawKnob) << "fields are bound before the created hook";
    EXPECT_EQ(made.knob->size, 25);
    EXPECT_TRUE(made.frame) << "declared, not in the file";
    EXPECT_FALSE(made.behind) << "null in the file";
    // The third spare is the knob on Bell, which calls Open because the file says so. The door's
    // own knob calls it through the declared handler. Each press counts once, which makes 2.
    made.spares[2]->onPressed.Raise();
    made.knob->onPressed.Raise();
    EXPECT_EQ(made.opened, 2);
}

TEST_F(TemplateTest, DeclarationsAloneMakeAWorkingObject) {
    const std::array classes{&ComponentClass::Of<Door>()};
    Door& made = *templates.Declare("Door", classes)->Instantiate().Get<Door>();
    ASSERT_TRUE(made.knob);
    made.knob->onPressed.Raise();
    EXPECT_EQ(made.opened, 1);
    EXPECT_EQ(made.spares.Size(), 2u);
    EXPECT_TRUE(made.spares[1]);
    // Spares made from the declaration are separate knobs, unlike those a file may repeat.
    EXPECT_NE(made.spares[0].Get(), made.spares[1].Get());
}

struct Lamp : Component {
    Field<int> strength{this, "strength"};
    // Opts out of being filled, so the lamp is made without a knob.
    Field<Knob> dimmer{this, "dimmer", Unset::StaysEmpty};
    int brightness = 0;

    // Derives a plain member from a field: a strength of 7 gives 70. The value is there on the
    // prototype too, and on an inactive object.
    void OnFieldsLoaded() override { brightness = strength * 10; }
};
ENGINE_COMPONENT(Lamp);

TEST_F(TemplateTest, WhatFollowsFromFieldsIsThereBeforeAnythingActs) {
    const auto lamp = templates.Read(R"({"active": false, "components": {"Lamp": {"strength": 7}}})", "lamp.template");
    EXPECT_EQ(lamp->Prototype().Get<Lamp>()->brightness, 70);
    const Lamp& made = *lamp->Instantiate().Get<Lamp>();
    EXPECT_EQ(made.brightness, 70);
    EXPECT_FALSE(made.dimmer) << "not everything that is declared is needed";
}

struct BrassKnob : Knob {};
ENGINE_COMPONENT(BrassKnob);

// Wants a Knob on the same object. A BrassKnob meets that, so no second, plain Knob is added, and
// the count of knobs stays 1.
struct Hinge : Component {
    using Requires = Companions<Knob>;
};
ENGINE_COMPONENT(Hinge);

TEST_F(TemplateTest, ADerivedComponentServesWhereItsBaseIsWanted) {
    const auto door = templates.Read(R"({
        "components": {"Door": {"behind": null}},
        "children": [{"name": "knob", "components": {"BrassKnob": {}, "Hinge": {}}}]})",
                                     "door.template");
    const Door& made = *door->Instantiate().Get<Door>();
    EXPECT_TRUE(dynamic_cast<BrassKnob*>(made.knob.Get()));
    EXPECT_EQ(made.knob->GetObject().GetAll<Knob>().size(), 1u);
}

struct Sign : Component {
    Field<std::shared_ptr<TextAsset>> text{this, "text"};
};
ENGINE_COMPONENT(Sign);

TEST_F(TemplateTest, AssetsAreNamedByTheirPaths) {
    // The folder must be set before Read, which already looks up the asset and throws if it is
    // missing.
    world.Service<Folders>().content = world.folder.path;
    world.folder.Write("Signs/Harbour.txt", "No swimming");
    const auto sign = templates.Read(R"({"components": {"Sign": {"text": "Signs/Harbour"}}})", "sign.template");
    // The arrow on the field reaches the shared pointer, and get() then reaches the asset.
    EXPECT_EQ(sign->Instantiate().Get<Sign>()->text->get()->bytes, "No swimming");
}

TEST_F(TemplateTest, AnObjectMayBeginAsACopyOfAnotherTemplate) {
    world.Service<Folders>().content = world.folder.path;
    // Names itself as its origin. Loading it must end with a complaint and no template, not go
    // round forever.
    world.folder.Write("Doors/Mirror.template", R"({"from": "Doors/Mirror"})");
    world.folder.Write("Doors/Plain.template", R"({
        "name": "Plain",
        "components": {"Door": {"knob": "@Panel/knob", "behind": null}},
        "children": [{"name": "Panel", "children": [{"name": "knob", "components": {"Knob": {"size": 25}}}]}]})");
    // The first door takes over the knob from Doors/Plain and adds its own name and spares.
    // "@Panel/knob" is found inside the copied door, while "@Bell" is found in the hall, although
    // Bell is listed after the door that names it. The second door changes nothing and still gets
    // a knob of its own.
    const auto hall = templates.Read(R"({
        "children": [{"from": "Doors/Plain", "name": "Front", "components": {"Door": {"spares": ["@Bell", "@Bell"]}}},
                     {"from": "Doors/Plain"},
                     {"name": "Bell", "components": {"Knob": {}}}]})",
                                     "hall.template");
    const auto doors = hall->Instantiate().GetAllInChildren<Door>();
    ASSERT_EQ(doors.size(), 2u);
    EXPECT_EQ(doors[0]->GetObject().Name(), "Front");
    EXPECT_EQ(doors[0]->knob->size, 25);
    EXPECT_NE(doors[0]->knob.Get(), doors[1]->knob.Get());
    EXPECT_EQ(doors[0]->spares[0]->GetObject().Name(), "Bell");

    EXPECT_FALSE(world.Service<Assets>().LoadNow<Template>("Doors/Mirror"));
    EXPECT_THAT(world.complaints, testing::Contains(HasSubstr("refers to itself")));
}

TEST_F(TemplateTest, FaultsNameTheFileAndThePlace) {
    struct Case {
        const char* json;
        // A path into the JSON. It is empty for the text that cannot be parsed, and an empty text
        // matches anything, so that row checks only the file name and the message.
        const char* place;
        const char* text;
    };
    for (const Case& fault : {Case{"{", "", "parse error"},
                              {R"({"components": {"Gate": {}}})", "/components/Gate", "no component class \"Gate\""},
                              {R"({"components": {"Door": {"knop": null}}})", "/components/Door", "\"knop\" is not"},
                              {R"({"components": {"Door": {"knob": "@Hall"}}})", "/components/Door/knob", "\"Hall\""},
                              {R"({"components": {"Door": {"knob": 5}}})", "/components/Door", "\"knob\": expected"},
                              {R"({"components": {"Sign": {"text": "Lost"}}})", "/components/Sign", "\"Lost\""},
                              {R"({"children": [{"from": "Lost"}]})", "/children/0/from", "\"Lost\""},
                              {R"({"children": [{"size": 3}]})", "/children/0", "\"size\""},
                              {R"({"children": {"name": "Panel"}})", "/children", "a list"}}) {
        try {
            templates.Read(fault.json, "door.template");
            // Reached only when a faulty template was accepted.
            ADD_FAILURE() << fault.json;
        } catch (const TemplateError& error) {
            EXPECT_THAT(error.what(), AllOf(HasSubstr("door.template"), HasSubstr(fault.place), HasSubstr(fault.text)));
        }
    }
}

}  // namespace
}  // namespace Engine
