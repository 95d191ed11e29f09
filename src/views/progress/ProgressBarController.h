#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"
#include "views/progress/ProgressBarItem.h"

class FleetSystem;
class ScheduleSystem;

/// Lists the player's troops and rallies on the world map. The list can be folded up.
class ProgressBarController : public BaseComponent {
public:
    NESTED_NAMED_ENUM(PrgressBarState, Show = 0, Hide = 1);

    void OnClickShow();
    void OnClickHide();
    /// Throws std::out_of_range for any other state.
    void ShowState(PrgressBarState state);

    /// Reads anew which troops there are.
    void RefreshSchedule();

    void OnCreated() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void UpdateRow(ProgressBarItem& row, const std::shared_ptr<ScheduleInfoBind>& schedule);

    Engine::Field<ProgressBarItem> scheduleItemTemplate{this, "scheduleItemTemplate"};
    Engine::Field<Engine::SceneObject> showObj{this, "showObj"};
    Engine::Field<Engine::SceneObject> hideObj{this, "hideObj"};
    Engine::Field<Engine::SceneObject> newIconRoot{this, "newIconRoot"};
    Engine::Field<Engine::Text> newText{this, "newText"};
    Engine::Field<Engine::SceneObject> scrollRect{this, "scrollRect"};

    Engine::Ref<FleetSystem> _fleetSystem;
    Engine::Ref<ScheduleSystem> _scheduleSystem;
    RecordRows _rows;
    bool _isDue = false;  ///< troops have come or gone since the last refresh
};
