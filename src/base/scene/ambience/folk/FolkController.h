#pragma once

#include <cstdint>

#include "app/scenes/ChangeScene.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class EventWorkingPolicyChange;
class OnSpaceInfoChanged;
class ScheduleListChangeEvent;
enum class WorkingPolicy : std::int32_t;

/// Decides how many walkers there are and where they work: one for each start point once the port has its metal plant,
/// in the areas that follow from the policy of the works bureau and the jobs that run. It publishes WorkerSpeedUp.
class FolkController : public BaseComponent {
public:
    Engine::FieldList<Engine::Transform> _startPoints{this, "_startPoints"};

    void OnCreated() override;
    void OnStart() override;

protected:
    void OnDestroyFromBase() override;

private:
    Engine::Routine Begin();
    void AllocateFolks();
    void RefreshState();
    void CheckSchedule();
    void CheckAttr();
    void StopWaitingForPlant();

    void OnPolicyChanged(const EventWorkingPolicyChange& event);
    void OnScheduleListChange(const ScheduleListChangeEvent& event);
    void OnScheduleListInitialized();
    void OnSpaceInfoChanged(const ::OnSpaceInfoChanged& event);
    void OnSceneChanged(bool isSuccess, Utility::Scene::SceneType from, Utility::Scene::SceneType to,
                        const Utility::Scene::SceneBundle& bundle);

    bool _checkSchedule = false;  ///< the areas depend on the jobs
    WorkingPolicy _policy{};
    Counted<EventListener> _buildingListener;  ///< while the plant is missing
    CommonUtility::EventSystem::SubscribableField<bool> _isSpeedUp;
    Utility::Scene::ChangeSceneListener _changeSceneListener;
    Engine::RoutineHandle _beginning;
};
