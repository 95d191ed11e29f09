#pragma once

#include "events_and_quests/activities/ActivityTypes.h"
#include "ui/lists/RecordRows.h"

class SevenDaysListItem;

/// The quests of one day of the seven-day event, those whose reward waits first. Once the event is over, a notice takes
/// their place.
class SevenDaysListView : public Engine::Component {
public:
    void Init(int day, ActivityStatus status);
    /// A quest may have been done meanwhile.
    void UpdateRows();
    void UpdateStatus(ActivityStatus status);

private:
    void ShowEnd();

    Engine::Field<SevenDaysListItem> ListItem{this, "ListItem"};
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};
    Engine::Field<Engine::SceneObject> FinishAlert{this, "FinishAlert"};

    RecordRows _rows{ListScrollRect};
};
