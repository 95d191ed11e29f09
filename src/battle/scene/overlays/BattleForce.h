#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/switches/ColorConfig.h"

namespace Engine {
class Graphic;
class Material;
class RectTransform;
}  // namespace Engine

/// A bar of two parts for what is left of the sides of a battle. Light runs over both, and once a second the front
/// between them flares up.
class BattleForce : public BaseComponent {
public:
    /// From 0 to 1.
    void OnDefnederValueChanged(float value);
    /// In whose eyes the sides have their colours.
    void ColorFor(bool isDefender);

    void OnCreated() override;
    void OnFrame() override;

private:
    Engine::FieldList<std::shared_ptr<ColorConfig>> campColors{this, "campColors"};  ///< an attacker's, a defender's
    Engine::Field<Engine::RectTransform> RedForce{this, "RedForce"};      ///< the attacker's part, on the left
    Engine::Field<Engine::RectTransform> GreenForce{this, "GreenForce"};  ///< the defender's
    // The light on each part. The area of their materials' texture moves on by one in each second.
    Engine::Field<Engine::Graphic> LeftVFX{this, "LeftVFX"};
    Engine::Field<Engine::Graphic> RightVFX{this, "RightVFX"};
    Engine::Field<Engine::SceneObject> AtkHint{this, "AtkHint"};  ///< plays whenever it appears

    float _timeStamp = 0;   ///< seconds of the present round, which lasts one
    bool _showHint = true;  ///< it has not played in this round
    std::shared_ptr<Engine::Material> _leftMat, _rightMat;
};
