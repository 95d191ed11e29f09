#pragma once

#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "engine/ui/Text.h"
#include "tools/battle_runner/link/BattleRunnerBaseModule.h"
#include "ui/lists/RecordRows.h"
#include "ui/text/UITextHandler.h"

/// What the screens of both ends share: they step their module in every frame, and show each second how its connections
/// are. What an operator's click cannot do is told on the screen.
class BattleRunnerScreen : public Engine::Component {
public:
    void OnFrame() override;

protected:
    using Peer = BattleRunnerModule::BattleMessageTcpClientPeer;

    virtual BattleRunnerModule::BattleRunnerBaseModule& Runner() = 0;
    /// A line for each connection.
    virtual std::vector<std::string> ConnectionStates() = 0;

    static BattleRunnerModule::RegisterDevice ThisDevice();
    /// "Disconnected" without a peer, or one that has no connection. The text describes its device.
    static std::string StateOf(const Peer* peer, const std::string& deviceText);

    void Try(const std::function<void()>& action);
    /// Now, and not only with the next second.
    void RefreshConnectionStates();

    Engine::Field<UITextHandler> labelTemplate{this, "labelTemplate"};
    Engine::Field<Engine::Text> messageText{this, "messageText"};

private:
    RecordRows _lines;
    float refreshTimeleft = 0;
};
