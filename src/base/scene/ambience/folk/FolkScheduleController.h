/*
 * Declares the component that ties schedule ids to the objects lent out for them. Schedule events
 * come in through one handler, and construction, ship manufacture and ship repair each have a
 * check that takes the id and a flag for removal. Sites whose building is still missing are kept
 * apart from the bindings until they can be served.
 */
#pragma once

#include <map>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "base/scene/ambience/folk/FolkTypes.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "jobs/schedules/ScheduleListEvents.h"

class BuildingSpace;
class BuildingSpaceController;

/// Lends the nodes of a building to the walkers for as long as a job runs there: building, making ships, repairing
/// them.
class FolkScheduleController : public BaseComponent {
public:
    Engine::Field<BuildingSpaceController> _spaceController{this, "_spaceController", Engine::Unset::StaysEmpty};

    void OnCreated() override;
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    // Equality compares both members, so one object bound for two areas counts as two entries.
    struct FolkBindInfo {
        Engine::Object::Id instanceId;
        FolkArea area;
        friend bool operator==(const FolkBindInfo&, const FolkBindInfo&) = default;
    };
    /// A job at a space whose building is not there yet.
    struct Site {
        int scheduleId;
        // Does not own the space; the reference can turn null while the site waits, so test it
        // before use.
        Engine::Ref<BuildingSpace> space;
        FolkArea area;
    };

    void CheckAllSchedules();
    void CheckSchedule(ScheduleListChangeEvent::ActionType action, int scheduleType, int scheduleId);
    void CheckConstruction(int scheduleId, bool isRemove);
    void CheckManufactureShip(int scheduleId, bool isRemove);
    void CheckFixShip(int scheduleId, bool isRemove);
    void Register(int scheduleId, int spaceId, FolkArea area);
    void Unregister(int scheduleId);
    void RegisterLoadedSites();

    void OnScheduleListChanged(const ScheduleListChangeEvent& event);
    void OnSceneChanged(bool isSuccess, Utility::Scene::SceneType from, Utility::Scene::SceneType to,
                        const Utility::Scene::SceneBundle& bundle);

    // One schedule can hold several bindings under its id, so ending it concerns the whole list.
    std::map<int, std::vector<FolkBindInfo>> _dicSId2BindInfoList;
    std::vector<Site> _waitingSites;
    Utility::Scene::ChangeSceneListener _changeSceneListener;
};
