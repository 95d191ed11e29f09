/*
 * Checks which waiting ships enter the field in a frame, in what order, at which support point and
 * at the cost of how many random draws. Tests fill seats with PutOnField, line ships up with Queue
 * and run a frame with Step. Listeners registered by the fixture then record each arrival and each
 * request for more defenders. They create no units, so an arrival takes no seat in later frames.
 * The draws matter as much as the places, because the generator is shared with the rest of the
 * battle.
 */
#include "battle/TestBattle.h"
#include "battle/units/records/UnitEvents.h"

namespace GameLogic {
namespace {

/// Support point n lies at x = 100 n and faces n degrees.
class Arrivals : public testing::Test, public TestBattle {
protected:
    struct Arrival {
        int group, point;
        Vector3 position;
    };

    Arrivals() {
        for (const CampType camp : {CampType::Attacker, CampType::Defender})
            for (int point = 0; point < 15; ++point) points[camp].push_back({{100 * point, 3, 0}, {0, point, 0}});
        Restart();
        module.EventSystem().RegisterListenerWithObject<UnitActionEvent>(
            [this](auto& event) {
                // The second entry holds the angles, and its y is the number of the point, since
                // the fixture turns point n by n degrees.
                arrived.push_back({event.GroupId, int((*event.OtherInfo)[1].y()), (*event.OtherInfo)[0]});
            },
            this);
        module.EventSystem().RegisterListenerWithObject<RequestNextDefenderUnit>(
            [this](auto& event) { requested += event.needCount; }, this);
        // Sets the limits for the defending side: 35 of the defender's own ships at most, 30 of
        // them before his allies, and 10 allies.
        module.CheckFillAmountAction = [](int, int, int, int, int& most, int& own, int& allies, int& late) {
            std::tie(most, own, allies, late) = std::tuple(35, 30, 10, 10);
        };
    }
    // The listeners capture this, so they must be gone before the fixture's members are.
    ~Arrivals() override { module.EventSystem().UnregisterAll(this); }

    void Restart() {
        Begin();
        module.SetSupportPoint(points);
        arrived.clear();
        _lastGroup = 0;
    }
    void PutOnField(UnitInvolveType role, int count) {
        for (int ship = 0; ship < count; ++ship) {
            const auto info = FleetInfo(role == UnitInvolveType::Attacker ? CampType::Attacker : CampType::Defender);
            info->ShipBattleAbility->type = role;
            Create(info);
        }
    }
    /// A letter a ship: b a battleship, d a destroyer, capitals for those of a later round. Groups count from 1.
    void Queue(UnitInvolveType role, std::string_view ships) {
        // Capitals come before small letters in ASCII, so ship < 'a' marks a ship of round 1.
        for (const char ship : ships)
            module.AddQueueUnit(role, {++_lastGroup, ship < 'a' ? 1 : 0,
                                       ship == 'd' || ship == 'D' ? UnitType::Destroyer : UnitType::Battleship});
    }
    int DrawsSoFar() {
        XorShiftRandom fresh(0);
        int draws = 0;
        // Steps a fresh generator of the same seed until it reaches the module's state. This works
        // because each draw is one step; the limit ends the search if the states never meet.
        for (; fresh.State() != module.Random().State() && draws < 10'000; ++draws) fresh.NextInt();
        return draws;
    }
    std::vector<int> ArrivedGroups() const {
        std::vector<int> groups;
        for (const Arrival& arrival : arrived) groups.push_back(arrival.group);
        return groups;
    }

    SupportPoints points;
    std::vector<Arrival> arrived;
    int requested = 0;

private:
    int _lastGroup = 0;
};

TEST_F(Arrivals, DrawTheShuffleAndThenForEachShipItsPointAndTwoOffsets) {
    PutOnField(UnitInvolveType::Attacker, 47);
    Queue(UnitInvolveType::Attacker, "bdbb");
    Step();

    XorShiftRandom random(0);
    std::array<int, 7> shuffled{0, 1, 2, 3, 4, 5, 6};
    for (int count = 7; count > 1; --count) std::swap(shuffled[random.Next(count)], shuffled[count - 1]);
    ASSERT_EQ(ArrivedGroups(), (std::vector{1, 2, 3}));
    for (const Arrival& arrival : arrived) {
        // Group 2 is the destroyer and draws a point from 3 to 9. Groups 1 and 3 are battleships
        // and take entries 0 and 1 of the shuffle, which costs no further draw.
        const int point = arrival.group == 2 ? 3 + random.Next(7) : shuffled[arrival.group / 2];
        // Offsets lie between -2 and 2. x must be drawn before z, as in the module, or the two
        // would be swapped.
        const float x = float(100 * point) + (random.NextFloatNonZero() * 4 - 2);
        const float z = random.NextFloatNonZero() * 4 - 2;
        EXPECT_EQ(arrival.point, point);
        EXPECT_TRUE(arrival.position.Equals({x, 3, z})) << arrival.position.ToString();
    }
    EXPECT_EQ(module.Random().State(), random.State());
}

TEST_F(Arrivals, OfAttackersDependOnSeatsRoundsAndPoints) {
    struct Case {
        const char* name;
        int freeSeats;
        std::string_view queue;
        int arrivals, draws;
    };
    // Draws are written as shuffle plus ships: two for a battleship, three for a destroyer. In the
    // last case seven battleships use up seven points, and the eighth holds back the destroyers
    // behind it although seats are free.
    for (const Case& c :
         {Case{"no seat", 0, "b", 0, 0}, Case{"more ships than seats", -10, "b", 0, 0},
          Case{"nobody is ready", 3, "BD", 0, 0}, Case{"a head that waits costs the shuffle", 3, "Bb", 0, 6},
          Case{"a later round stops the rest", 3, "bbB", 2, 6 + 4},
          Case{"fifteen points from eight seats on", 8, "b", 1, 14 + 2},
          Case{"a point for each seat beyond", 20, "dd", 2, 17 + 6},
          Case{"the points run out", 9, "bbbbbbbbdd", 7, 6 + 14}}) {
        Restart();
        PutOnField(UnitInvolveType::Attacker, 50 - c.freeSeats);
        Queue(UnitInvolveType::Attacker, c.queue);
        Step();
        EXPECT_EQ(std::ssize(arrived), c.arrivals) << c.name;
        EXPECT_EQ(DrawsSoFar(), c.draws) << c.name;
    }
}

TEST_F(Arrivals, EightDestroyersSpreadOverMorePointsThanSeven) {
    for (const auto& [destroyers, lastPoint] : {std::pair{7, 9}, {8, 14}}) {
        Restart();
        // Many frames make it likely that the lowest and the highest point both turn up; the fixed
        // seed keeps the outcome the same on each run.
        for (int frame = 0; frame < 20; ++frame) {
            Queue(UnitInvolveType::Attacker, std::string(destroyers, 'd'));
            Step();
        }
        const auto [first, last] = std::ranges::minmax(arrived, {}, &Arrival::point);
        EXPECT_EQ(std::pair(first.point, last.point), std::pair(3, lastPoint));
    }
}

TEST_F(Arrivals, OfALaterRoundComeInItsFirstFrame) {
    Queue(UnitInvolveType::RuntimeInvolve, "B");
    module.UpdateToNextRound({});
    EXPECT_TRUE(arrived.empty());
    Step();
    EXPECT_EQ(ArrivedGroups(), std::vector{1});
}

TEST_F(Arrivals, TheDefenderGetsWhatHisAlliesLeaveUpToHisMaximum) {
    PutOnField(UnitInvolveType::Defender, 25);
    PutOnField(UnitInvolveType::Reinforce, 9);
    Queue(UnitInvolveType::Reinforce, "bb");
    Queue(UnitInvolveType::Defender, std::string(110, 'b'));
    Step();
    // Groups 3 to 7 bring the defender from 25 to 30 ships, group 1 takes the one seat left to
    // allies (10 - 9), and groups 8 to 12 bring him to 35. Of his 110 waiting ships 100 remain.
    EXPECT_EQ(ArrivedGroups(), (std::vector{3, 4, 5, 6, 7, 1, 8, 9, 10, 11, 12}));
    EXPECT_EQ(requested, 0) << "100 still wait";
    Step();
    EXPECT_EQ(requested, 100);
}

TEST_F(Arrivals, TooFewPointsAreLoggedAndTheBattleGoesOn) {
    // This reaches the module without another SetSupportPoint, so the module works on the
    // fixture's own points.
    points[CampType::Attacker].resize(5);
    Queue(UnitInvolveType::Attacker, "b");
    Queue(UnitInvolveType::Defender, "b");
    EXPECT_THAT(LoggedBy([&] { Step(); }), testing::HasSubstr("0 ERROR CheckAttackerUnitSpace :: The camp has only 5"));
    EXPECT_EQ(ArrivedGroups(), std::vector{2});
}

}  // namespace
}  // namespace GameLogic
