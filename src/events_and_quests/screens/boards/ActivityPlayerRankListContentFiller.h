#pragma once

#include <vector>

#include "ui/lists/RecordRows.h"

class ActivityPlayerRankListItem;
struct ActivityRankItemInfo;

/// The ranking of an activity, with the player's own place below it.
class ActivityPlayerRankListContentFiller : public Engine::Component {
public:
    /// Null for a player without a place.
    void SetData(const ActivityRankItemInfo* self, const std::vector<ActivityRankItemInfo>& ranking);
    /// Nothing is known yet.
    void Clear();

private:
    Engine::Field<ActivityPlayerRankListItem> ListItem{this, "ListItem"};
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};
    Engine::Field<ActivityPlayerRankListItem> SelfItemInfo{this, "SelfItemInfo"};
    Engine::Field<Engine::SceneObject> NoRankAlert{this, "NoRankAlert"};

    RecordRows _listData{ListScrollRect};
};
