/*
 * Loads small prototype scenes or components, works them as a user or caller would and checks what
 * comes out: published properties, log lines, pooled objects and fields read from JSON. The
 * fixture adds a reader for properties looked up by name. Changes made through controls or
 * component methods are followed by steps of the world wherever the result arrives with a later
 * frame.
 */
#include "core/text/ORVUtility.h"
#include "engine/ObjectNamed.h"
#include "engine/template/AssetFields.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "events/bus/EventSystemEntry.h"
#include "events/properties/PropertyManager.h"
#include "tools/prototypes/PrototypeScene.h"
#include "tools/prototypes/navigation/PathEvents.h"
#include "tools/prototypes/records/ReferenceTracker.h"
#include "tools/prototypes/services/ObjectPoolTest.h"
#include "tools/prototypes/services/PropertyManagerTest.h"
#include "tools/prototypes/services/PropertyTest.h"
#include "tools/prototypes/services/WWWTest.h"

namespace {

using CommonUtility::EventSystem::PropertyManager;

class ServicesTest : public PrototypeScene {
protected:
    // A property that nobody has published reads as -1, which none of the expected numbers is, so
    // a missing one cannot pass for a 0.
    template <class T>
    T Published(const char* name) {
        const auto property = PropertyManager::Instance().GetProperty<T>(name);
        return property ? property->Value() : T(-1);
    }
};

TEST_F(ServicesTest, ControlsPublishTheirValues) {
    Load("PropertyManagerTest");
    auto& test = Find<PropertyManagerTest>();
    int changes = 0;
    const auto listener = PropertyManager::Instance().Subscribe<PropertyManagerTest::TestProperties>(
        "testPropertyList", [&changes] { ++changes; });
    // Both calls must be noticed, not just the first, although the property holds the same list
    // each time.
    test.OnCustomerPropertyChange();
    test.OnCustomerPropertyChange();
    world.Step();
    world.Step();
    EXPECT_EQ(changes, 2) << "the list stays the same object";
    Engine::ObjectNamed(test.GetObject(), "_toggle").Get<Engine::Toggle>()->Press();
    world.Step();
    world.Step();
    EXPECT_TRUE(test.BoolField().Value());
    EXPECT_EQ(Engine::ObjectNamed(test.GetObject(), "_toggleValueText").Get<Engine::Text>()->GetText(), "True");
}

TEST_F(ServicesTest, ATextThatIsNoWholeNumberCountsAsNothing) {
    Load("ServicesTest");
    auto& test = Find<PropertyTest>();
    // The first entry spells out the pair so that the type of the braced ones can be deduced. The
    // order matters too: "12a" comes after 12, so its 0 has to replace an earlier value, and
    // neither the old 12 nor the leading digits may remain.
    for (const auto& [text, number] : {std::pair("12", 12), {"12a", 0}, {"-3", -3}, {"", 0}}) {
        Engine::ObjectNamed(test.GetObject(), "_intSource").Get<Engine::InputField>()->SetText(text);
        test.OnTextChange();
        EXPECT_EQ(Published<int>("IntProperty"), number) << text;
    }
}

TEST_F(ServicesTest, WritesNumbersAsPlayersReadThem) {
    std::vector<std::string> lines;
    // Takes lines of every level, so any stray message would upset the count below.
    world.GetLog().AddListener([&](Engine::LogLevel, std::string_view text) { lines.emplace_back(text); });
    Engine::SceneObject::Create("Numbers").Add<WWWTest>();
    world.Step();
    world.Step();
    // Asserted, since the lines are then read by index.
    ASSERT_EQ(lines.size(), 13u);
    EXPECT_EQ(lines[1], "1.23K");
    EXPECT_EQ(lines.back(), "1,000,000,000");
}

TEST_F(ServicesTest, PooledObjectsComeBackEmpty) {
    const auto bytes = PathInitEvent::Allocate({1, 2, 3});
    EXPECT_EQ(bytes->_bytes, std::vector<std::uint8_t>({1, 2, 3}));
    // The handle is a temporary and is gone at the end of the statement, with one entry still in
    // the list. The next Allocate must not show that entry.
    PathFindResultEvent::Allocate()->_pathResult.emplace_back();
    EXPECT_TRUE(PathFindResultEvent::Allocate()->_pathResult.empty());
    // The pointer is kept only to compare addresses. Its handle has already ended, so the object
    // may be handed out again and must not be read through it.
    const TestClass1* const first = TestClass1::Allocate().Get();
    EXPECT_EQ(TestClass1::Allocate().Get(), first);
}

TEST_F(ServicesTest, AStoredCheckOfReferencesLoads) {
    ReferenceTracker tracker;
    // The JSON names only some of the fields. Of the type filter it gives just one entry, so the
    // checks of sceneFile and keepUnreferenceList show that fields left out keep their defaults.
    Engine::ReadFields(tracker, R"({
        "pathFilter": ["Assets"], "typeFilter": {"text": true},
        "sharedTrackerList": [{"AssetName": "Sea", "AssetRef": "Materials/Ship.mat", "ReferenceTracker": [
            {"assetName": "Port", "properties": [{"linkPathName": "Port/Pier", "propertyPath": "material"}]}]}],
        "templateTrackerGroup": [{"ClassName": "Dock", "Groups": [{"GroupName": "Docks"}]}],
        "unreferencedList": [{"GroupName": "Old", "Content": ["a", "b"]}]})");
    EXPECT_TRUE(tracker.typeFilter->text);
    EXPECT_TRUE(tracker.typeFilter->sceneFile);
    EXPECT_TRUE(tracker.keepUnreferenceList);
    EXPECT_EQ(tracker.sharedTrackerList[0]->ReferenceTracker[0]->properties[0]->propertyPath.Get(), "material");
}

}  // namespace
