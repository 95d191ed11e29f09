#pragma once

#include <gmock/gmock.h>

#include "app/commands/PmSystem.h"
#include "base/model/BuildingSystem.h"
#include "base/model/MainUIEvents.h"
#include "base/scene/buildings/BuildingModelLoader.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/BuildingStateController.h"
#include "base/scene/camera/MainSceneCameraController.h"
#include "base/scene/entry/MainSceneEntry.h"
#include "core/types/Format.h"
#include "engine/input/Hand.h"
#include "engine/view/Camera.h"
#include "engine/view/Collider.h"
#include "startup/WholeClient.h"
#include "tutorial/NewbieManager.h"
#include "ui/windows/UIManager.h"

/// The whole client in its home port, without the tutorial's lessons, played through the camera.
class PortScene : public WholeClient {
protected:
    /// Arrives, and waits until the opening is over and all buildings stand.
    void Enter() {
        ArriveAtOpening();
        ASSERT_TRUE(PlayUntil([] { return Windows().UICamera()->IsEnabled(); }));
        PlayFor(1.5);
    }
    void ArriveAtOpening() {
        Arrive();
        NewbieManager::Instance()->lockShow = true;
    }
    void PlayFor(double seconds) {
        PlayUntil([] { return false; }, seconds);
    }

    /// Of a game master: "pm addattr gold 500".
    void Command(const std::string& line) {
        Get<PmSystem>().ProcessCommand(line);
        PlayFor(0.5);
    }
    void SetLevel(int spaceId, int level) { Command(Core::Format("pm setcitybuildinglevel {0} {1}", spaceId, level)); }
    void GoTo(SceneType scene, Utility::Scene::SceneBundle bundle = nullptr) {
        ASSERT_TRUE(Utility::Scene::SceneManager::Instance()->LoadScene(scene, std::move(bundle)));
        ASSERT_TRUE(PlayUntil([scene] { return IsIn(scene); }));
    }
    /// From now on the list gets each such event's word on the HUD.
    const std::vector<bool>& RecordHud() {
        const auto list = std::make_shared<std::vector<bool>>();
        CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<MainUIActiveEvent>(
            [list](const MainUIActiveEvent& event) { list->push_back(event.Active); });
        return *list;
    }

    static Utility::UI::UIManager& Windows() { return *Utility::UI::UIManager::Instance(); }
    /// Also while the port is hidden.
    MainSceneEntry& Entry() {
        if (const Engine::Scene* const scene = world.GetScenes().Find("MainScene"))
            for (const Engine::Transform* root : scene->Roots())
                if (auto* const entry = root->GetObject().GetInChildren<MainSceneEntry>(Engine::Inactive::Include))
                    return *entry;
        throw std::logic_error("The home port is not loaded");
    }
    MainSceneCameraController& Rig() { return *Entry().cameraController; }
    BuildingSpace& Space(int id) { return *Entry().SpaceController()->GetBuildingSpace(id); }
    /// Of the model that is shown on the space; nothing without one.
    std::optional<BuildingState> StateOf(int spaceId) {
        const Engine::SceneObject* const model = Space(spaceId).buildingModelLoader->LoadedObj();
        if (!model || !model->IsActive()) return std::nullopt;
        return model->Get<BuildingStateController>()->CurrentState();
    }

    Engine::Vector2 OnScreen(const Engine::Vector3& point) {
        const Engine::Vector3 seen = Rig().mainCamera->WorldToScreenPoint(point);
        return {seen.x, seen.y};
    }
    bool IsCentred(const Engine::Vector3& point) {
        const Engine::Vector3 seen = Rig().mainCamera->WorldToViewportPoint(point);
        return std::abs(seen.x - 0.5f) < 0.02f && std::abs(seen.y - 0.5f) < 0.02f;
    }
    Engine::Vector3 PlaceOf(int spaceId) { return Space(spaceId).touchRange->GetTransform().Position(); }
    /// Brings the point of the scene to the middle of the screen, and taps it there.
    void TapAt(const Engine::Vector3& point) {
        Rig().MoveTargetPositionToScreenCenter(point);
        world.Step();
        Engine::Hand mouse;
        mouse.Press(OnScreen(point));
        world.Step();
        mouse.Lift(OnScreen(point));
        PlayFor(0.2);
    }
    void TapSpace(int id) { TapAt(PlaceOf(id)); }
};
