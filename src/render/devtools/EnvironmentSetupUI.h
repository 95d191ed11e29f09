#pragma once

#include <optional>

#include "app/ServerTypes.h"
#include "events/bus/DeclareEvent.h"
#include "ui/windows/UIRootHandler.h"

namespace Engine {
class Button;
class Text;
}  // namespace Engine

/// A tester has chosen the kind of server.
EVENT(EnvironmentSwitchEvent, (RemoteServerType)ServerType);

/// Lets a tester choose the kind of server before anything is downloaded. The last choice is taken again after a
/// countdown.
class EnvironmentSetupUI : public Utility::UI::UIRootHandler {
public:
    struct EnvCheck : Engine::Record {
        Engine::Field<std::string> name{this, "name"};
        Engine::Field<Engine::Button> button{this, "button", Engine::Unset::StaysEmpty};
        Engine::Field<RemoteServerType> type{this, "type"};
    };

    static constexpr std::string_view s_ENV_LABEL = "SELECT_ENV_TYPE";

    void OnCreated() override;
    void OnShow() override;
    void OnFrame() override;

private:
    /// And closes the window.
    void Choose(RemoteServerType type);
    void SwitchTo(RemoteServerType type);

    Engine::Field<Engine::Button> defaultChoice{this, "defaultChoice", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Text> defaultEnv{this, "defaultEnv", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Text> countText{this, "countText", Engine::Unset::StaysEmpty};
    Engine::Field<float> countdown{this, "countdown", 5};  ///< in seconds
    Engine::FieldList<EnvCheck> envChecks{this, "envChecks"};

    std::optional<RemoteServerType> _envType;  ///< the last choice
    float _countdown = 0;
    bool _selected = false;
};
