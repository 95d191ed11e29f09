#pragma once

#include <array>

#include "engine/loop/Routine.h"
#include "tables/ships/ShipTypes.h"
#include "ui/lists/RecordRows.h"

class AmountText;
class GuildBuildingReinforceInfo;
class ListScrollRect;
class TileInfo;
class UITextHandler;
class WorldBuildingReinforcePlayerItem;

namespace Engine {
class Button;
class Toggle;
}  // namespace Engine

/// Who reinforces an alliance's building on the world map: all their ships together, or player by player. It lies
/// hidden in the building's window, which names the building and passes on each change of it; the kit's part is
/// `ReinforcePanel`.
class WorldBuildingReinforcePanel : public Engine::Component {
public:
    void SetAreaObjectId(TileInfo* tile);
    void Show();
    void OnInfoUpdate();
    void Refresh(const GuildBuildingReinforceInfo& info);

    void OnToggleValueChange();
    /// Leads to the window that sends a reinforcement. It also serves the window's own button.
    void OnReinforceClick();
    void OnCallbackClick();

private:
    static constexpr int ShipLevels = 5;
    static constexpr std::array s_displayOrder{EShipType::EBattleShip, EShipType::EDestroyer, EShipType::ESubmarine,
                                               EShipType::EAircraftCarrier};

    void StartList();
    Engine::Routine ShowList();

    Engine::Field<UITextHandler> totalAmountText{this, "totalAmountText"};
    Engine::Field<UITextHandler> speedText{this, "speedText"};
    Engine::Field<Engine::SceneObject> speedRoot{this, "speedRoot"};
    Engine::Field<Engine::Button> callbackButton{this, "callbackButton"};
    Engine::Field<Engine::Button> reinforceButton{this, "reinforceButton"};
    Engine::Field<Engine::Toggle> totalToggle{this, "totalToggle"};
    Engine::Field<Engine::Toggle> listToggle{this, "listToggle"};
    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<WorldBuildingReinforcePlayerItem> playerItemTemplate{this, "playerItemTemplate"};
    Engine::Field<Engine::SceneObject> totalInfoPanelRoot{this, "totalInfoPanelRoot"};
    Engine::Field<Engine::SceneObject> playerInfoRoot{this, "playerInfoRoot"};
    /// By type in their display order, and then by level.
    Engine::FieldList<AmountText> allShipAmountTexts{this, "allShipAmountTexts", s_displayOrder.size() * ShipLevels};

    RecordRows _playerInfos{list};
    Engine::Ref<TileInfo> _tileInfo;
    Engine::RoutineHandle _listTask;
};
