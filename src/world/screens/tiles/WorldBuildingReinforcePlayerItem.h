#pragma once

#include <memory>
#include <string>

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"
#include "ui/binding/InvokeEvents.h"
#include "views/ships/ShipTypeIconCollection.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
class AmountText;
class CaptainIconUI;
class PlayerPortraitIconUI;
class Troop;
class UITextHandler;

/// Shows the ships and captains that a player has somewhere on the world map.
class WorldBuildingReinforcePlayerItem : public Engine::Component {
public:
    /// The ships of one kind.
    struct ShipTypeAmountView : Engine::Record {
        Engine::Field<Engine::SceneObject> root{this, "root"};
        Engine::Field<Engine::Image> shipTypeIcon{this, "shipTypeIcon"};
        Engine::Field<UITextHandler> levelText{this, "levelText"};
        Engine::Field<AmountText> amountText{this, "amountText"};
    };

    /// Gets the player's name. It is for rows about a reinforcement.
    Engine::Callback<void(const std::string&)> onClick;

    /// What a player of the alliance has sent as a reinforcement.
    void SetPlayerInfo(const std::shared_ptr<Wire::ReinforcementPacket>& packet);
    /// A troop of the player himself. One of another player is shown without captains, and logged.
    void SetFleetInfo(const std::string& playerName, const Troop& troop);

    void OnClick();

private:
    void ShowPlayer(const std::string& name, std::int64_t shipCount);
    /// Hides the view when there are none.
    void ShowShips(ShipTypeAmountView& view, int shipId, int count);

    StringInvokeEvent nameDisplay{this, "nameDisplay"};
    Engine::Field<Engine::Text> playerNameText{this, "playerNameText"};
    Engine::Field<PlayerPortraitIconUI> playerPhoto{this, "playerPhoto", Engine::Unset::StaysEmpty};
    Engine::Field<AmountText> totalAmountText{this, "totalAmountText"};
    Engine::FieldList<ShipTypeAmountView> shipTypeAmountViews{this, "shipTypeAmountViews"};
    Engine::FieldList<CaptainIconUI> captainIcons{this, "captainIcons"};
    Engine::Field<Engine::SceneObject> captainRoot{this, "captainRoot"};
    Engine::Field<std::shared_ptr<ShipTypeIconCollection>> shipTypeIcons{this, "shipTypeIcons"};

    std::shared_ptr<Wire::ReinforcementPacket> _info;
};
