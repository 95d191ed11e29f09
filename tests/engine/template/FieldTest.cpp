/*
 * Tests how members declared with a name are written, read, supplied and cloned through that name,
 * and how events reach receivers set up in code or in data. The fixture puts a Panel on an object
 * in a fresh world. Most tests then change it through WriteRecord, SetField or SupplyRecord and
 * check the typed members. Tests that use the panel's lever or slots call SupplyRecord first,
 * because that call makes the components and binds OnLever to the lever's event.
 */
#include "engine/template/Field.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Event.h"

namespace Engine {

// Field<TrailRenderer> is declared below with no more than this line to go on. The test that uses
// it reaches the component only through Ref<Component>, so it needs no definition.
class TrailRenderer;

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct Lever : Component {
    Event<int> onPulled{this, "onPulled"};
    Event<int>& MainEvent() { return onPulled; }
};
ENGINE_COMPONENT(Lever);

struct Slot : Record {
    Field<int> count{this, "count", 1};
    Field<Lever> lever{this, "lever"};
};

struct Panel : Component {
    Field<std::string> title{this, "title", "Port"};
    Field<Color> color{this, "color"};
    Field<Lever> lever{this, "lever", &Panel::OnLever};
    // The 2 is a lower bound. SupplyRecord makes two slots, and writing a shorter list is refused
    // with "at least 2".
    FieldList<Slot> slots{this, "slots", 2};

    // Adds instead of assigning, so a handler bound twice shows: Raise(3) would leave 6 instead of
    // 3.
    void OnLever(int strength) { pulled += strength; }
    void Rename(const std::string& name) { title = name; }
    // Names are joined without a separator, so a heard of exactly "title" means one notification
    // and no more.
    void OnFieldSet(std::string_view name) override { heard += name; }
    int pulled = 0;
    std::string heard;
};
ENGINE_COMPONENT(Panel);
ENGINE_OPERATION(Panel, Rename);
ENGINE_OPERATION(Panel, OnLever);

class FieldTest : public testing::Test {
protected:
    // Members are initialised in this order, so the world exists before the object is created and
    // the panel is added to it.
    TestWorld world;
    SceneObject& root = SceneObject::Create("panel");
    Panel& panel = root.Add<Panel>();
};

TEST_F(FieldTest, FieldsAreSetAndReadByName) {
    WriteRecord(panel,
                Value(Value::Map{{"title", Value(std::string("Dock"))}, {"color", Value(std::string("#FF0000"))}}));
    EXPECT_EQ(panel.title.Get(), "Dock");
    // The text gives no alpha, and the colour comes out opaque.
    EXPECT_EQ(panel.color.Get(), (Color{1, 0, 0, 1}));
    EXPECT_EQ(FromValue<std::string>(panel.FindField("title")->Read()), "Dock");

    // Each row holds a field name, a value and a piece of the expected message: an unknown name, a
    // number for a text, a text that is no colour, and a list that is too short. Only the first
    // row spells out the tuple, and the other braces convert to its type.
    for (const auto& [name, value, complaint] : {std::tuple{"titel", Value(std::string("x")), "titel"},
                                                 {"title", Value(3.5), "a text"},
                                                 {"color", Value(std::string("red")), "a colour"},
                                                 {"slots", Value(Value::List{}), "at least 2"}}) {
        try {
            WriteRecord(panel, Value(Value::Map{{name, value}}));
            ADD_FAILURE() << name;
        } catch (const WrongValue& error) {
            EXPECT_THAT(error.what(), HasSubstr(complaint));
        }
    }
}

TEST_F(FieldTest, AReferenceWorksWhereItsClassIsOnlyDeclared) {
    struct Wake : Component {
        Field<TrailRenderer> trail{this, "trail"};
    };
    ENGINE_COMPONENT(Wake);
    Wake& wake = root.Add<Wake>();
    SupplyRecord(wake, root);
    ASSERT_TRUE(wake.trail);
    const Value trail = wake.trail.Read();
    EXPECT_EQ(FromValue<Ref<Component>>(trail)->GetClass().Name(), "Engine::TrailRenderer");

    // The clone's reference must point to the clone's own component, not back to the one it was
    // copied from.
    const Wake& copy = *root.Clone().Get<Wake>();
    EXPECT_TRUE(copy.trail);
    EXPECT_NE(copy.trail.Get(), wake.trail.Get());
    EXPECT_THROW(wake.trail.Write(Refer(panel)), WrongValue);
    // An empty Value clears the reference. The Value read earlier still refers to the component
    // and can put it back.
    wake.trail.Write(Value());
    EXPECT_FALSE(wake.trail);
    wake.trail.Write(trail);
    EXPECT_TRUE(wake.trail);
}

TEST_F(FieldTest, AReferenceToAComponentThatIsNotRegisteredIsNotSuppliedInSilence) {
    // There is no ENGINE_COMPONENT for this class, so supplying a field of it must throw instead
    // of leaving the field empty.
    struct Forgotten : Component {};
    struct Holder : Record {
        Field<Forgotten> part{this, "part"};
    } holder;
    EXPECT_THROW(SupplyRecord(holder, root), std::logic_error);
}

TEST_F(FieldTest, AComponentHearsThatAFieldWasSetWhileItLives) {
    SetField(panel, "title", Value("Yard"));
    // A refused name must leave no trace: the title stays "Yard", and heard does not become
    // "titletitel".
    EXPECT_THROW(SetField(panel, "titel", Value("Yard")), WrongValue);
    EXPECT_EQ(panel.title.Get(), "Yard");
    EXPECT_EQ(panel.heard, "title");
}

TEST_F(FieldTest, DeclarationsMakeWhatIsMissingAndBindItsHandler) {
    SupplyRecord(panel, root);
    ASSERT_TRUE(panel.lever);
    ASSERT_EQ(panel.slots.Size(), 2u);
    // Supplying goes down into the records of a list, so each slot has a lever of its own.
    EXPECT_TRUE(panel.slots[1]->lever);
    panel.lever->onPulled.Raise(3);
    EXPECT_EQ(panel.pulled, 3);
}

TEST_F(FieldTest, ACloneAnswersOnItsOwn) {
    SupplyRecord(panel, root);
    panel.title = "Shipyard";
    // This is the form that receivers take in data. Rename gets the fixed argument "pulled", not
    // the number that is raised.
    panel.lever->onPulled.Write(Value(Value::List{Value(Value::Map{{"target", Value(Ref<Object>(panel))},
                                                                   {"operation", Value(std::string("Rename"))},
                                                                   {"argument", Value(std::string("pulled"))}})}));
    Panel& copy = *root.Clone().Get<Panel>();
    EXPECT_EQ(copy.title.Get(), "Shipyard");
    ASSERT_TRUE(copy.lever);
    EXPECT_NE(copy.lever.Get(), panel.lever.Get());
    EXPECT_NE(copy.slots[0]->lever.Get(), panel.slots[0]->lever.Get());

    // In the copy both receivers run: OnLever adds 2, and Rename sets the title. The target
    // written as the original panel has become the copy, so the original keeps its title and its
    // count.
    copy.lever->onPulled.Raise(2);
    EXPECT_EQ(copy.pulled, 2);
    EXPECT_EQ(panel.pulled, 0);
    EXPECT_EQ(copy.title.Get(), "pulled");
    EXPECT_EQ(panel.title.Get(), "Shipyard");
}

// Three receivers are tried in one raise: one whose owner is destroyed, one naming an operation
// that Panel lacks, and a working one. Only the last may add to heard, and only the missing
// operation is complained about.
TEST_F(FieldTest, AReceiverThatIsGoneOrBrokenKeepsNobodyFromHearing) {
    Event<int>& event = root.Add<Lever>().onPulled;
    SceneObject& other = SceneObject::Create("other");
    std::vector<int> heard;
    event.Add(&other, [&](int) { heard.push_back(1); });
    event.Write(Value(Value::List{
        Value(Value::Map{{"target", Value(Ref<Object>(panel))}, {"operation", Value(std::string("Sink"))}})}));
    event.Add(&panel, [&](int n) { heard.push_back(n); });
    other.DestroyNow();
    event.Raise(7);
    EXPECT_THAT(heard, ElementsAre(7));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("no operation \"Sink\"")));
}

// Raise(1) logs "first 1", takes out the second callback, adds a new one and raises 0. That inner
// raise logs "first 0" and "new 0". Back in the outer raise, the removed callback stays silent,
// and the new one is not called with 1 because it was added after that raise began.
TEST_F(FieldTest, EventsMayBeRaisedAndChangedWhileTheyAreRaised) {
    Event<int>& event = root.Add<Lever>().onPulled;
    std::vector<std::string> heard;
    // The first callback captures this by reference and reads it when raised, by which time the
    // real id has been stored.
    Event<int>::Id second = 0;
    event.Add(&panel, [&](int n) {
        heard.push_back("first " + std::to_string(n));
        if (n == 0) return;
        event.Remove(second);
        event.Add(&panel, [&](int m) { heard.push_back("new " + std::to_string(m)); });
        event.Raise(n - 1);
    });
    second = event.Add(&panel, [&](int) { heard.push_back("second"); });
    event.Raise(1);
    EXPECT_THAT(heard, ElementsAre("first 1", "first 0", "new 0"));
}

TEST_F(FieldTest, ACallbackMayHoldWhatTakesAnotherOneOut) {
    // Takes another callback out when it is destroyed. Removing the first callback frees its
    // captured Subscription, so a second Remove can run on the event while the first one is at
    // work. The shared pointer lets copies of the callback hold one Subscription between them.
    // Only the third callback is left to count.
    struct Subscription {
        Event<int>& event;
        Event<int>::Id id;
        ~Subscription() { event.Remove(id); }
    };
    Event<int>& event = root.Add<Lever>().onPulled;
    int heard = 0;
    const auto second = event.Add(&panel, [&](int) { ++heard; });
    const auto first =
        event.Add(&panel, [&, held = std::shared_ptr<Subscription>(new Subscription{event, second})](int) { ++heard; });
    event.Add(&panel, [&](int) { ++heard; });
    event.Remove(first);
    event.Raise(0);
    EXPECT_EQ(heard, 1);
}

// DataAs answers a wrong type with null, while TakeData throws an error that names both the held
// and the wanted type.
TEST(DataTest, TestsTheClassWithoutAnErrorAndTakesItWithOne) {
    const DataPtr number = MakeData(5);
    EXPECT_EQ(DataAs<std::string>(number), nullptr);
    EXPECT_EQ(TakeData<int>(number), 5);
    try {
        TakeData<std::string>(number);
        ADD_FAILURE();
    } catch (const WrongDataType& error) {
        EXPECT_THAT(error.what(), testing::AllOf(HasSubstr("int"), HasSubstr("string")));
    }
}

}  // namespace
}  // namespace Engine
