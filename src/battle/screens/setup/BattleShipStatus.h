#pragma once

#include "battle/Forward.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

namespace Engine {
class Text;
}

/// A box about ships in a battle. An effect marks them until the box is closed.
class BattleShipStatus : public Engine::Component {
public:
    /// The unit must be a ship.
    void RefreshView(const Engine::Transform& trans, const GameLogic::IUnit& unit);
    void PlaySelectEffect(const Engine::Transform& target, float scale);

    void OnDisabled() override;

private:
    Engine::Field<Engine::Text> _name{this, "_name"};
    Engine::Field<Engine::Text> _amount{this, "_amount"};  ///< the ships that are left
    Engine::Field<Engine::Text> _hp{this, "_hp"};          ///< those at the start
    Engine::Field<Engine::Text> _atk{this, "_atk"};
    Engine::Field<Engine::Text> _def{this, "_def"};
    Engine::Field<Engine::Text> _anti{this, "_anti"};  ///< how hard they are to detect

    int _selectedEffect = 0;
};
