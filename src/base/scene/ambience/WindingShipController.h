#pragma once

#include <string>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "services/settings/GameConfig.h"

/// Sends out the boats of an area or a building, and calls them back when it is disabled.
class WindingShipController : public BaseComponent {
public:
    struct WindingShipSetting : Engine::Record {
        Engine::Field<std::string> windingSettingName{this, "windingSettingName"};  ///< one of the WindingSystem's
        /// Holds the nodes of the path.
        Engine::Field<Engine::Transform> windingRoot{this, "windingRoot", Engine::Unset::StaysEmpty};
        Engine::Field<Engine::Vector3> beginPoint{this, "beginPoint"};  ///< has no effect
        Engine::Field<int> count{this, "count"};
        Engine::Field<float> gapTime{this, "gapTime"};  ///< seconds between two boats
        /// The lowest at which these boats sail.
        Engine::Field<GameConfig::QuilityLevel> quilityLevel{this, "quilityLevel", GameConfig::QuilityLevel::Good};
    };

    /// They set out as soon as it is enabled and there is a WindingSystem.
    Engine::Field<bool> activeWhenEnable{this, "activeWhenEnable", true};
    Engine::FieldList<WindingShipSetting> shipSettings{this, "shipSettings"};

    /// Once, until they are called back. Nothing happens without a WindingSystem.
    void SendShips();
    void UnBindAll();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    bool _binded = false;
};
