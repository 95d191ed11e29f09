/*
 * Tests calling component methods by name with arguments packed as Values, and the conversion of
 * C++ types to Values and back. Crane offers one method of each kind: virtual, with out arguments,
 * static, and a routine that goes on in the next frame. The calls go through a component, its
 * object or the class name. The routine tests need world.Step() to get past the first wait.
 */
#include "engine/template/Operations.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/loop/Routine.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

enum class Objection { None, QueueNotEmpty };

struct Crane : Component {
    virtual std::string Lift(int weight) { return "crane " + std::to_string(weight); }
    // The text is both read and written: "!" is appended to what the caller passed. The refusal is
    // overwritten in either case.
    bool CanLift(int weight, Objection& refusal, std::string& text) const {
        refusal = weight > 10 ? Objection::QueueNotEmpty : Objection::None;
        text += "!";
        return weight <= 10;
    }
    static int Limit(int factor) { return 10 * factor; }
    // Reads its reference parameter after a suspension, so whoever starts the routine must keep
    // the argument alive until then.
    Routine Swing(const std::string& text) {
        co_await NextFrame();
        swung = text;
    }
    std::string swung;
};
ENGINE_COMPONENT(Crane);
// Registers no operations of its own. Lift is registered for Crane and reaches this override by
// virtual dispatch.
struct FloatingCrane : Crane {
    std::string Lift(int weight) override { return "floating " + std::to_string(weight); }
};
ENGINE_COMPONENT(FloatingCrane);
ENGINE_OPERATION(Crane, Lift);
ENGINE_OPERATION(Crane, CanLift);
ENGINE_OPERATION(Crane, Limit);
ENGINE_OPERATION(Crane, Swing);

class OperationsTest : public testing::Test {
protected:
    TestWorld world;
    SceneObject& dock = SceneObject::Create("dock");
};

TEST_F(OperationsTest, GiveBackOutArgumentsWhichMayBeLeftOut) {
    const Value crane = ToValue(&dock.Add<Crane>());
    // The empty Value stands in for the refusal, which is only written. Results hold the return
    // value first, then the out arguments in order: 11 is over 10, so they are false,
    // QueueNotEmpty and "heavy!".
    const std::vector arguments{Value(11), Value(), Value("heavy")};
    const auto results = Operations::Call(crane, "CanLift", arguments);
    ASSERT_EQ(results.size(), 3u);
    EXPECT_FALSE(FromValue<bool>(results[0]));
    EXPECT_EQ(FromValue<Objection>(results[1]), Objection::QueueNotEmpty);
    EXPECT_EQ(FromValue<std::string>(results[2]), "heavy!");
    // With both out arguments left out, the text starts empty and comes back as "!".
    EXPECT_EQ(FromValue<std::string>(Operations::Call(crane, "CanLift", std::span(arguments).first(1)).at(2)), "!");
}

TEST_F(OperationsTest, ReachOverridesComponentsOfAnObjectAndStaticMethods) {
    dock.Add<FloatingCrane>();
    const Value weight(3);
    // Calling through the object gives the result itself, while CallStatic gives a list with the
    // return value at index 0.
    EXPECT_EQ(FromValue<std::string>(Operations::Call(dock, "Lift", std::span(&weight, 1))), "floating 3");
    EXPECT_EQ(FromValue<int>(Operations::CallStatic("Crane", "Limit", std::span(&weight, 1)).at(0)), 30);
}

TEST_F(OperationsTest, StartRoutinesAndKeepTheirArguments) {
    Crane& crane = dock.Add<Crane>();
    {
        // This Value is gone before the step that resumes Swing, so the call must have kept its
        // own copy of the text.
        const Value text("far out over the water");
        Operations::Call(crane, "Swing", std::span(&text, 1));
    }
    world.Step();
    EXPECT_EQ(crane.swung, "far out over the water");
}

TEST_F(OperationsTest, ARoutineCalledOnAnObjectEndsWithItsComponent) {
    Crane& crane = dock.Add<Crane>();
    const Value text("too late");
    Operations::Call(dock, "Swing", std::span(&text, 1));
    // The routine was started through the object but belongs to the crane. Disabling the crane
    // before the step ends it, so swung is never assigned.
    crane.SetEnabled(false);
    world.Step();
    EXPECT_EQ(crane.swung, "");
}

TEST_F(OperationsTest, FaultsSayWhatWasWrong) {
    Crane& crane = dock.Add<Crane>();
    // Gives the message of the fault, or "none" if the call went through, so a missing fault shows
    // up as a failed match.
    const auto complaint = [&](std::string_view name, std::vector<Value> arguments) -> std::string {
        try {
            Operations::Call(crane, name, arguments);
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return "none";
    };
    EXPECT_THAT(complaint("Lower", {}), HasSubstr("Crane has no operation \"Lower\""));
    EXPECT_THAT(complaint("Lift", {}), HasSubstr("Lift(int) got 0 arguments"));
    EXPECT_THAT(complaint("Lift", {Value("much")}), HasSubstr("argument 1 of Lift(int): expected a whole number"));
}

TEST(ValueTest, ContainersTravelBothWays) {
    // The second berth is empty, so an empty list must survive the trip as well.
    const std::map<int, std::vector<std::string>> berths{{7, {"a", "b"}}, {9, {}}};
    EXPECT_EQ((FromValue<std::map<int, std::vector<std::string>>>(ToValue(berths))), berths);
    const std::map<std::string, std::pair<bool, float>> named{{"x", {true, 0.5f}}};
    EXPECT_EQ((FromValue<std::map<std::string, std::pair<bool, float>>>(ToValue(named))), named);
    const std::set<Objection> refusals{Objection::QueueNotEmpty};
    EXPECT_EQ(FromValue<std::set<Objection>>(ToValue(refusals)), refusals);
    EXPECT_EQ(FromValue<std::optional<int>>(Value()), std::nullopt);
}

TEST(ValueTest, RecordsKeepTheirIdentityAndPlainReferencesEndWithTheirBorrowing) {
    // Has no comparison operator, and none is needed: the checks compare addresses, so a copy with
    // the same depth would fail.
    struct Berth {
        int depth;
    };
    const auto shared = std::make_shared<Berth>(Berth{4});
    EXPECT_EQ(FromValue<std::shared_ptr<Berth>>(ToValue(shared)), shared);

    Value value;
    {
        Borrowing borrowing;
        // A Value made from a plain pointer can be read only while this use lasts. After the block
        // it throws, even though shared still keeps the Berth alive.
        const Borrowing::Use use(borrowing);
        value = ToValue(shared.get());
        EXPECT_EQ(FromValue<const Berth*>(value), shared.get());
    }
    EXPECT_THROW(FromValue<Berth*>(value), WrongValue);
}

}  // namespace
}  // namespace Engine
