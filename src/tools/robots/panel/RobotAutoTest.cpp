#include "tools/robots/panel/RobotAutoTest.h"

#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/scenes/SceneManager.h"
#include "base/model/BuildingSystem.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/camera/MainSceneCameraController.h"
#include "base/scene/entry/MainSceneEntry.h"
#include "core/debug/DebugController.h"
#include "engine/device/Device.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/Scene.h"
#include "engine/ui/UiEvents.h"
#include "engine/view/Collider.h"
#include "player/system/PlayerSystem.h"
#include "resources/loading/LoadManager.h"
#include "tools/robots/core/RobotModule.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/sync/WorldMapSystem.h"

using Utility::Scene::SceneType;

ENGINE_COMPONENT(RobotAutoTest);

namespace {

constexpr std::array BuiltInScenes{"FirstScene", "InitialScene", "LoginScene"};
constexpr int WorldPlaces = 50, FarthestOffset = 15, LastTile = 1200;

void QuietTheLog() {
    static constexpr std::array silent{"Default", "Loading", "Network", "Audio", "Resource"};
    auto* const log =
        GameApp::Instance()->GetObject().GetInChildren<Utility::Log::DebugController>(Engine::Inactive::Include);
    if (!log) return;
    for (auto& setting : log->TagList()) {
        const std::string& tag = setting->tagName;
        const bool isSilent = std::ranges::count(silent, tag) > 0;
        if (isSilent) setting->visible->Warning = false;
        if (isSilent || tag == "EventSystem" || tag == "System") setting->visible->Info = false;
    }
    log->ShowLogChange();
}

Engine::Routine WhileTheSceneChanges() {
    while (SceneManager::Instance()->IsChangingScene()) co_await Engine::Seconds(1);
}

void ClickTheMiddleOfTheScreen() {
    const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    Engine::PointerEvent click;
    click.position = click.pressPosition = {float(screen.width / 2), float(screen.height / 2)};
    // No finger taps along with it, so the scene's objects must take it as they take a click in a window.
    click.pressHit.isInterface = true;
    const std::vector<Engine::PointerHit> hits = Engine::Service<Engine::UiEvents>().HitsAt(click.position);
    for (const Engine::PointerHit& hit : hits) {
        const std::string name = hit.object->Name();
        click.hit = hit;
        if (Engine::UiEvents::SendUp(hit.object, &Engine::PointerClickHandler::OnPointerClick, click))
            return Debug::Log("Click on " + name, LogTag::System);
    }
}

/// Ends early when a click has led out of the port.
Engine::Routine ClickEachSpace(Engine::Ref<MainSceneEntry> entry) {
    std::vector<Engine::Ref<BuildingSpace>> spaces;
    entry->SpaceController()->ForEachSpace([&spaces](BuildingSpace& space) { spaces.emplace_back(&space); });
    for (const Engine::Ref<BuildingSpace>& space : spaces) {
        if (!entry || !space) break;
        entry->cameraController->MoveTargetPositionToScreenCenterSmoothly(space->touchRange->GetTransform().Position());
        co_await Engine::Seconds(1);
        ClickTheMiddleOfTheScreen();
        if (!UIManager::Instance()->IsShow(UIName::VipDailyBonusUI)) continue;
        co_await Engine::Seconds(1);
        UIManager::Instance()->DestroyUI(UIName::VipDailyBonusUI);
    }
}

/// Where the scene has left the view of the map closed, each move of the camera would load the scene anew.
void OpenViewOfKingdom(WorldMapPosition home) {
    auto* const map = GetSubsystem<WorldMapSystem>();
    if (map && home.k != 0 && map->CurrentKingdom() != home.k) map->RequestWorldMapData(home);
}

int SomewhereNear(int coordinate) {
    return std::clamp(coordinate + int(RobotModuleBase::Random(2 * FarthestOffset)) - FarthestOffset, 0, LastTile);
}

}  // namespace

void RobotAutoTest::OnStart() {
    GetObject().SurviveSceneLoads();
    if (initSceneIndex >= 0)
        GetRuntime().GetScenes().Load(BuiltInScenes.at(std::size_t(initSceneIndex)), Engine::LoadScene::Alone);
}

float RobotAutoTest::RunSeconds() const {
    return _endedAfter.value_or(std::chrono::duration<float>(stopwatch.Elapsed()).count());
}

void RobotAutoTest::OnFrame() {
    const bool isSwitched = std::exchange(_enableAutoTestCache, enableAutoTest) != enableAutoTest;
    if (!_routine) {
        if (enableAutoTest)
            _routine = StartRoutine(DoAutoTest());
        else if (isSwitched)
            Debug::Log("Auto Test is stopped");
    } else if (RunSeconds() > testingSeconds) {
        Debug::Log("Testing Time is up, stop testing");
        std::exchange(_routine, {})->Stop();
    } else if ((RecheckTime -= GetRuntime().Time().delta) < 0) {
        RecheckTime = 1;
        RefreshRuntimeInfo();
    }
}

void RobotAutoTest::RefreshRuntimeInfo() {
    if (const LoadManager* const loads = LoadManager::Instance()) {
        LoadedTemplateCount = loads->TemplateCount();
        LoadedInstanceTypeCount = loads->LoadedInstanceTypeCount();
        LoadedAssetCount = loads->LoadedAssetCount();
        ReourceCount = loads->ResourceCount();
        LoadedInstanceTotalCount = loads->LoadedInstancePoolCount();
    }
    ElapsedTime = RunSeconds();
}

Engine::Routine RobotAutoTest::DoAutoTest() {
    stopwatch.Restart();
    _endedAfter.reset();
    co_await Engine::Seconds(5);
    while (!GameApp::IsInitialized()) co_await Engine::Seconds(1);
    if (auto tutorial = PropertyManager::Instance().GetProperty<bool>(PropertyKey::NewbieSwitch))
        tutorial->SetValue(false);
    GameApp::SetEnableErroCodeDisplay(false);
    QuietTheLog();

    for (AutoTestingData data; RunSeconds() < testingSeconds && enableAutoTest;) {
        data.current = SceneManager::Instance()->CurrentSceneType();
        if (data.current == SceneType::MainScene) co_await MainSceneAutoTest(data);
        if (data.current == SceneType::WorldScene) co_await WorldSceneAutoTest(data);
        co_await Engine::Seconds(1);
        if (data.next != SceneType::None && data.next != data.current)
            SceneManager::Instance()->LoadScene(std::exchange(data.next, SceneType::None));
    }
    _endedAfter = RunSeconds();
}

Engine::Routine RobotAutoTest::MainSceneAutoTest(AutoTestingData& data) {
    co_await WhileTheSceneChanges();
    const Engine::Ref<MainSceneEntry> entry = GetRuntime().GetScenes().FindFirst<MainSceneEntry>();
    // The controllers are waited for, and not their templates: those are not loaded again for a port that was kept.
    const auto isSetUp = [&entry] {
        return entry->SpaceController() && entry->AreaController() && GetSubsystem<BuildingSystem>();
    };
    while (entry && !isSetUp()) co_await Engine::Seconds(1);
    if (!entry) {
        co_await Engine::Seconds(1);
        co_return;
    }
    if (!std::exchange(unlockflag, true))
        Debug::LogFormat("Building Unlocked Areas: {0}", NeedSubsystem<BuildingSystem>().UnlockedAreaIds().size(),
                         LogTag::System);
    co_await ClickEachSpace(entry);
    data.next = SceneType::WorldScene;
}

Engine::Routine RobotAutoTest::WorldSceneAutoTest(AutoTestingData& data) {
    co_await WhileTheSceneChanges();
    // The scene that is being left counts as the current one, so a pass begins once more on the way out.
    if (SceneManager::Instance()->CurrentSceneType() != SceneType::WorldScene) {
        co_await Engine::Seconds(1);
        co_return;
    }
    for (int place = 0; place < WorldPlaces; ++place) {
        const PlayerSystem* const player = GetSubsystem<PlayerSystem>();
        if (!player) break;
        const WorldMapPosition home = player->PlayerPosition().Value();
        OpenViewOfKingdom(home);
        WorldSceneUtility::MoveCameraToWorldScenePosition({home.k, SomewhereNear(home.x), SomewhereNear(home.y)}, 1);
        co_await Engine::Seconds(1);
    }
    data.next = SceneType::MainScene;
}
