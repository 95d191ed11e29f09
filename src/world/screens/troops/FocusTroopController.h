/*
 * Pairs each troop that is out with its amount, its display content and its schedule in a
 * FocusTroopInfo. FocusTroopProgress::UpdateView takes such a record and keeps shared pointers to
 * the troop and the schedule.
 */
#pragma once

#include <memory>

#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"
#include "world/fleets/FleetSystem.h"

class FocusTroopDetail;
class FocusTroopProgress;
class ScheduleInfoBind;

/// The player's troops that are out, as the command centre lists them.
class FocusTroopController : public BaseComponent {
public:
    struct FocusTroopInfo {
        std::int64_t amount = 0;  ///< of ships
        std::shared_ptr<Troop> troop;
        TroopContent troopContent;
        // May be null: FocusTroopProgress then leaves its time and slider alone.
        std::shared_ptr<ScheduleInfoBind> scheduleInfo;
    };

    void Refresh();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    Engine::Field<FocusTroopProgress> itemTemplate{this, "itemTemplate"};
    Engine::Field<Engine::SceneObject> _emptyHintGo{this, "_emptyHintGo"};
    Engine::Field<FocusTroopDetail> _detail{this, "_detail"};

    RecordRows _listTroopInfo;
};
