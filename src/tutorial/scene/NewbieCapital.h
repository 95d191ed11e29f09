#pragma once

#include <string>

#include "core/types/EnumNames.h"
#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class CampFlagColorConfig;
class WorldMapUiController;

/// Gives a port on the tutorial's sea its label, in the colours of the world map.
class NewbieCapital : public BaseComponent {
public:
    /// What its owner is to the player.
    NESTED_NAMED_ENUM(CapitalCampType, Self = 0, GuildMember = 1, Friend = 2, Alliance = 3, Enemy = 4, Other = 5);

    void OnStart() override;

private:
    Engine::Routine ShowLabel();
    Engine::Color ColorOfCamp(const CampFlagColorConfig& colors) const;

    Engine::Field<Engine::Transform> _uiPosition{this, "_uiPosition"};
    /// The one of the scene unless it is set.
    Engine::Field<WorldMapUiController> _uiController{this, "_uiController", Engine::Unset::StaysEmpty};
    Engine::Field<CapitalCampType> _campType{this, "_campType"};
    // Of the player's own port these are his.
    Engine::Field<std::string> _capitalName{this, "_capitalName"};  ///< the key of a text
    Engine::Field<int> _capitalLevel{this, "_capitalLevel"};
};
