/*
 * Checks the containers that hold units, and a queue of blend values, by the order of their
 * contents and the log lines or calls they cause. Units are named A to D, so a list reads as a
 * word. The stepping list puts changes off until Update, the container applies them at once and
 * looks units up by name and index, and the queue reports through callbacks.
 */
#include "battle/TestBattle.h"
#include "battle/field/BlendValueQueue.h"

namespace GameLogic {
namespace {

using testing::HasSubstr;

class UnitLists : public testing::Test, public TestBattle {
protected:
    IUnit& Unit(char name) { return *_units.at(name - 'A'); }
    static std::string Names(const auto& units) {
        std::string names;
        for (const auto& unit : units) names += unit->Name();
        return names;
    }

private:
    const std::array<Handle<Buoy>, 4> _units{Make(Info(), {}, "A"), Make(Info(), {}, "B"), Make(Info(), {}, "C"),
                                             Make(Info(), {}, "D")};
};

TEST_F(UnitLists, TheSteppingListTakesRemovalsBeforeAdditions) {
    struct Case {
        std::string_view changes;  ///< a letter adds, a small one removes, a point updates
        std::string_view expected;
    };
    // "AaA." ends as AA because the removal is taken first and finds nothing. In "AB.A.a.a." the
    // list is A, B, A after the second point; the first removal takes the front A, and the next
    // one leaves the other A in place.
    for (const auto& [changes, expected] :
         {Case{"AB", ""}, Case{"ABC.b", "ABC"}, Case{"ABC.b.", "AC"}, Case{"Aa.", "A"}, Case{"ABC.aA.", "BCA"},
          Case{"AaA.", "AA"}, Case{"AB.A.a.", "BA"}, Case{"AB.A.a.a.", "BA"}, Case{"ABCD.cbd.C.", "AC"}}) {
        DelayModifyLinkedList<IUnit> list(module.Context().Memory());
        const std::string logged = LoggedBy([&, changes = changes] {
            for (const char change : changes) {
                // The point must be tested first, because its character code is also below that of
                // 'a'.
                if (change == '.')
                    list.Update();
                else if (change < 'a')
                    list.Add(&Unit(change));
                else
                    list.Remove(&Unit(char(change - 'a' + 'A')));
            }
        });
        EXPECT_EQ(Names(list.Items()), expected) << changes;
        EXPECT_EQ(list.Count(), std::ssize(expected)) << changes;
        EXPECT_EQ(logged.find("Already added Node!!!?????") != logged.npos, expected == "AA" || expected == "BA")
            << changes;
    }
}

TEST_F(UnitLists, TheContainerKeepsItsOrderThroughRemovals) {
    UnitContainer units(module.Context().Memory());
    for (const char name : {'A', 'B', 'C', 'D'}) units.Add(Unit(name));

    EXPECT_TRUE(units.Remove(Unit('B')));
    EXPECT_FALSE(units.Remove(Unit('B')));
    EXPECT_EQ(units.Count(), 3);
    // C moves up into the gap; filling it with the last unit, D, would break the order.
    EXPECT_EQ(units.IndexOf(Unit('C')), 1);
    EXPECT_EQ(units.IndexOf(Unit('B')), -1);
    EXPECT_EQ(units.GetUnitByIndex(Unit('B').Index()), nullptr);
    EXPECT_EQ(units.GetUnitByName("B"), nullptr);
    EXPECT_EQ(units.GetUnitByIndex(Unit('D').Index()), &Unit('D'));
    EXPECT_EQ(units.GetUnitByName("C"), &Unit('C'));

    units.Remove(Unit('C'));
    units.Remove(Unit('D'));
    units.Add(Unit('B'));
    EXPECT_EQ(&units[1], &Unit('B'));
    EXPECT_EQ(Names(units), "AB");
    EXPECT_THAT([&] { units[-1]; }, testing::ThrowsMessage<std::out_of_range>("index -1 count 2"));
    EXPECT_THROW(units[2], std::out_of_range);
}

TEST_F(UnitLists, TheContainerRefusesRepeatedKeysAndChangesDuringAWalk) {
    UnitContainer units(module.Context().Memory());
    units.Add(Unit('A'));
    EXPECT_THROW(units.Add(*Make(Info(), {}, "A")), std::invalid_argument);

    module.s_Index = [this] { return Unit('A').Index(); };
    EXPECT_THAT(LoggedBy([&] { units.Add(*Make(Info())); }), HasSubstr("ContainsKey(item.Index) == false) 0"));
    // The unit whose Add threw is counted too, as is the one with the repeated index, which merely
    // causes a log line. Lookup by that index still leads to A.
    EXPECT_EQ(units.Count(), 3);
    EXPECT_EQ(units.GetUnitByIndex(Unit('A').Index()), &Unit('A'));

    EXPECT_THROW(for (IUnit* unit : units) units.Remove(*unit), std::logic_error);
}

TEST(BlendValueQueue, TellsOfEachValueThatEntersOrLeaves) {
    std::string heard;
    BlendValueQueue<char> queue;
    queue.onAddBlendVector = [&](auto&, auto& blend) { heard += {'+', blend.value}; };
    queue.onRemoveBlendVector = [&](auto&, auto& blend) { heard += {'-', blend.value}; };

    queue.queueMaxCount = 3;
    for (const char value : {'a', 'b', 'c', 'd'}) queue.AddBlendVector({value, 1});
    queue.queueMaxCount = 1;
    // An addition pushes out at most one value, so although the limit is now 1, e displaces b
    // alone and three values stay.
    queue.AddBlendVector({'e', 1});
    EXPECT_EQ(queue.Count(), 3);
    queue.Clear();
    EXPECT_EQ(heard, "+a+b+c+d-a+e-b-c-d-e");
}

}  // namespace
}  // namespace GameLogic
