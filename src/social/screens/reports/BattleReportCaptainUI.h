#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "ui/images/IconIdToSpriteCollection.h"

class SceneObjectSwitch;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A captain and what he has learned in a battle.
class BattleReportCaptainUI : public Engine::Component {
public:
    /// Level 0 is not shown.
    void Init(int captainID, int quality, int level, int exp);

private:
    Engine::Field<Engine::Image> CaptainIcon{this, "CaptainIcon"};
    Engine::Field<SceneObjectSwitch> CaptainQuality{this, "CaptainQuality"};
    Engine::Field<Engine::Text> Level{this, "Level"};
    Engine::Field<Engine::Text> EXP{this, "EXP"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> Collect{this, "Collect"};  ///< the captains' heads
};
