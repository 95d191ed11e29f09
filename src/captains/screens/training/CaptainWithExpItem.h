#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class CaptainIconUI;
namespace Engine {
class Text;
}

/// A captain with the experience that a battle has brought him; the kit's part is `CaptainGainTile`.
class CaptainWithExpItem : public Engine::Component {
public:
    /// The record is from before the battle.
    void Set(const Wire::CaptainInfo& captainInfo, int plusExp);
    /// What is beyond the limit of his rank is not shown.
    void CountExp(const Wire::CaptainInfo& captainInfo, int plusExp);

private:
    Engine::Field<CaptainIconUI> CaptainUi{this, "CaptainUi"};
    Engine::Field<Engine::Text> ExpText{this, "ExpText"};
    Engine::Field<Engine::SceneObject> ExpEffect{this, "ExpEffect"};
    Engine::Field<Engine::SceneObject> LevelUpEffect{this, "LevelUpEffect"};
};
