#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/types/EnumNames.h"
#include "engine/motion/Tween.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "jobs/MainScheduleEvent.h"
#include "ui/lists/RecordRows.h"
#include "ui/time/Ticker.h"

class BaseScheduleInfo;
class MainScheduleItemUI;
class MainScheduleTitleUI;
class MainScheduleToggleUI;
class ScheduleSystem;
enum class EScheduleType : std::int32_t;
enum class MainScheduleTitle : int;

/// The main HUD's list of the player's timed jobs, and of all that stands idle and could have one. It shows one
/// category at a time, and slides out to the left while it is hidden.
class MainScheduleUI : public BaseComponent {
public:
    using Requires = Engine::Companions<Engine::RectTransform>;

    /// The type is a ShowScheduleType. One without lines opens the first in its place.
    void ShowSchedule(int type, bool animation);
    /// Reads anew what there is to show.
    void Refresh();

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override { UnregisterAllEvent(); }

private:
    using Line = std::shared_ptr<BaseScheduleInfo>;

    template <class... Events>
    void ListenToChanges();
    static ShowScheduleType GetShowScheduleTypeByScheduleTitle(MainScheduleTitle title);
    bool HasSchedule(ShowScheduleType type) const;
    /// Makes it the open category, or the first if it has no lines.
    void CheckScheduleExist(int type);
    static bool IsIdleType(EScheduleType type);

    // These collect the lines.
    void RefreshSchedule();
    void AddMainScheduleInfo(MainScheduleTitle title, Line line);
    void AddIdleLines(const ScheduleSystem& schedules);
    void AddRunningJobs(const ScheduleSystem& schedules);
    void AddShipyards(const ScheduleSystem& schedules);
    void AddTroops(ScheduleSystem& schedules);
    void OnGateScheduleChanged();
    void RefreshGoldenQuest();

    // These show them.
    void RefreshUI();
    void ShowScheduleDict();
    void RefreshHint();
    void RefreshToggle();
    void RefreshBadges();
    void RefreshGrowSchedule();
    MainScheduleToggleUI& Toggle(ShowScheduleType type) const { return *Toggles[std::size_t(type)]; }

    Engine::Field<ListScrollRect> RowList{this, "RowList"};
    Engine::Field<MainScheduleTitleUI> TitleUI{this, "TitleUI"};
    Engine::Field<MainScheduleItemUI> ItemUI{this, "ItemUI"};
    Engine::FieldList<MainScheduleToggleUI> Toggles{this, "Toggles", 4};  ///< by ShowScheduleType

    RecordRows _rows{RowList};
    std::map<MainScheduleTitle, std::vector<Line>> _scheduleDict;
    ShowScheduleType _curScheduleType = ShowScheduleType::Growing;
    bool _anyFreeTime = false;  ///< a job is there that the player's free time may end
    Ticker _ticker{1};
    bool _isDue = false;  ///< something has changed since the last refresh
    Engine::Tween _scheduleTweener;
};
