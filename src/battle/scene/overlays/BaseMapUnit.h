#pragma once

#include "battle/Forward.h"
#include "battle/memory/Pooled.h"
#include "core/state/FiniteState.h"
#include "core/types/EnumNames.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class ColorSwitcher;
class SpriteSwitcher;

/// The dot of one unit on a map of the battle. When the unit dies it shows that for a second, and then ends. It holds
/// the unit until then.
class BaseMapUnit : public BaseComponent {
public:
    NESTED_NAMED_ENUM(MapUnitLifeCycle, Active = 0, Dead = 1, Recycle = 2);

    // What the map chooses for the unit.
    Engine::Field<SpriteSwitcher> playerSprite{this, "playerSprite", Engine::Unset::StaysEmpty};
    Engine::Field<SpriteSwitcher> shipSprite{this, "shipSprite", Engine::Unset::StaysEmpty};
    Engine::Field<ColorSwitcher> campColor{this, "campColor", Engine::Unset::StaysEmpty};

    void Init(GameLogic::IUnit& unit);
    /// A step of its life, to be taken with each refresh of the map. The ratio turns places of the battle into those on
    /// the map. True when the dot has ended.
    bool DoUpdateUnit(float ratio);
    bool IsDead() const;
    /// In the battle.
    Engine::Vector3 RealPosition() const;

protected:
    virtual void DoUnitUpdate(float ratio);
    virtual void PlayBeDestroy();

private:
    Engine::Field<Engine::SceneObject> dotImage{this, "dotImage", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> deadImgae{this, "deadImgae", Engine::Unset::StaysEmpty};

    GameLogic::Handle<GameLogic::IUnit> _unit;
    float _timeStamp = 0;  ///< when its death was first shown, in the application's seconds in the foreground
    Utility::FiniteState<MapUnitLifeCycle> _state{MapUnitLifeCycle::Active};
};
