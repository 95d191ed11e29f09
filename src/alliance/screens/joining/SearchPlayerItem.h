/*
 * Declares a found player's entry: filling it sets the labels and stores the name, and a tap uses
 * that name, so the entry must be filled before it is tapped.
 */
#pragma once

#include <memory>
#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "protocol/messages/Session.h"

class PlayerPortraitIconUI;

namespace Engine {
class Text;
}

/// A player whom a search has found. A tap opens his profile.
class SearchPlayerItem : public Engine::Component {
public:
    using PlayerUnit = Wire::MSG_GS2CL_QUERY_PLAYER_RESPONSE::PlayerUnit;

    void SetPlayerInfo(const std::shared_ptr<PlayerUnit>& player);
    void OnClick();

private:
    Engine::Field<PlayerPortraitIconUI> portrait{this, "portrait"};
    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Field<Engine::Text> powerText{this, "powerText"};
    Engine::Field<Engine::Text> levelText{this, "levelText"};

    // Empty until SetPlayerInfo has run; replaced whenever the item is filled again.
    std::string _playerName;
};
