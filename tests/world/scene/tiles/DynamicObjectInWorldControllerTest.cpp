/*
 * Checks how map tiles get scene objects from a pool, lose them and have their models shown again.
 * The fixture builds a small layer by hand, with a template object carrying two RecordedKind
 * components that note each show and clear in one shared record. Tiles are placed in the map and
 * announced by an event; later changes to a tile that already has an object reach it without
 * another announcement. As a model appears one frame after it is asked for, tests step the world
 * before they read the record.
 */
#include "world/scene/tiles/DynamicObjectInWorldController.h"

#include "alliance/GuildChangeEvents.h"
#include "engine/view/Camera.h"
#include "events/catalogue/GuildRelationEvents.h"
#include "render/effects/EffectPlayer.h"
#include "resources/loading/LoadManager.h"
#include "world/map/MapWorld.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/tiles/WorldMapCollisionObject.h"
#include "world/scene/tiles/WorldMapObject.h"
#include "world/scene/tiles/WorldMapTileKind.h"
#include "world/sync/WorldMapSystemEvents.h"

namespace {

using Engine::SceneObject;
using testing::ElementsAre;
using testing::IsEmpty;
using TileType = TileInfo::TileType;

/// Shows a model one frame after it was asked to.
class RecordedKind : public WorldMapTileKind {
public:
    Engine::Field<TileType> type{this, "type"};
    static inline std::vector<std::string> record;

    bool IsKindOf(const TileInfo& tile) const override { return tile.CurrentTileType() == type; }
    Engine::Routine UpdateInfo(const TileInfo& tile) override {
        // Copied before the wait, because the tile is a reference and may hold something else a
        // frame later.
        const std::uint64_t id = tile.AreaObjId;
        // Stays true until the model is there, so an update stopped during the wait leaves the
        // kind marked as unfinished.
        IsDirty = true;
        co_await Engine::NextFrame();
        worldMapObject->CreateMainMesh(type == TileType::Capital ? "Port" : "Field");
        // Written after the wait, so an update that was cut short or replaced leaves no entry.
        record.push_back("show " + std::to_string(id));
        IsDirty = false;
        _isShown = true;
    }
    void Clear() override {
        // The exchange makes repeated calls harmless: a clear is noted once for a model that was
        // shown, and not at all before that.
        if (std::exchange(_isShown, false)) record.push_back("clear " + Core::EnumText(type.Get()));
        IsDirty = false;
    }
    void DoBecameVisible() override {}
    void DoBecameInvisible() override {}
    void OnClick() override {}
    void ShowShortCutUi() override {}
    void HideShortCutUi() override {}

private:
    bool _isShown = false;
};
ENGINE_COMPONENT(RecordedKind);

class TileObjectsTest : public MapWorld {
protected:
    TileObjectsTest() {
        // The record is static and would otherwise carry entries over from the test before.
        RecordedKind::record.clear();
        // Both names that UpdateInfo asks for must be preloaded, as the models come from here and
        // not from real resources.
        for (const char* const model : {"Port", "Field"})
            Utility::Resource::LoadManager::Instance()->AddPreloadedTemplate(
                model, world.Service<Engine::Templates>().Read(R"({"name": "Model"})", model),
                Utility::Resource::KeepUntil::Unloaded);
        map.SetViewPort(100, 100);
        entry.dynamicObjectController = &layer;

        // The template lies below the layer, which is still inactive, so it is not active itself
        // while its parts are being connected.
        SceneObject& original = SceneObject::Create("TileObject", &layer.GetObject());
        auto& object = original.Add<WorldMapObject>();
        // Both kinds sit on the same object and differ in their type; the tile's type decides
        // which of them applies.
        const auto addKind = [&](TileType type) {
            auto& kind = original.Add<RecordedKind>();
            kind.worldMapObject = &object;
            kind.type = type;
            return &kind;
        };
        object.capitalObject = addKind(TileType::Capital);
        object.rssTileObject = addKind(TileType::ResourceTile);
        layer.worldSceneEntry = &entry;
        // Objects in use hang below a node of their own, so a test can cover them by deactivating
        // it while the layer itself stays active.
        layer.root = &SceneObject::Create("Objects", &layer.GetObject()).GetTransform();
        layer.tempObj = &object;
        // Every 2 seconds, objects more than 10 tiles from the camera are taken back.
        layer.autoRecycleInterval = 2;
        layer.autoRecycleRange = 10;
        // Comes last, when every reference the layer needs at its start is set.
        layer.GetObject().SetActive(true);
    }
    // Deactivated before a component is added, so the constructor can fill in the fields before
    // anything runs.
    static SceneObject& Hidden(const char* name) {
        SceneObject& object = SceneObject::Create(name);
        object.SetActive(false);
        return object;
    }

    // Changes the map alone. A tile that has no object yet also needs Announce to get one.
    TileInfo* PlaceCapital(std::uint64_t id, int x, int y) {
        return map.SetCapitalInfoToMapData(MapNotices::Capital(id, x, y), true, 1);
    }
    TileInfo* PlaceField(std::uint64_t id, int x, int y) {
        return map.SetResourceTileInfoToMapData(MapNotices::Field(id, x, y), true, 1);
    }
    void Announce(std::initializer_list<TileInfo*> tiles) {
        auto update = KindomMapTileInfoUpdateEvent::Allocate(true);
        for (TileInfo* const tile : tiles) update->AddUpdatTile(tile);
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(update), true);
    }
    // Takes the entries out, so each call tells what happened since the one before; a bare call
    // discards them.
    static std::vector<std::string> Record() { return std::exchange(RecordedKind::record, {}); }

    MapInfo map{KingdomLength, 40};
    WorldSceneEntry& entry = Hidden("Entry").Add<WorldSceneEntry>();
    DynamicObjectInWorldController& layer = Hidden("Tiles").Add<DynamicObjectInWorldController>();
};

TEST_F(TileObjectsTest, EachTileHasOneObjectWhichIsLentAgain) {
    TileInfo* const port = PlaceCapital(1, 100, 100);
    // The same tile twice and a null in one event: the first must not get two objects and the null
    // must be passed over, which leaves two.
    Announce({port, port, PlaceField(2, 105, 100), nullptr});
    EXPECT_EQ(layer.AllUsingObject().size(), 2u);
    WorldMapObject* const first = layer.GetWorldMapObject(100, 100);
    ASSERT_NE(first, nullptr);
    // The port starts at 100 and is two tiles wide, so its middle is 100 + 2 / 2 = 101.
    EXPECT_EQ(first->GetTransform().Position(), Engine::Vector3(101, 0, 101)) << "the middle of 2 x 2 tiles";

    map.ClearAreaObjId(1, true, TileInfo::ClearType::Normal);
    EXPECT_EQ(layer.GetWorldMapObject(100, 100), nullptr);
    EXPECT_FALSE(first->GetObject().IsActive());
    Announce({PlaceField(3, 110, 100)});
    // The object freed by clearing the port is used again, though the new tile lies elsewhere and
    // is of another type.
    EXPECT_EQ(layer.GetWorldMapObject(110, 100), first);

    // Switching the layer off returns all objects and separates them from their tiles.
    layer.GetObject().SetActive(false);
    EXPECT_THAT(layer.AllUsingObject(), IsEmpty());
    EXPECT_FALSE(first->TileInfo());
}

TEST_F(TileObjectsTest, WhatTheCameraLeavesBehindComesBack) {
    auto& camera = SceneObject::Create("Camera").Add<WorldMapCameraController>();
    camera.mainCamera = camera.GetObject().Add<Engine::Camera>();
    camera.cameraTranslateTransform = camera.GetTransform();
    camera.GetTransform().SetPosition({100.5f, 20, 100.5f});
    // Looking straight down, the camera sees the spot right below it, so its position decides
    // which tile is in the middle: 100, 100.
    camera.GetTransform().SetEulerAngles({90, 0, 0});
    layer.worldMapCameraController = &camera;
    Announce({PlaceField(1, 110, 100), PlaceField(2, 111, 100)});
    // One second is less than the interval of 2, so both objects are still there.
    world.Step(1);
    EXPECT_EQ(layer.AllUsingObject().size(), 2u);
    // Now 2.5 seconds have passed. Tile 110 is 10 tiles from tile 100 and stays; tile 111 is 11
    // away and goes.
    world.Step(1.5);
    EXPECT_NE(layer.GetWorldMapObject(110, 100), nullptr) << "just in reach";
    EXPECT_EQ(layer.GetWorldMapObject(111, 100), nullptr);

    // The server may not have heard that the camera was away, and shows nothing twice.
    entry.worldMapInfo = &map;
    // The middle moves to tile 101, which brings tile 111 within 10 again. No event is sent: the
    // layer has to find the tile in the map by itself.
    camera.GetTransform().SetPosition({101.5f, 20, 100.5f});
    world.Step(2.5);
    EXPECT_NE(layer.GetWorldMapObject(111, 100), nullptr);
    EXPECT_FALSE(map.GetTileInfoAt(111, 100)->UpdateFromNotify) << "it is no news";
}

TEST_F(TileObjectsTest, AModelThatServedElsewhereStandsOnTheTile) {
    auto& loader = *Utility::Resource::LoadManager::Instance();
    Engine::SceneObject* const model = loader.InstantiateFromPreloadTemplate("Port");
    // Leaves the model shifted and turned before it is returned, as an earlier user might.
    model->GetTransform().SetLocalPosition({5, 0, 5});
    model->GetTransform().SetLocalEulerAngles({0, 90, 0});
    loader.Recycle(model);
    world.Step();
    Announce({PlaceCapital(1, 100, 100)});
    world.Step();
    WorldMapObject& object = *layer.GetWorldMapObject(100, 100);
    // Must be the very same model, otherwise the checks of position and rotation would say nothing
    // about a used one.
    ASSERT_EQ(object.CurrentObject(), model);
    EXPECT_EQ(model->GetTransform().Position(), object.GetTransform().Position());
    EXPECT_EQ(model->GetTransform().LocalRotation(), Engine::Quaternion());
}

TEST_F(TileObjectsTest, AnotherKindTakesThePlaceOfTheOneBefore) {
    Announce({PlaceCapital(1, 100, 100)});
    EXPECT_THAT(Record(), IsEmpty());
    PlaceCapital(1, 100, 100);  // begins anew
    world.Step();
    // Two updates were begun but one show is noted: the second replaced the first during its wait.
    EXPECT_THAT(Record(), ElementsAre("show 1"));
    WorldMapObject& object = *layer.GetWorldMapObject(100, 100);
    // A Ref and not a plain pointer, as it is asked further down whether the model still exists.
    const Engine::Ref<SceneObject> model = object.CurrentObject();
    ASSERT_TRUE(model);
    // A tap hits the collision object, which has to lead back to the object of the tile.
    EXPECT_EQ(object.CollisionObject()->worldMapObject, &object);
    PlaceCapital(1, 100, 100);
    world.Step();
    EXPECT_EQ(object.CurrentObject(), model) << "the same model stays";

    Record();
    PlaceField(2, 100, 100);
    world.Step();
    // The order matters: the old kind gives up its model before the new one shows its own on the
    // same object.
    EXPECT_THAT(Record(), ElementsAre("clear Capital", "show 2"));
    EXPECT_FALSE(model) << "it went back to the loader";
    EXPECT_EQ(layer.GetWorldMapObject(100, 100), &object);
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(TileObjectsTest, ItIsShownAnewWhenThePlayersAllianceChanges) {
    Announce({PlaceCapital(1, 100, 100)});
    world.Step();
    auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
    for (const auto& change : std::initializer_list<std::function<void()>>{
             [&bus] { bus.SendEvent(RelationChangeEvent::Allocate(nullptr), true); },
             [&bus] { bus.SendEvent(GuildJoinInfoResponseEvent::Allocate({}, nullptr), true); },
             [&bus] { bus.SendEvent(LevelGuildEvent::Allocate(), true); }}) {
        // Drops what the start or the previous change noted, so exactly one new show must come
        // from each event.
        Record();
        change();
        world.Step();
        EXPECT_THAT(Record(), ElementsAre("show 1"));
    }
}

TEST_F(TileObjectsTest, WhatChangesWhileTheMapIsCoveredIsShownAfterwards) {
    Announce({PlaceCapital(1, 100, 100)});
    world.Step();
    Record();
    SceneObject& covered = layer.root->GetObject();
    // With the root inactive no update can run, so the changes below have to be remembered until
    // it is active again.
    covered.SetActive(false);
    PlaceCapital(1, 100, 100);
    PlaceField(2, 105, 100);
    Announce({map.GetTileInfoAt(105, 100)});
    world.Step();
    EXPECT_THAT(Record(), IsEmpty());
    covered.SetActive(true);
    world.Step();
    // The two objects are updated independently, so their order is left open.
    EXPECT_THAT(Record(), testing::UnorderedElementsAre("show 1", "show 2"));

    // An update that is cut short begins again.
    PlaceCapital(1, 100, 100);
    // Interrupts the update within its one frame of waiting, before anything is noted; the single
    // entry at the end comes from the fresh start.
    covered.SetActive(false);
    world.Step();
    covered.SetActive(true);
    world.Step();
    EXPECT_THAT(Record(), ElementsAre("show 1"));
}

}  // namespace
