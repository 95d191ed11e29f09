/*
 * The groups of ships on the map are tested on the real factory from its prefab, without a server.
 * A battle group sorts the attackers into rows, moves them in and keeps each one's place when the
 * list changes; a march group shows more ships the further it has sailed. Both borrow their ships
 * from the factory, so releasing a group must give them back for the next. Showing a new list on
 * the same group counts as news of the same battle, and several tests depend on that.
 */
#include "world/scene/marches/WorldMapShipBattleGroup.h"

#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "ships/scene/models/SpriteShipController.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "world/map/MapWorld.h"
#include "world/marches/March.h"
#include "world/scene/marches/WorldMapShipBattleRow.h"
#include "world/scene/marches/WorldMapShipFactory.h"
#include "world/scene/marches/WorldMapShipMarchGroup.h"
#include "world/scene/marches/WorldMapShipModel.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ShipsOnMap : public MapWorld {
protected:
    void SetUp() override {
        const std::string path = "Assets/PublicAssets/Templates/WorldScene/ShipFactory.prefab";
        factory =
            world.Service<Engine::Assets>().LoadNow<Engine::Template>(path)->Instantiate().Get<WorldMapShipFactory>();
        // The factory has to finish loading before it is asked for a group, and loading only goes
        // on while the world is pumped.
        const auto loading = factory->StartRoutine(factory->Initialize());
        ASSERT_TRUE(world.PumpUntil([&] { return loading.IsDone(); }));
        group = factory->GetBattleGroup();
        ASSERT_TRUE(group) << testing::PrintToString(world.complaints);
    }
    /// Attackers with these numbers, each a submarine.
    void Show(const std::vector<int>& attackers) {
        WorldMapShipBattleGroup::Models models;
        for (const int number : attackers) {
            auto& model = *models.emplace_back(std::make_shared<WorldMapShipModel>());
            model.serialIdx = number;
            model.ShipType = EShipType::ESubmarine;
        }
        // A defender is added to every list, but no test finds him among the ships: Seen counts
        // just the attackers.
        auto& defender = *models.emplace_back(std::make_shared<WorldMapShipModel>());
        defender.campType = GameLogic::CampType::Defender;
        defender.serialIdx = 11001;
        group->InitControl(std::move(models), nullptr);
    }
    std::vector<std::size_t> Rows() const {
        std::vector<std::size_t> sizes;
        for (const WorldMapShipBattleRow* const row : group->allPoints) sizes.push_back(row->nowUseModel.size());
        return sizes;
    }
    /// By their numbers, in the space of the group's ships.
    std::map<int, Engine::Vector3> Places() const {
        std::map<int, Engine::Vector3> places;
        for (const WorldMapShipBattleRow* const row : group->allPoints)
            for (const auto& model : row->nowUseModel) places[model->serialIdx] = model->ShipPosition();
        return places;
    }
    std::vector<SpriteShipController*> Seen() const {
        return group->placeRoot->GetObject().GetAllInChildren<SpriteShipController>();
    }
    // A wake is active while a ship moves, so the count is that of the ships under way.
    std::ptrdiff_t Wakes() const {
        return std::ranges::count_if(Seen(), [](const auto* ship) { return ship->shipVFX->GetObject().IsActive(); });
    }

    Engine::Ref<WorldMapShipFactory> factory;
    Engine::Ref<WorldMapShipBattleGroup> group;
};

TEST_F(ShipsOnMap, TheyComeInFromBehindAndFillTheRowsEvenly) {
    Show({1, 2, 3, 4, 5, 6, 7});
    // Seven ships over five rows: each row gets one, then the first two get a second.
    EXPECT_THAT(Rows(), ElementsAre(2u, 2u, 1u, 1u, 1u));
    const auto before = Places();
    // After 0.6 seconds each ship is further along x but still sailing; the 1.5 seconds that
    // follow are enough for the rest of the way.
    for (int frame = 0; frame < 6; ++frame) world.Step(0.1);
    for (const auto& [number, place] : Places()) EXPECT_GT(place.x, before.at(number).x);
    EXPECT_EQ(Wakes(), 7);
    for (int frame = 0; frame < 15; ++frame) world.Step(0.1);
    EXPECT_EQ(Wakes(), 0);
    for (const WorldMapShipBattleRow* const row : group->allPoints)
        for (std::size_t place = 0; place < row->nowUseModel.size(); ++place)
            EXPECT_EQ(row->nowUseModel[place]->ShipPosition(), row->allPoints[place]->LocalPosition());
    for (const SpriteShipController* const ship : Seen()) EXPECT_GT(ship->Forward().x, 0.99f) << "towards the target";
}

TEST_F(ShipsOnMap, WhoStaysKeepsHisPlaceAndWhoStandsBehindMovesUp) {
    std::vector<int> numbers;
    // Fifteen ships fill the five rows with three each, so whoever leaves the front of a row has
    // two behind him.
    for (int number = 1; number <= 15; ++number) numbers.push_back(number);
    Show(numbers);
    world.Step(0.1);
    Show(numbers);  // which ends the movement at once
    const auto before = Places();
    EXPECT_EQ(Wakes(), 0);

    const WorldMapShipBattleRow& row = *group->allPoints[0];
    // Both numbers are read before the list is shown again, as the row below is the live one and
    // changes with it.
    const int first = row.nowUseModel[0]->serialIdx, second = row.nowUseModel[1]->serialIdx;
    std::erase(numbers, first);
    Show(numbers);
    // Only the two behind the gap sail; the other twelve must not stir.
    EXPECT_EQ(Wakes(), 2);
    for (int frame = 0; frame < 15; ++frame) world.Step(0.1);
    EXPECT_EQ(Places().at(second), before.at(first));
    for (const auto& [number, place] : Places()) {
        // The row as it is now holds the ships that were allowed to move. For the others the old
        // place must match exactly.
        const bool isMoved =
            std::ranges::any_of(row.nowUseModel, [n = number](auto& model) { return model->serialIdx == n; });
        EXPECT_TRUE(isMoved || place == before.at(number));
    }
    EXPECT_EQ(Wakes(), 0);
}

TEST_F(ShipsOnMap, ThoseWithoutRoomWaitUntilThereIsSome) {
    std::vector<int> numbers;
    // Two more than the fifteen places, so two must wait.
    for (int number = 1; number <= 17; ++number) numbers.push_back(number);
    Show(numbers);
    EXPECT_EQ(Seen().size(), 15u);
    const auto places = Places();
    // Which ships wait is not assumed. Only those of the first four that had a place are removed,
    // and as no more than two are waiting, at least two go: 15 or fewer remain, and all of them
    // must now be seen.
    std::erase_if(numbers, [&](int number) { return number < 5 && places.contains(number); });
    Show(numbers);
    EXPECT_EQ(Seen().size(), std::min<std::size_t>(numbers.size(), 15));
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(ShipsOnMap, EffectsFollowTheNumberOfAttackers) {
    // Up to 4 attackers give the smallest extent, 5 to 8 the second and 9 the third. The pairs
    // stand on both sides of each change, and the same group grows from one to the next.
    for (const auto& [ships, extent] : std::map<int, int>{{0, 1}, {4, 1}, {5, 2}, {8, 2}, {9, 3}}) {
        std::vector<int> numbers;
        while (int(numbers.size()) < ships) numbers.push_back(int(numbers.size()));
        Show(numbers);
        EXPECT_EQ(group->effectSwitch->State, extent) << ships;
        EXPECT_EQ(Seen().size(), std::size_t(ships));
    }
}

TEST_F(ShipsOnMap, ShipsOfOneBattleServeTheNext) {
    Show({1, 2, 3});
    const auto ships = Seen();
    group->DoRelease();
    // The group counts as destroyed at once, but the reference to it is empty only after a step.
    EXPECT_TRUE(group->isDestroy());
    world.Step();
    EXPECT_FALSE(group);
    group = factory->GetBattleGroup();
    Show({1, 2, 3});
    // The pointers are compared, in any order: the new group must get the very same ships back and
    // not create others.
    EXPECT_THAT(Seen(), testing::UnorderedElementsAreArray(ships));
}

TEST_F(ShipsOnMap, AMarchLendsAsManyAsHaveRoomBehindItsStart) {
    auto& column = Engine::SceneObject::Create("column").Add<WorldMapShipMarchGroup>();
    // Set before InitView, since the column takes its ships from this factory.
    column.factory = factory;
    const auto march = std::make_shared<March>(1, 0, 0, 0, 100, 100, March::MarchRelation::Self);
    // The order of this list is the order in the column; the names below follow it one by one.
    march->ShipTypeList = {3, 0, 5, 4};
    column.InitView(march);
    const auto seen = [&column] {
        std::vector<std::string> ships;
        for (const auto* const ship : column.GetObject().GetAllInChildren<SpriteShipController>())
            ships.push_back(ship->GetObject().Name());
        return ships;
    };
    // The map is sorted, so the way grows from case to case. The rows hold one, two and one ship,
    // the second opens between 1.4 and 1.6, and beyond the last ship nothing more is added.
    for (const auto& [way, ships] : std::map<float, int>{{0.f, 1}, {1.4f, 1}, {1.6f, 3}, {3.1f, 4}, {90.f, 4}}) {
        column.UpdateDistance(way);
        EXPECT_EQ(column.ShipViewCount(), ships) << way;
    }
    EXPECT_THAT(seen(), ElementsAre("BattleShip", "Submarine", "Cargo", "Scout"));
    // Going back to the start returns every ship but the leader.
    column.UpdateDistance(0);
    EXPECT_THAT(seen(), ElementsAre("BattleShip"));
    column.DoRelease();
    EXPECT_THAT(seen(), IsEmpty());
}

}  // namespace
