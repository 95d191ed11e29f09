#pragma once

#include "core/types/DateTime.h"
#include "ui/binding/InvokeEvents.h"

/// A clock with the server's date and time.
class ServerTimeText : public Engine::Component {
public:
    StringInvokeEvent SetServerTimeEvent{this, "SetServerTimeEvent"};

    void SetServerTimeText();

    void OnStart() override { SetServerTimeText(); }
    void OnFrame() override;

private:
    Core::DateTime _serverTime;  ///< as shown
};
