#include "world/scene/weapons/WarWeaponTargetSelectUi.h"

#include "app/commands/PmSystem.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "engine/ui/Button.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "ui/loading/MaskHolders.h"
#include "world/MapScreen.h"
#include "world/map/MapNotices.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/sync/WorldMapSystem.h"
#include "world/weapons/WorldWeaponSystem.h"

namespace {

/// The player's port with an enemy's four tiles beside it.
class WeaponAiming : public MapScreen {
protected:
    static constexpr int EmpCannon = 100001, IronDome = 100004, Antimatter = 35;

    // Stocks the player for the shots, moves the port of player 901 close by and waits until the
    // client has heard of it, since the tests read the enemy's tile directly. The panel is hidden
    // at the end, so each test starts without a weapon in hand.
    void EnterMap() {
        MapScreen::EnterMap();
        Standin::Give(OnServer(), {{Antimatter, 100}});
        Get<PmSystem>().ProcessCommand("pm weapondebug 1");
        const auto place = Standin::Kingdom::Of(server).FreePlaceNear({Home().x + 4, Home().y, 2});
        Standin::Kingdom::Of(server).MoveCapital(server.PlayerOf(901), place.x, place.y, {});
        // The free place can differ from the one asked for, so the enemy's position is taken from
        // the answer.
        enemy = {Home().k, place.x, place.y};
        ASSERT_TRUE(PlayUntil([this] { return TileAt(enemy) && TileAt(enemy)->HasCapital(); }));
        const auto panel = world.Service<Engine::Assets>().LoadNow<Engine::Template>(
            "Assets/PublicAssets/Templates/WorldScene/WeaponTarget.template");
        const auto& controller = *world.GetScenes().FindFirst<WorldMapUiController>();
        aim = *panel->Instantiate(&controller.uiCanvas->GetObject()).Get<WarWeaponTargetSelectUi>();
        aim->Hide();
    }
    void Aim(int weapon) {
        // The window for choosing a target is opened before the weapon is set, as the panel and
        // this window take turns: a chosen target closes it and a lost one brings it back.
        Windows().Show(UIName::WorldMapWeaponChooseTargetUI, false);
        aim->ShowWarWeaponSetting(Get<WorldWeaponSystem>().GetWeaponInfo(weapon));
        PlayFor(0.1);
    }
    bool IsMarked(const WorldMapPosition& tile) {
        const auto* const root = world.GetScenes().FindObject("/TargetableRoot");
        // The marks have nothing that names their tile, so they are found by position: the middle
        // of a port 2 tiles wide, with a little room for rounding.
        for (const auto* const mark : root->GetAllInChildren<Engine::Transform>())
            if (mark->GetObject().Name() == "Target" &&
                Distance(mark->Position(), WorldSceneUtility::WorldMapIndexToVector3(tile.x, tile.y, 2, 0.1f)) < 0.01f)
                return true;
        return false;
    }

    WorldMapPosition enemy;
    Engine::Ref<WarWeaponTargetSelectUi> aim;
};

TEST_F(WeaponAiming, FiresAtAMarkedTargetAndEnds) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Aim(IronDome);
    // The two weapons mark opposite sides: IronDome the player's own port, EmpCannon the enemy's.
    EXPECT_TRUE(IsMarked(Home()));
    EXPECT_FALSE(IsMarked(enemy));
    // Choosing a tile that is not marked gives a hint and leaves the part with the confirm button
    // closed.
    aim->OnTargetChosen(*TileAt(enemy));
    PlayFor(0.1);
    EXPECT_EQ(LastHint(), "This weapon cannot be used there.");
    EXPECT_FALSE(aim->uiRoot->IsActive());

    // The fault is used up by one request, so the first round is refused and the second goes
    // through. Both have to close the panel and give back the mask; only the second uses the
    // weapon up and leaves an effect on the target.
    server.Spoil(Wire::MSG_CL2GS_WEAPON_USE_WEAPON_REQUEST::Schema.messageId, Standin::Fault::Refuse);
    for (const bool isRefused : {true, false}) {
        Aim(EmpCannon);
        EXPECT_FALSE(IsMarked(Home()));
        EXPECT_TRUE(IsMarked(enemy));
        aim->OnTargetChosen(*TileAt(enemy));
        PlayFor(0.5);
        EXPECT_TRUE(aim->uiRoot->IsActive());
        Tap(aim->confirmBtn->GetObject());
        EXPECT_FALSE(aim->GetObject().IsActive());
        EXPECT_THAT(WhoHoldsTheMask(), testing::IsEmpty());
        EXPECT_EQ(Get<WorldWeaponSystem>().GetWeaponInfo(EmpCannon)->CanUseNow(), isRefused);
        EXPECT_EQ(TileAt(enemy)->CapitalTileInfo().WeaponEffects.size(), isRefused ? 0 : 1);
    }
}

TEST_F(WeaponAiming, RefusesWhatIsTooFarImmuneOrTooStrong) {
    // Port is the width of a port in tiles, Reach the first distance that is too far, Immunity the
    // id of an effect, and Gap the first lead in levels that is too much.
    constexpr int Port = 2, Reach = 50, Immunity = 4, Gap = 10;
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Camera().MoveWorldPositionToCenter({Home().k, Home().x + Reach, Home().y}, 1);
    PlayFor(1);
    const int level = Get<PlayerSystem>().Level().Value();
    const struct {
        const char* name;
        int distance, level, effect;
        const char* hint;
        bool isChosen, canFire;
    } cases[] = {{"too far", Reach, level, 0, "That is out of range.", false, false},
                 {"just in reach", Reach - 1, level, 0, "", true, true},
                 {"immune", Reach - 1, level, Immunity, "The target is immune to war weapons.", false, false},
                 {"strong", Reach - 1, level + Gap - 1, 0, "", true, true},
                 {"too strong", Reach - 1, level + Gap, 0, "", true, false}};
    std::uint64_t id = 9000;
    for (const auto& it : cases) {
        SCOPED_TRACE(it.name);
        // Distance is counted between the edges, so the width of the player's port is added. For
        // "too far" the target starts 2 + 50 = 52 tiles from home, a distance of 50, which is
        // refused; with 51 tiles it is 49 and still in reach.
        auto port = MapNotices::Capital(++id, Home().x + Port + it.distance, Home().y);
        port.playerName = "Ann";
        port.playerLevel = it.level;
        port.weaponEffects = std::make_shared<Wire::WeaponEffectList>();
        if (it.effect != 0) {
            const auto& effect = port.weaponEffects->items.emplace_back(std::make_shared<Wire::WeaponEffectInfo>());
            effect->effectId = it.effect;
            // The immunity has to be running when the target is chosen, so it ends well after now.
            effect->endTimeOffset = MapNotices::Now() + 60;
        }
        Aim(EmpCannon);
        // The port is written straight into the client's map. The server knows nothing of it, so
        // it is the client alone that judges.
        aim->OnTargetChosen(*Get<WorldMapSystem>().WorldMapInfo().SetCapitalInfoToMapData(port, true, 1));
        PlayFor(0.1);
        EXPECT_EQ(aim->uiRoot->IsActive(), it.isChosen);
        // A target that is too strong stays chosen: the panel shows its own hint and the button is
        // locked. That is why its row has no text; LastHint is read only for targets that were
        // turned down.
        if (it.isChosen) {
            EXPECT_EQ(aim->confirmBtn->IsInteractable(), it.canFire);
            EXPECT_EQ(aim->hintRoot->IsActive(), !it.canFire);
        } else {
            EXPECT_EQ(LastHint(), it.hint);
        }
    }
}

TEST_F(WeaponAiming, TheBackKeyTakesTheTargetBackThenTheWeapon) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    WorldMapUiController& controller = *world.GetScenes().FindFirst<WorldMapUiController>();
    Windows().Show(UIName::WorldMapWeaponChooseTargetUI, false);
    // Here the controller opens its own panel, and not the one made by EnterMap, because the back
    // key goes through the controller's mode.
    controller.ShowWarWeaponTargetSelectUi(Get<WorldWeaponSystem>().GetWeaponInfo(EmpCannon));
    PlayFor(0.1);
    controller.WarWeaponTargetSelectUi()->OnTargetChosen(*TileAt(enemy));
    // The first press only drops the target: the mode goes on and the window for choosing is there
    // again. The second ends the mode and closes the window.
    for (const bool isAiming : {true, false}) {
        PlayFor(0.5);
        Windows().OnEscape();
        EXPECT_EQ(controller.IsWeaponTargetSelectMode(), isAiming);
        EXPECT_EQ(IsShown(UIName::WorldMapWeaponChooseTargetUI), isAiming);
    }
}

TEST_F(WeaponAiming, ATargetThatLeavesIsNotChosenAnyMore) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Aim(EmpCannon);
    aim->OnTargetChosen(*TileAt(enemy));
    PlayFor(0.5);
    EXPECT_FALSE(IsShown(UIName::WorldMapWeaponChooseTargetUI));
    // The port goes far away while it is the chosen target. The client has to notice by itself,
    // drop the target, remove the mark and let the player choose again.
    Standin::Kingdom::Of(server).MoveCapital(server.PlayerOf(901), 600, 700, {});
    PlayFor(1);
    EXPECT_FALSE(aim->uiRoot->IsActive());
    EXPECT_TRUE(IsShown(UIName::WorldMapWeaponChooseTargetUI));
    EXPECT_FALSE(IsMarked(enemy));
    // A confirmation that comes too late must not fire: the weapon can still be used afterwards.
    aim->OnTargetConfirm();
    PlayFor(0.5);
    EXPECT_TRUE(Get<WorldWeaponSystem>().GetWeaponInfo(EmpCannon)->CanUseNow());
}

TEST(WarWeaponTargetSelectUi, MeasuresFromEdgeToEdge) {
    struct Case {
        int target, port, targetSize, portSize, distance;
    };
    // A port at 10 with size 2 covers 10 and 11. A target at 12 touches it, so the distance is 0,
    // and at 13 one tile lies between. On the other side a target of size 3 at 7 covers 7 to 9 and
    // touches as well, while at 6 it ends at 8 and leaves tile 9 free.
    for (const auto& [target, port, targetSize, portSize, distance] :
         {Case{10, 10, 3, 2, 0}, {12, 10, 3, 2, 0}, {13, 10, 3, 2, 1}, {7, 10, 3, 2, 0}, {6, 10, 3, 2, 1}})
        EXPECT_EQ(WarWeaponTargetSelectUi::Distance(target, port, targetSize, portSize), distance) << target;
}

}  // namespace
