/*
 * Follows the weapons of the world map from the list of weapons, through aiming, to the effects on
 * a tile. Commands unlock the weapons and the server hands out antimatter; after that a weapon is
 * fired by request or aimed through the window, and the test lets the game play on until the
 * answers are in. The windows are read by their texts, buttons and rows. The map must be entered
 * first, as the tiles and the home position come from there.
 */
#include "world/screens/weapons/WorldMapWeaponUI.h"

#include "app/commands/PmSystem.h"
#include "engine/ui/Button.h"
#include "events/catalogue/WarWeaponEvents.h"
#include "protocol/messages/WorldMap.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/MapScreen.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/screens/weapons/WarWeaponListItem.h"
#include "world/screens/weapons/WroldMapWeaponBuffListItem.h"
#include "world/weapons/WarWeaponClientInfo.h"
#include "world/weapons/WorldMapWeaponBuffUiInitData.h"
#include "world/weapons/WorldWeaponSystem.h"

namespace {

using testing::Contains;

class WeaponWindows : public MapScreen {
protected:
    static constexpr int EmpCannon = 100001, DomeGenerator = 100002, IronDome = 100004, Antimatter = 35;

    // Sorts the rows from top to bottom by their height on the screen, so that an index means the
    // place the player sees: 0 is EmpCannon and 1 is DomeGenerator. An index beyond the rows
    // throws.
    Engine::SceneObject& Row(std::size_t index) {
        auto rows = Window(UIName::WorldMapWeaponUI).GetAllInChildren<WarWeaponListItem>();
        std::ranges::sort(rows, std::greater(), [](const auto* row) { return row->GetTransform().Position().y; });
        return rows.at(index)->GetObject();
    }
    // Runs a command line as if typed and plays on briefly, so that its outcome has reached the
    // client on return.
    void Command(const std::string& line) {
        Get<PmSystem>().ProcessCommand(line);
        PlayFor(0.3);
    }
    void FireAtHome(int weapon) {
        Get<WorldWeaponSystem>().RequestUseWarWeapon(weapon, Home().x, Home().y);
        PlayFor(0.3);
    }
};

TEST_F(WeaponWindows, AWeaponIsLockedThenReadyAndThenCoolsDown) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Windows().Show(UIName::WorldMapWeaponUI);
    PlayFor(0.5);
    // Taken while the weapon is still locked and used to the end, so the row must keep its button
    // through all the states.
    const auto& use = *Engine::ObjectNamed(Row(1), "useBtn").Get<Engine::Button>();
    EXPECT_TRUE(Engine::ObjectNamed(Row(1), "lockIcon").IsActive());
    Command("pm weapondebug 1");
    EXPECT_FALSE(Engine::ObjectNamed(Row(1), "lockIcon").IsActive());
    EXPECT_FALSE(use.IsInteractable()) << "it takes antimatter";
    // 30 is the exact price, which catches a check that asks for more than it takes.
    Standin::Give(OnServer(), {{Antimatter, 30}});
    PlayFor(0.3);
    EXPECT_TRUE(use.IsInteractable()) << "exactly as much as it takes";
    EXPECT_THAT(TextsOf(Window(UIName::WorldMapWeaponUI)), Contains("30/100"));

    FireAtHome(DomeGenerator);
    // The cooldown is 10 minutes. Some seconds may have passed by now, so anything from 00:09:50
    // on is accepted as well.
    EXPECT_THAT(TextsOf(Row(1)), Contains(testing::MatchesRegex("00:(10:00|09:5.)")));
    Command("pm clearweaponcd 100002");
    EXPECT_TRUE(use.GetObject().IsActive());
    // The cooldown is cleared and the button is back, but the shot has used up the 30 antimatter.
    EXPECT_FALSE(use.IsInteractable());
}

TEST_F(WeaponWindows, AimingLeadsToThePortAndCanBeCancelled) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Standin::Give(OnServer(), {{Antimatter, 100}});
    Command("pm weapondebug 1");
    // A log of both events in their order: the weapon's id when aiming starts and 0 when it ends.
    // No weapon here has the id 0.
    std::vector<int> aimed;
    auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
    bus.RegisterListener<ShowWeaponTargetSelectUiEvent>(
        [&](const ShowWeaponTargetSelectUiEvent& event) { aimed.push_back(event.UseWeaponInfo->Id); });
    bus.RegisterListener<HideWeaponTargetChooseUiEvent>([&] { aimed.push_back(0); });
    // The camera starts 30 tiles from home, so finding it there later proves that aiming has moved
    // it.
    Camera().MoveWorldPositionToCenter({Home().k, Home().x + 30, Home().y}, 1);
    Windows().Show(UIName::WorldMapWeaponUI);
    PlayFor(0.5);
    Tap("Aim", &Row(0));
    EXPECT_TRUE(LooksAt(Home(), 2));
    EXPECT_FALSE(IsShown(UIName::WorldMapWeaponUI));
    ASSERT_TRUE(IsShown(UIName::WorldMapWeaponChooseTargetUI));
    PressBack();
    EXPECT_FALSE(IsShown(UIName::WorldMapWeaponChooseTargetUI));
    EXPECT_FALSE(world.GetScenes().FindFirst<WorldMapUiController>()->IsWeaponTargetSelectMode());
    EXPECT_THAT(aimed, testing::ElementsAre(EmpCannon, 0));
}

TEST_F(WeaponWindows, TheEffectsAreThoseOfTheTileShownNow) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Standin::Give(OnServer(), {{Antimatter, 100}});
    Command("pm weapondebug 1");
    // Two weapons fired at home leave two effects there, while the port moved next to it below has
    // none. That difference shows which tile the window is about.
    FireAtHome(DomeGenerator);
    FireAtHome(IronDome);
    const auto place = Standin::Kingdom::Of(server).FreePlaceNear({Home().x + 4, Home().y, 2});
    Standin::Kingdom::Of(server).MoveCapital(server.PlayerOf(901), place.x, place.y, {});
    const WorldMapPosition other(Home().k, place.x, place.y);
    // The move happens on the server; the tile can be opened only once the client has heard of the
    // port.
    ASSERT_TRUE(PlayUntil([&] { return TileAt(other) && TileAt(other)->HasCapital(); }));
    // A window already open is hidden first, so that showing it again hands it the new tile.
    const auto open = [](const WorldMapPosition& tile) {
        if (IsShown(UIName::WorldMapWeaponBuffUI)) Windows().Hide(UIName::WorldMapWeaponBuffUI);
        Windows().Show(UIName::WorldMapWeaponBuffUI, std::make_shared<WorldMapWeaponBuffUiInitData>(TileAt(tile)));
    };
    const auto effects = [] {
        return Window(UIName::WorldMapWeaponBuffUI).GetAllInChildren<WroldMapWeaponBuffListItem>().size();
    };
    open(Home());
    PlayFor(1);
    EXPECT_EQ(effects(), 2);
    EXPECT_THAT(TextsOf(Window(UIName::WorldMapWeaponBuffUI)), Contains("Weakens hits by 50% for 30 min."));
    // The row is given a second effect by hand. Its value of -0.2 must turn into "20% slower",
    // without the sign, and the text of the earlier effect must be replaced.
    Wire::WeaponEffectInfo slowed;
    slowed.effectId = 1;
    slowed.value = -0.2f;
    auto& row = *Window(UIName::WorldMapWeaponBuffUI).GetInChildren<WroldMapWeaponBuffListItem>();
    row.SetWeaponEffectInfo(WeaponEffectClientInfo(slowed));
    EXPECT_THAT(TextsOf(row.GetObject()), Contains("The fleets of the target sail 20% slower for 10 min."));
    Windows().Show(UIName::WorldMapWeaponUI);
    PlayFor(0.5);
    Tap("Resistance", &Window(UIName::WorldMapWeaponUI));
    EXPECT_TRUE(Named(UIName::WorldMapWeaponUI, "resistanceOn").IsActive()) << "the dome protects him";
    PressBack();
    // The answer about the first tile comes after the window has turned to the second one.
    open(Home());
    open(other);
    PlayFor(1);
    EXPECT_EQ(effects(), 0);
    EXPECT_TRUE(Named(UIName::WorldMapWeaponBuffUI, "NothingObj").IsActive());
    // Takes the port off the tile while the window shows it. With its object gone, the window must
    // not fall back on the two effects at home.
    Get<WorldMapSystem>().WorldMapInfo().ClearAreaObjId(TileAt(other)->AreaObjId, true, TileInfo::ClearType::Normal);
    PlayFor(1);
    EXPECT_EQ(effects(), 0) << "the port has left, and those of the player's own are not there";

    open(Home());
    PlayFor(1);
    // The effects last no longer than 30 minutes, so a jump of 31 ends them, and the open window
    // must drop both rows without being opened again.
    server.Jump(std::chrono::minutes(31));
    PlayFor(1);
    EXPECT_EQ(effects(), 0);
}

}  // namespace
