#pragma once

#include <cstdint>

#include "engine/template/Field.h"
#include "engine/ui/Toggle.h"

class RelationSettingPanel;
enum class EGuildRelation : std::int32_t;

namespace Engine {
class Button;
}

/// A relation that the player can choose on a RelationSettingPanel, with the button that asks for it.
class GuildRelationToggle : public Engine::Component {
public:
    /// The relation that is in force.
    void SetRelation(EGuildRelation relation);
    /// Shows the button for this relation. It can be pressed unless the relation is in force already.
    void Refresh();

    void OnToggle(bool isOn);

private:
    EGuildRelation Own() const;

    Engine::Field<RelationSettingPanel> Panel{this, "Panel"};
    Engine::Field<Engine::Button> ConfirmButton{this, "ConfirmButton"};
    Engine::Field<Engine::Button> ApplicationButton{this, "ApplicationButton"};
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle", &GuildRelationToggle::OnToggle};
    Engine::Field<int> OjbectRelation{this, "OjbectRelation"};  ///< the EGuildRelation that this toggle stands for

    EGuildRelation _relation{};
};
