#pragma once

#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Store.h"

class ActivityInfoBind;
class ActivityListInfo;

/// The activities that are announced, running or ending. Notices change the records in place; a list or a notice of new
/// ones replaces them. One that the tables lack is kept, but has neither a bind nor a row in the lists.
class ActivityInfos {
public:
    using Record = std::shared_ptr<Wire::ClientActivityInfo>;
    using Binds = std::vector<std::shared_ptr<ActivityInfoBind>>;
    using Rows = std::vector<std::shared_ptr<ActivityListInfo>>;

    /// Whether it is meant for a later version of the client.
    static bool IsTooNew(const Wire::ClientActivityInfo& activity);

    const Core::OrderedMap<int, Record>& All() const { return _activityMap; }
    // Null when there is none.
    Record Get(int id) const;
    std::shared_ptr<ActivityInfoBind> TryGetActivityInfoBind(int id) const;
    /// Fills the list anew, without nested ones; answers whether there are any.
    bool Get(std::vector<Record>& list, EActivityType type) const;
    /// Appends new rows, of this status or of any, without nested ones; answers whether the list holds any.
    bool GetActivityList(Rows& list, std::optional<Wire::EClientActivityStatus> status = {}) const;
    /// Appends them; false when the activity is no parent.
    bool GetNestedActivityList(int parentId, Binds& list) const;
    /// By parent, in the order of their arrival. One that has closed stays until its parent does.
    const Core::OrderedMap<int, Binds>& NestedActivities() const { return _nestedActivityMap; }

    // For ActivitySystem.
    void Load(const Wire::MSG_GS2CL_ACTIVITY_LOAD_ACTIVITY_LIST_RESPONSE& response);
    void Load(const Wire::MSG_GS2CL_ACTIVITY_NEW_ACTIVITY_NOTIFY& notify);
    void Load(const Wire::MSG_GS2CL_ACTIVITY_STATUS_CHANGED_NOTIFY& notify);
    void Load(const Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERSONAL_SCORE_NOTIFY& notify);

private:
    /// In the place of an earlier one of its id, also below its parent.
    void Store(const Record& activity);
    void Remove(int id);

    Core::OrderedMap<int, Record> _activityMap;
    std::set<int> _childrenActivityIds;
    Core::OrderedMap<int, std::shared_ptr<ActivityInfoBind>> _dicIdToInfoBind;
    Core::OrderedMap<int, Binds> _nestedActivityMap;
};
