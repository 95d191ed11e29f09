#pragma once

#include <gmock/gmock.h>

#include "app/GameApp.h"
#include "app/subsystems/SystemManager.h"
#include "engine/assets/Assets.h"
#include "engine/view/Camera.h"
#include "player/system/PlayerSystem.h"
#include "render/effects/EffectWorld.h"
#include "services/audio/SoundWorld.h"
#include "tables/ContentTables.h"
#include "world/map/MapNotices.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/scene/tiles/WorldMapObject.h"
#include "world/sync/WorldMapSystemEvents.h"

/// The world map without the rest of its scene: what a test places there has its model, its label and its effects. The
/// camera sees the tiles around (100, 100).
class TileScene : public testing::Test {
protected:
    TileScene() {
        GameApp::SetInitialized(true);
        Utility::Time::TimeManager::Instance()->SetServerTime(1'800'000'000, 0, false);
        map.SetViewPort(100, 100);
        camera.GetTransform().SetPosition({102, 30, 102});
        camera.GetTransform().SetEulerAngles({90, 0, 0});

        Engine::SceneObject& hidden = Engine::SceneObject::Create("Hidden");
        hidden.SetActive(false);
        const auto scene = world.Service<Engine::Assets>().LoadNow<Engine::Template>("Scenes/WorldScene.template");
        entry = scene->Instantiate(&hidden).GetInChildren<WorldSceneEntry>(Engine::Inactive::Include);
        entry->worldMapInfo = &map;
        entry->dynamicObjectController->GetTransform().SetParent(nullptr);
        entry->uiController->GetTransform().SetParent(nullptr);
        Await(entry->uiController->StartRoutine(entry->uiController->Initialize()));
        Await(world.StartRoutine(world.effects.LoadEffectInfo()));
        world.complaints.clear();
    }
    void Await(const Engine::RoutineHandle& routine) {
        for (int frame = 0; frame < 100'000 && routine.IsRunning(); ++frame) world.Step(0.01);
        ASSERT_FALSE(routine.IsRunning()) << testing::PrintToString(world.complaints);
    }

    // Places the thing that the notice tells of, alone or as a part of a whole view. Answers what shows it.
    WorldMapObject* Hear(const CapitalTileInfo::Notice& notice, bool isAlone = true) {
        return Show(map.SetCapitalInfoToMapData(notice, isAlone, ++_stamp));
    }
    WorldMapObject* Hear(const ResourceTileInfo::Notice& notice, bool isAlone = true) {
        return Show(map.SetResourceTileInfoToMapData(notice, isAlone, ++_stamp));
    }
    WorldMapObject* Hear(const AlienTileInfo::Notice& notice, bool isAlone = true) {
        return Show(map.SetAlienInfoToMap(notice, isAlone, ++_stamp));
    }
    WorldMapObject* Hear(const GuildBuildingTileInfo::Notice& notice, bool isAlone = true) {
        return Show(map.SetGuildBuildingInfoToMap(notice, isAlone, ++_stamp));
    }
    void Remove(std::uint64_t id) { map.ClearAreaObjId(id, true, TileInfo::ClearType::Normal); }
    void Play(double seconds) { world.Skip(seconds, 0.05); }
    /// From now on there is a player.
    void Enter(const std::string& name, const WorldMapPosition& home = {}) {
        const auto player = std::make_shared<PlayerSystem>();
        Subsystems::SystemManager::Instance()->Attach(player);
        const_cast<PlayerSystem::Field<std::string>&>(player->PlayerName()).SetValue(name);
        const_cast<PlayerSystem::Field<WorldMapPosition>&>(player->PlayerPosition()).SetValue(home);
    }

    /// The names of the effects that play, in alphabetical order.
    std::vector<std::string> Effects() {
        std::vector<std::string> names;
        for (const EffectRoot* const effect : world.Shown()) names.push_back(effect->GetObject().Name());
        std::ranges::sort(names);
        return names;
    }
    /// Of the model that is shown; empty without one.
    static std::string ModelOf(const WorldMapObject* object) {
        return object && object->CurrentObject() ? object->CurrentObject()->Name() : "";
    }
    /// The only label of this class that is seen; null without one.
    template <class Label>
    Label* LabelOf() {
        const auto labels = world.GetScenes().FindAll<Label>();
        EXPECT_LE(labels.size(), 1u);
        return labels.empty() ? nullptr : labels.front();
    }

    TableManager::ContentTables tables;
    Utility::Audio::WithSound<EffectWorld> world;
    MapInfo map{KingdomLength, 40};
    WorldSceneEntry* entry = nullptr;
    Engine::Camera& camera = Engine::SceneObject::Create("Camera").Add<Engine::Camera>();

private:
    WorldMapObject* Show(TileInfo* tile) {
        auto update = KindomMapTileInfoUpdateEvent::Allocate(true);
        update->AddUpdatTile(tile);
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(update), true);
        return tile ? entry->dynamicObjectController->GetWorldMapObject(tile->X(), tile->Y()) : nullptr;
    }

    std::int64_t _stamp = 0;
};
