#pragma once

#include <memory>
#include <string>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"

class ListScrollRect;
class WorldBuildingReinforcePlayerItem;

/// Lists the members who have sent the player reinforcements.
class ReinforceUnitList : public Engine::Component {
public:
    /// Gets the name of the one whose row was tapped.
    Engine::Callback<void(const std::string&)> onClick;

    /// The list stays where it is.
    void InitView(const std::vector<std::shared_ptr<Wire::ReinforcementPacket>>& troops);

private:
    Engine::Field<ListScrollRect> scrollView{this, "scrollView"};
    Engine::Field<WorldBuildingReinforcePlayerItem> reinforceItemTemplate{this, "reinforceItemTemplate"};

    RecordRows _reinforceInfos{scrollView};
};
