/*
 * Sends events between components that only JSON scene data connects, and checks which operations
 * they reach. Sending puts an event in a queue, and a step of the world delivers it, so an
 * expectation placed before the step must find nothing. The receiver's operations write into one
 * static list, which the tests read and empty.
 */
#include "events/component/EditableEvent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Operations.h"
#include "engine/template/Template.h"
#include "events/bus/EventSystemEntry.h"
#include "events/component/EditableEventSender.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// What scene data wires to a receiver.
class Curtain : public Engine::Component {
public:
    // Static, so it outlives a test. The fixture's constructor empties it.
    static inline std::vector<std::string> heard;
    void Open(CommonUtility::EventSystem::Counted<EditableEvent> event) {
        const ParameterData* const speed = event->FindParameterByName("speed");
        // A missing parameter is written as 0, which tells the fourth entry of the scene data
        // ("open 0") from the first ("open 5").
        heard.push_back("open " + std::to_string(speed ? speed->IntValue.Get() : 0));
    }
    void Close() { heard.push_back("close"); }
};
ENGINE_COMPONENT(Curtain);
ENGINE_OPERATION(Curtain, Open);
ENGINE_OPERATION(Curtain, Close);

// Ids repeat on purpose: two entries are "start" and two are "end". Of the latter, the one with
// tag 3 has no receiver, and "logorun" differs from a known name by case alone.
constexpr const char* Stage = R"({"name": "Stage", "components": {
    "Curtain": {},
    "EditableEventReceiver": {"_list": [
        {"eventName": "LogoRun", "onRecvEventHandle": [{"target": "@:Curtain", "operation": "Open"}]},
        {"eventName": "LogoRunningDone", "tag": 2, "onRecvEventHandle": [{"target": "@:Curtain", "operation": "Close"}]},
        {"eventName": "Unknown", "onRecvEventHandle": [{"target": "@:Curtain", "operation": "Close"}]}]},
    "EditableEventSender": {"eventDatas": [
        {"_eventNameStr": "LogoRun", "_id": "start", "_parameters": [{"_name": "speed", "_intValue": 5}]},
        {"_eventNameStr": "LogoRunningDone", "_id": "end", "_tag": 2},
        {"_eventNameStr": "LogoRunningDone", "_id": "end", "_tag": 3},
        {"_eventNameStr": "LogoRun", "_id": "start"},
        {"_eventNameStr": "logorun", "_id": "wrong"}]}}})";

class EditableEventSenderTest : public testing::Test {
protected:
    EditableEventSenderTest() {
        Curtain::heard.clear();
        EventSystemEntry::Instance();
        sender = stage.Get<EditableEventSender>();
    }
    std::vector<std::string> Heard() {
        world.Step();
        // Takes the list and leaves it empty, so an expectation covers just what came since the
        // last one.
        return std::exchange(Curtain::heard, {});
    }

    Engine::TestWorld world;
    // Must stay below world, from which its initialiser reads the template.
    Engine::SceneObject& stage = world.Service<Engine::Templates>().Read(Stage, "the test")->Instantiate();
    EditableEventSender* sender;
};

TEST_F(EditableEventSenderTest, SceneDataSendsToSceneData) {
    sender->SendEventSingle();
    EXPECT_THAT(Curtain::heard, IsEmpty());
    EXPECT_THAT(Heard(), ElementsAre("open 5"));
    sender->SendEventById("start");
    sender->SendEventAllById("start");
    sender->SendEventAllById("end");
    // By id, the first match alone is sent. The All variant adds the entry without parameters, and
    // of the two "end" entries the receiver takes tag 2.
    EXPECT_THAT(Heard(), ElementsAre("open 5", "open 5", "open 0", "close"));
    // There are five entries, so 5 is the first index past the end.
    for (const int outside : {-1, 5}) sender->SendEventByIndex(outside);
    sender->SendEventById("none");
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_THAT(world.complaints, IsEmpty());
    sender->SendEventAll();
    EXPECT_THAT(Heard(), ElementsAre("open 5", "close", "open 0"));
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("eventName doesn't exist logorun")));
}

TEST_F(EditableEventSenderTest, ArgumentsOutliveTheirSender) {
    sender->SendEventSingle();
    // The event is still queued here, and its parameters came from the sender.
    sender->DestroyNow();
    world.Step();
    EXPECT_THAT(Curtain::heard, ElementsAre("open 5"));
}

TEST_F(EditableEventSenderTest, ParametersAreFoundByPlace) {
    const auto event = EditableEvent::Allocate(EditableEventName::LogoRun, sender->eventDatas[0]->Parameters);
    EXPECT_EQ(event->GetParameterAt(0)->Name.Get(), "speed");
    for (const int outside : {-1, 1}) EXPECT_FALSE(event->GetParameterAt(outside));
    // Names are compared with regard to case.
    EXPECT_FALSE(event->FindParameterByName("Speed"));
}

}  // namespace
