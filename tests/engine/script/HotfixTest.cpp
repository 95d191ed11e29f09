/*
 * Checks that scripts can replace C++ methods while the program runs. A replaceable method hands
 * its name and arguments to a HOTFIX macro before its own body. A test runs a Lua text that calls
 * Replace, then calls the method from C++ and looks at results, logs and complaints. The script
 * function gets the original, the object unless the method is static, and the arguments; it
 * returns the result, followed by values for reference parameters such as numbers and texts. If it
 * fails before the original ran, a complaint is made and the C++ body runs instead.
 */
#include "engine/script/Hotfix.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/script/ScriptEngine.h"
#include "engine/template/Field.h"

namespace Engine {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Scripts see the numbers: 0 is Success and 1 is QueueNotEmpty.
enum class Refusal { Success, QueueNotEmpty, GoldNotEnough };

// A plain record, not tracked by the engine. Scripts can call its methods all the same, and
// changes reach the caller's object.
struct Cost {
    int gold = 0;
    int Gold() const {
        // Stands before the body, so that a replacement can answer without the body running at
        // all.
        HOTFIX(Gold);
        return gold;
    }
    void SetGold(int amount) {
        HOTFIX(SetGold, amount);
        gold = amount;
    }
};

/// A subsystem: tracked, but no object of a scene.
class Yard : public Tracked {
public:
    // The second parameter is an output; a script returns it as a second value after the bool. The
    // list of spaces records how often the body ran, and with what.
    bool SendUpgrade(int space, Refusal& result) {
        HOTFIX(SendUpgrade, space, result);
        sent.push_back(space);
        result = Refusal::Success;
        return true;
    }
    virtual std::string Name() const {
        HOTFIX(Name);
        return "yard";
    }
    // Returns a reference, so a text made by a script has to stay alive after the call.
    const std::string& Motto() const {
        HOTFIX(Motto);
        return _motto;
    }
    void Charge(Cost& cost, std::string& text) {
        HOTFIX(Charge, cost, text);
        cost.gold += 10;
        text += " charged";
    }
    float Attribute(int id) {
        HOTFIX(Attribute, id);
        return float(id);
    }
    // Shares its name with the method above, so a script must write the whole signature,
    // "Attribute(int, long&)", to choose it.
    bool Attribute(int id, long& value) {
        HOTFIX(Attribute, id, value);
        value = id;
        return true;
    }
    std::map<int, std::vector<std::string>> Berths(const std::vector<int>& depths, std::shared_ptr<Cost> cost) {
        HOTFIX(Berths, depths, cost);
        return {{int(depths.size()), {std::to_string(cost->gold)}}};
    }
    void Load(const std::function<void(const std::string&)>& onResult) {
        HOTFIX(Load, onResult);
        onResult("loaded");
    }
    // A way for the tests to reach the private method, which is replaceable too.
    int Secret(int target) { return Hidden(target); }
    static int Price(int hours) {
        // There is no object to take the type from, so the class is named.
        HOTFIX_STATIC(Yard, Price, hours);
        return 100 * hours;
    }
    int Broken() {
        HOTFIX(Broken);
        // Counted before the throw, so a test can tell whether the body was run twice.
        ++brokenRuns;
        throw std::out_of_range("the original is broken");
    }

    std::vector<int> sent;
    int brokenRuns = 0;

private:
    int Hidden(int target) {
        HOTFIX(Hidden, target);
        return target;
    }
    std::string _motto = "ship shape";
};
struct NavalYard : Yard {
    std::string Name() const override {
        HOTFIX(Name);
        // Calls the base body directly, so a replacement of Yard's method shows up inside the text
        // of the derived class.
        return "naval " + Yard::Name();
    }
};

struct Ferry : Component {
    Field<int> seats{this, "seats", 3};

    // Takes its text by value: a coroutine keeps its own copy across the wait, even if the
    // caller's text is gone by then.
    Routine Cross(std::string cargo) {
        HOTFIX_ROUTINE(Cross, cargo);
        log.push_back("load " + cargo);
        co_await NextFrame();
        log.push_back("land " + cargo);
        if (cargo == "rocks") throw std::runtime_error("sunk");
    }
    void Note(const std::string& text) {
        HOTFIX(Note, text);
        log.push_back(text);
    }
    std::vector<std::string> log;
};
ENGINE_COMPONENT(Ferry);

class HotfixTest : public testing::Test {
protected:
    void Run(const std::string& text) { scripts.Run(text, "test"); }
    // Gives the message of a script error, or "none" if the script ran through. Other exceptions
    // pass on and fail the test.
    std::string ErrorOf(const std::string& text) {
        try {
            Run(text);
        } catch (const ScriptError& error) {
            return error.what();
        }
        return "none";
    }

    TestWorld world;
    ScriptEngine& scripts = world.Service<ScriptEngine>();
    Yard yard;
    // Starts with a value that neither the C++ body nor a script here yields, so a result left
    // untouched is noticed.
    Refusal result = Refusal::GoldNotEnough;
};

TEST_F(HotfixTest, AScriptReplacesCallsTheOriginalFailsAndIsTakenOut) {
    // Space 13 is answered by the script alone, with false and 1 for QueueNotEmpty. Space 1 goes
    // on to the original as 101, whose two results are passed back unchanged.
    Run(R"(Replace("Yard", "SendUpgrade", function(original, self, space, result)
        if space == 13 then return false, 1 end
        return original(self, space + 100, result)
    end))");
    EXPECT_FALSE(yard.SendUpgrade(13, result));
    EXPECT_EQ(result, Refusal::QueueNotEmpty);
    EXPECT_TRUE(yard.SendUpgrade(1, result));
    EXPECT_EQ(result, Refusal::Success);
    EXPECT_THAT(yard.sent, ElementsAre(101));

    // Takes the place of the former replacement and is not stacked on it: the body gets 2, not
    // 102. The complaint names the method and the line in the script "test".
    Run(R"(Replace("Yard", "SendUpgrade", function() error("on purpose") end))");
    EXPECT_TRUE(yard.SendUpgrade(2, result));
    EXPECT_THAT(yard.sent, ElementsAre(101, 2));
    EXPECT_THAT(world.complaints, ElementsAre(AllOf(HasSubstr("Yard::SendUpgrade"), HasSubstr("test:1: on purpose"))));

    scripts.Restore("Yard", "SendUpgrade");
    yard.SendUpgrade(3, result);
    EXPECT_THAT(yard.sent, ElementsAre(101, 2, 3));
    // Still the one complaint from before, so the restored method ran without the failing script.
    EXPECT_EQ(world.complaints.size(), 1u);
}

TEST_F(HotfixTest, AFailureAfterTheOriginalRanDoesNotRunItAgain) {
    // The original has already noted space 4 when the error comes. Its results are kept, as a
    // second run would note the space twice.
    Run(R"(Replace("Yard", "SendUpgrade", function(original, self, space, result)
        original(self, space, result)
        error("too late")
    end))");
    EXPECT_TRUE(yard.SendUpgrade(4, result));
    EXPECT_EQ(result, Refusal::Success);
    EXPECT_THAT(yard.sent, ElementsAre(4));

    Run(R"(Replace("Yard", "Broken", function(original, self) return original(self) end))");
    // The exception crosses the script and arrives with its own type. It counts as the original's
    // outcome, not as a failure of the script, so the body runs once.
    EXPECT_THROW(yard.Broken(), std::out_of_range);
    EXPECT_EQ(yard.brokenRuns, 1);
}

TEST_F(HotfixTest, WrongResultsCountAsFailures) {
    // In turn: a text for the bool, a text for the enum, no result at all, and a number too large
    // for the enum's 32 bits.
    for (const char* body : {"return 'text'", "return true, 'text'", "return", "return true, 99999999999"}) {
        // Emptied in each round, so that exactly one complaint per body can be expected.
        world.complaints.clear();
        result = Refusal::GoldNotEnough;
        Run("Replace('Yard', 'SendUpgrade', function() " + std::string(body) + " end)");
        const std::size_t before = yard.sent.size();
        EXPECT_TRUE(yard.SendUpgrade(1, result)) << body;
        EXPECT_EQ(yard.sent.size(), before + 1) << body;
        EXPECT_EQ(world.complaints.size(), 1u) << body;
    }
}

TEST_F(HotfixTest, ServesStaticConstOverloadedPrivateAndOverriddenMethods) {
    NavalYard naval;
    // The delimiter is needed: the signature "Attribute(int, long&)" ends in a bracket and a
    // quote, which would close a plain raw string.
    Run(R"lua(
        Replace("Yard", "Price", function(original, hours) return original(hours) + 1 end)
        Replace("Yard", "Name", function(original, self) return "old " .. original(self) end)
        Replace("Yard", "Motto", function(original, self) return original(self) .. "!" end)
        Replace("Yard", "Hidden", function(original, self, target) return original(self, target) * 2 end)
        Replace("Yard", "Attribute(int, long&)", function(original, self, id) return false, 7 end)
    )lua");
    // The original gives 100 * 2 and the script adds 1.
    EXPECT_EQ(Yard::Price(2), 201);
    EXPECT_EQ(naval.Name(), "naval old yard");
    EXPECT_EQ(yard.Motto(), "ship shape!");
    EXPECT_EQ(yard.Secret(4), 8);
    long value = 0;
    // The script leaves out the last parameter, yet its second result, 7, still goes into the
    // value.
    EXPECT_FALSE(yard.Attribute(3, value));
    EXPECT_EQ(value, 7);
    // The other overload is untouched and returns its own argument.
    EXPECT_EQ(yard.Attribute(3), 3.0f);
    // The bare name fits two methods. The error lists both signatures, so the writer of a script
    // can pick one.
    EXPECT_THAT(ErrorOf("Replace('Yard', 'Attribute', print)"),
                AllOf(HasSubstr("Attribute(int)"), HasSubstr("Attribute(int, long")));
    EXPECT_THAT(ErrorOf("Replace('Yard', 'Sink', print)"), HasSubstr("no replaceable method Yard Sink"));
}

TEST_F(HotfixTest, ScriptsCallOperationsAndPassRecordsListsMapsAndFunctions) {
    Cost cost;
    // Charge returns nothing, so its script returns nil first and the changed text second. The
    // record needs no place among the results, because it is changed directly.
    Run(R"(
        Replace("Yard", "Charge", function(original, self, cost, text)
            cost:SetGold(cost:Gold() + 5)
            local _, longer = original(self, cost, text)
            return nil, longer .. " twice"
        end)
        Replace("Yard", "Berths", function(original, self, depths, cost)
            local berths = original(self, {depths[1], 2, 3}, cost)
            berths[7] = {"new", self:Name()}
            return berths
        end)
        Replace("Yard", "Load", function(original, self, onResult)
            original(self, function(text) onResult(text .. " by script") end)
        end)
    )");
    std::string text = "was";
    yard.Charge(cost, text);
    // The script adds 5 to 0 and the original 10 more, on the same object.
    EXPECT_EQ(cost.gold, 15);
    EXPECT_EQ(text, "was charged twice");
    // The script passes on three depths instead of one, so the original uses the key 3. The entry
    // 7 is added to the map it returned.
    EXPECT_EQ(yard.Berths({1}, std::make_shared<Cost>(cost)),
              (std::map<int, std::vector<std::string>>{{3, {"15"}}, {7, {"new", "yard"}}}));
    std::string heard;
    // The original receives a script function as its callback, and that in turn calls this lambda.
    yard.Load([&](const std::string& loaded) { heard = loaded; });
    EXPECT_EQ(heard, "loaded by script");
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(HotfixTest, ScriptsUseObjectsUntilTheyAreGone) {
    Ferry& ferry = SceneObject::Create("ferry").Add<Ferry>();
    // Keeps the object in a global and also uses it as a key. The same ferry must give the same
    // key on every call, or the count would not grow.
    Run(R"(
        Replace("Ferry", "Note", function(original, self, text)
            ferry = self
            notes = notes or {}
            notes[self] = (notes[self] or 0) + 1
            self.seats = self.seats + notes[self]
            original(self, text .. Class("Yard").Price(1))
        end)
    )");
    ferry.Note("a");
    ferry.Note("b");
    // From 3, the first call adds 1 and the second 2.
    EXPECT_EQ(ferry.seats, 6);
    EXPECT_THAT(ferry.log, ElementsAre("a100", "b100"));
    // A field keeps its type when a script writes to it, and the error tells its name.
    EXPECT_THAT(ErrorOf("ferry.seats = 'many'"), HasSubstr("\"seats\": expected a whole number"));
    EXPECT_THAT(ErrorOf("ferry:Fly()"), HasSubstr("\"Fly\""));

    // The script still holds its global, but the object is dead. A use must end in an error that
    // says so, not in a call on freed memory.
    ferry.GetObject().DestroyNow();
    Run("assert(not IsAlive(ferry))");
    EXPECT_THAT(ErrorOf("ferry:Note('c')"), HasSubstr("gone"));
}

TEST_F(HotfixTest, RoutinesAreReplacedInPlaceAndAwaited) {
    Ferry& ferry = SceneObject::Create("ferry").Add<Ferry>();
    Run(R"(Replace("Ferry", "Cross", function(original, self, cargo)
        self:Note("before")
        Await(Seconds(1))
        Await(original(self, "more " .. cargo))
        Await(Until(function() return self.seats == 9 end))
        self:Note("after")
    end))");
    // Starting runs the script up to its first Await, so "before" is logged without a step of the
    // world.
    const auto handle = ferry.StartRoutine(ferry.Cross("coal"));
    EXPECT_THAT(ferry.log, ElementsAre("before"));
    // 0.9 seconds are not enough for the wait of one second. With 0.5 more it ends, and the
    // original has time to load and to land in the next frame.
    world.Skip(0.9);
    EXPECT_EQ(ferry.log.size(), 1u);
    world.Skip(0.5);
    EXPECT_THAT(ferry.log, ElementsAre("before", "load more coal", "land more coal"));
    // The script has been waiting for this value, and sees it in the next step.
    ferry.seats = 9;
    world.Step();
    EXPECT_THAT(ferry.log, ElementsAre("before", "load more coal", "land more coal", "after"));
    EXPECT_TRUE(handle.IsDone());
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(HotfixTest, AFailedRoutineRunsItsOwnBody) {
    Ferry& ferry = SceneObject::Create("ferry").Add<Ferry>();
    Run(R"(Replace("Ferry", "Cross", function(original, self, cargo)
        Await(NextFrame())
        if cargo == "coal" then error("leak") end
        return original(self, cargo)
    end))");
    // The script fails after its first wait, before the original began. The routine's own body
    // then takes over in the same step, and lands the cargo in the second.
    ferry.StartRoutine(ferry.Cross("coal"));
    world.Step();
    world.Step();
    EXPECT_THAT(ferry.log, ElementsAre("load coal", "land coal"));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("leak")));

    // What the original throws is the routine's own exception.
    ferry.StartRoutine(ferry.Cross("rocks"));
    // Here the script hands back the original routine, which is awaited in its place. It loads in
    // the first step and throws in the second; the body is not run again.
    world.Step();
    world.Step();
    EXPECT_THAT(ferry.log, ElementsAre("load coal", "land coal", "load rocks", "land rocks"));
    EXPECT_THAT(world.complaints.back(), AllOf(HasSubstr("a routine"), HasSubstr("sunk")));

    // A routine that is stopped takes its script along.
    ferry.StartRoutine(ferry.Cross("sand"));
    ferry.SetEnabled(false);
    world.Step();
    // Nothing was loaded, since disabling the ferry stopped the routine during the script's first
    // wait.
    EXPECT_EQ(ferry.log.size(), 4u);
}

TEST_F(HotfixTest, OtherThreadsRunTheOriginalBody) {
    Run("Replace('Yard', 'Price', function() return 1 end)");
    int price = 0;
    // Joined before the price is read, so the two threads never touch it at the same time. The
    // replacement is in force, but this thread gets the body's 100.
    std::thread([&] { price = Yard::Price(1); }).join();
    EXPECT_EQ(price, 100);
    EXPECT_EQ(Yard::Price(1), 1);
}

// Left incomplete on purpose: pointers to it must pass through scripts although nothing is known
// of its size or members.
struct OnlyDeclared;

/// Signatures that features have and that were hard to serve.
template <class T>
class Odd : public Tracked {
    // Holds unique pointers, so it cannot be copied for a script and has to be passed through by
    // reference.
    struct Inner {
        std::vector<std::unique_ptr<int>> cannotBeCopied;
    };
    enum class Kind { First };
    struct Interface {
        virtual ~Interface() = default;
        virtual int Answer() = 0;
    };

public:
    // The pointer can be moved but not copied, so ownership has to travel into the script, on to
    // the original and back to the caller.
    std::unique_ptr<int> Take(std::unique_ptr<int> owned, const Inner& inner, Interface* none,
                              Kind kind = Kind::First) {
        HOTFIX(Take, owned, inner, none, kind);
        return owned;
    }
    Odd& Chain(T* target, [[maybe_unused]] const char* arguments, std::string_view name) noexcept {
        HOTFIX(Chain, target, arguments, name);
        *target = T(name.size());
        return *this;
    }
    OnlyDeclared* Pass(OnlyDeclared* one, const std::vector<OnlyDeclared*>& others) {
        HOTFIX(Pass, one, others);
        return others.empty() ? one : others.front();
    }
    // Takes references, which a coroutine does not copy. Text and order must live until it is
    // done; the test keeps both in local variables.
    static Routine Run(const std::shared_ptr<std::string>& order, const std::string& text) {
        HOTFIX_STATIC_ROUTINE(Odd, Run, order, text);
        co_await NextFrame();
        *order += text;
    }
    // Makes the private Inner from within the class, and passes null for the interface.
    std::unique_ptr<int> TakeNone(int number) { return Take(std::make_unique<int>(number), {}, nullptr); }
};

TEST_F(HotfixTest, ServesOddSignatures) {
    // A null pointer arrives as nil and the enum as its number, 0. Chain doubles the name, and
    // Pass moves its object from the first argument into the list.
    Run(R"lua(
        Replace("Odd<int>", "Take", function(original, self, owned, inner, none, kind)
            assert(none == nil and kind == 0)
            return original(self, owned, inner, none, kind)
        end)
        Replace("Odd<int>", "Chain", function(original, self, target, arguments, name)
            return original(self, target, arguments, name .. name)
        end)
        Replace("Odd<int>", "Pass", function(original, self, one) return original(self, nil, {one}) end)
        Replace("Odd<int>", "Run", function(original, order, text) Await(original(order, text .. " over many frames")) end)
    )lua");
    Odd<int> odd;
    EXPECT_EQ(*odd.TakeNone(5), 5);
    int length = 0;
    EXPECT_EQ(&odd.Chain(&length, nullptr, "abc"), &odd);
    // The length of "abcabc", while the returned reference is still the object itself.
    EXPECT_EQ(length, 6);
    // Merely an address to compare; it is never read through this type.
    auto* const declared = reinterpret_cast<OnlyDeclared*>(&length);
    EXPECT_EQ(odd.Pass(declared, {}), declared);
    const auto order = std::make_shared<std::string>();
    const std::string text = "run";
    world.StartRoutine(Odd<int>::Run(order, text));
    world.Step();
    EXPECT_EQ(*order, "run over many frames");
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(HotfixTest, ScriptsAreHeldInside) {
    for (const char* name : {"io", "os", "package", "require", "debug", "dofile", "loadfile", "load", "coroutine"})
        EXPECT_EQ(ErrorOf("assert(" + std::string(name) + " == nil)"), "none") << name;

    scripts.SetInstructionLimit(100'000);
    // The limit turns an endless loop into an error. In the next script pcall catches what happens
    // inside, yet the outer loop must end as well.
    EXPECT_THAT(ErrorOf("while true do end"), HasSubstr("more than 100000 instructions"));
    EXPECT_THAT(ErrorOf("while true do pcall(function() while true do end end) end"), HasSubstr("instructions"));
    // The call inside meets the replacement again, and so on. It leaves out the output parameter,
    // which scripts may do.
    Run("Replace('Yard', 'SendUpgrade', function(original, self, space) return self:SendUpgrade(space) end)");
    EXPECT_TRUE(yard.SendUpgrade(1, result)) << "a replacement that calls itself ends, too";
}

TEST_F(HotfixTest, FreshGlobalsLeaveReplacementsInPlace) {
    scripts.SetGlobal("yard", Value(ToValue(&yard)));
    // Sets the global through _G, and the replacement reads it at each call, not when it is made.
    Run("_G.bonus = 3; Replace('Yard', 'Price', function(original, hours) return bonus end); yard:SendUpgrade(5)");
    EXPECT_THAT(yard.sent, ElementsAre(5));
    scripts.RenewGlobals();
    Run("assert(bonus == nil and yard == nil); bonus = 4");
    // Gives 3, not 4: the replacement keeps the globals it was made with, while later scripts get
    // the fresh ones.
    EXPECT_EQ(Yard::Price(1), 3);
}

}  // namespace
}  // namespace Engine
