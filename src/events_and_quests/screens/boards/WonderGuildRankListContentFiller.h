/*
 * Declares the list of alliances that ActivityWonderRankUI fills from each answer.
 */
#pragma once

#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"

class WonderGuildRankListItem;
namespace ProtocolDefine {
enum class EClientActivityStatus : std::int32_t;
}

/// The alliances that build a wonder.
class WonderGuildRankListContentFiller : public Engine::Component {
public:
    // The ranking must come sorted, best first, because ranks are counted from its order. The
    // status is stored in each row.
    void SetData(int buildingId, const std::vector<std::shared_ptr<Wire::WonderRankInfo>>& ranking,
                 ProtocolDefine::EClientActivityStatus status);
    void UpdateButtonView();
    /// Nobody builds it.
    void SetNothing();
    /// Nothing is known yet.
    void Clear();

private:
    Engine::Field<WonderGuildRankListItem> ListItem{this, "ListItem"};
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};
    Engine::Field<Engine::SceneObject> EmptyAlert{this, "EmptyAlert"};

    // Initialised from ListScrollRect, so it must stay declared after it.
    RecordRows _listData{ListScrollRect};
};
