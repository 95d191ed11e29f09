#pragma once

#include <memory>

#include "protocol/messages/Forward.h"
#include "ui/binding/InvokeEvents.h"

/// One reinforcement by the name of its sender and its power.
class ReinforceEachItemView : public Engine::Component {
public:
    void InitView(std::shared_ptr<Wire::ReinforcementPacket> troop);

    void OnDetialClick();
    void OnSendBackClick();

private:
    StringInvokeEvent displayNameText{this, "displayNameText"};
    StringInvokeEvent displayPowerText{this, "displayPowerText"};
    // They get the sender's name.
    StringInvokeEvent onDetialClick{this, "onDetialClick"};
    StringInvokeEvent onSendBackClick{this, "onSendBackClick"};

    std::shared_ptr<Wire::ReinforcementPacket> _data;
};
