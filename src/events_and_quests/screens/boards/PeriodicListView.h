#pragma once

#include <vector>

#include "events/component/BaseComponent.h"
#include "events_and_quests/screens/boards/PeriodicItemInfo.h"
#include "ui/lists/RecordRows.h"

class PeriodicListItem;
class PeriodicQuestUpdateNotify;

/// The quests of a periodic activity: first those whose reward waits, last those that are done with.
class PeriodicListView : public BaseComponent {
public:
    /// The list stays where it is while it shows the same activity.
    void SetData(int id);

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    /// What ActivitySystem knows of the activity; nothing before it has asked.
    std::vector<PeriodicItemInfo> SortedList() const;
    void OnQuestUpdate(const PeriodicQuestUpdateNotify& event);

    Engine::Field<PeriodicListItem> ListItem{this, "ListItem"};
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};

    int _activityId = 0;
    RecordRows _listInfo{ListScrollRect};
};
