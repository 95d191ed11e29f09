#pragma once

#include "app/scenes/SceneType.h"
#include "core/types/Stopwatch.h"
#include "engine/loop/Routine.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

/// Soaks the game's own client while nobody watches: it clicks on every building of the port, looks at 50 places of the
/// world map, and begins again, in runs of a set length. A developer puts it into any scene.
class RobotAutoTest : public Engine::Component {
public:
    /// Of the scene to load at the start: the first, the initial or the login scene. Below 0 for none.
    Engine::Field<int> initSceneIndex{this, "initSceneIndex", -1};
    Engine::Field<float> testingSeconds{this, "testingSeconds"};
    /// Switched off during a run, it ends the test for good.
    Engine::Field<bool> enableAutoTest{this, "enableAutoTest"};

    // For the developer to watch; written once a second during a run.
    Engine::Field<int> LoadedTemplateCount{this, "LoadedTemplateCount"};
    Engine::Field<int> LoadedAssetCount{this, "LoadedAssetCount"};
    Engine::Field<int> LoadedInstanceTypeCount{this, "LoadedInstanceTypeCount"};
    Engine::Field<int> LoadedInstanceTotalCount{this, "LoadedInstanceTotalCount"};
    Engine::Field<int> ReourceCount{this, "ReourceCount"};
    Engine::Field<float> ElapsedTime{this, "ElapsedTime"};

    void OnStart() override;
    void OnFrame() override;

private:
    struct AutoTestingData {
        Utility::Scene::SceneType current{}, next{};
    };

    float RunSeconds() const;
    void RefreshRuntimeInfo();
    Engine::Routine DoAutoTest();
    Engine::Routine MainSceneAutoTest(AutoTestingData& data);
    Engine::Routine WorldSceneAutoTest(AutoTestingData& data);

    bool _enableAutoTestCache = false;
    std::optional<Engine::RoutineHandle> _routine;
    Core::Stopwatch stopwatch;
    std::optional<float> _endedAfter;  ///< seconds, once the run has ended by itself
    float RecheckTime = 1;
    bool unlockflag = false;  ///< the number of unlocked areas has been logged
};
