#pragma once

#include <memory>

#include "engine/ui/Button.h"
#include "protocol/messages/Forward.h"

class PlayerPortraitIconUI;
class PlayerPositionInfo;
class SelfHelpItem;

/// A member of the alliance who wants help, with the button to give it.
class HelpListItem : public Engine::Component {
public:
    /// While the row is hidden it only keeps the request.
    void SetData(std::shared_ptr<Wire::GuildHelpSchedule> help);
    void OnClickHelp();

    void OnEnabled() override;

private:
    void Draw();

    Engine::Field<PlayerPortraitIconUI> PlayerHeadImage{this, "PlayerHeadImage"};
    Engine::Field<PlayerPositionInfo> PositionInfo{this, "PositionInfo"};
    Engine::Field<SelfHelpItem> HelpItemState{this, "HelpItemState"};
    Engine::Field<Engine::Button> HelpButton{this, "HelpButton", &HelpListItem::OnClickHelp};

    std::shared_ptr<Wire::GuildHelpSchedule> _helpInfo;
    bool _isInit = false;  ///< the request is drawn
};
