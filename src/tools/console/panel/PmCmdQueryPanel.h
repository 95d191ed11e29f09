#pragma once

#include <string>

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"

class EventQueryAbilityState;
class EventQueryPowerDetailState;
class EventQueryPowerState;
class PmMsgFiller;

namespace Engine {
class InputField;
class Toggle;
}  // namespace Engine

/// Sets the player's figures as the server has them beside those that the client works out by itself.
class PmCmdQueryPanel : public BaseComponent {
public:
    /// Runs the queries whose toggles are on.
    void ExecuteQuery();

    void OnStart() override;

private:
    void QueryPlayerAbility(const std::string& requestName);
    /// By its sources, or one source item by item if its number was typed.
    void QueryPlayerPower(const std::string& requestName);

    void UpdateQueryAbilityResult(const EventQueryAbilityState& state);
    void UpdateQueryPowerResult(const EventQueryPowerState& state);
    void UpdateQueryPowerDetailResult(const EventQueryPowerDetailState& state);

    Engine::FieldList<Engine::Toggle> queryToggle{this, "queryToggle"};
    Engine::Field<Engine::InputField> queryParam{this, "queryParam"};
    Engine::Field<Engine::Button> queryButton{this, "queryButton", &PmCmdQueryPanel::ExecuteQuery};
    Engine::Field<PmMsgFiller> messages{this, "messages"};              ///< the server's
    Engine::Field<PmMsgFiller> messagesClient{this, "messagesClient"};  ///< the client's
};
