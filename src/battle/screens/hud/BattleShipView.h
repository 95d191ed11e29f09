#pragma once

#include <vector>

#include "battle/memory/Pooled.h"
#include "battle/screens/hud/BattleCard.h"
#include "core/types/EnumNames.h"
#include "ui/images/LatestSprite.h"
#include "ui/images/PictureEvents.h"

class BattleShipController;
class OnStageFleetChanged;

/// The card of a fleet. Once ships were put on the water from it, it counts those that are afloat.
class BattleShipView : public BattleCard {
public:
    /// The names of the card's looks.
    NESTED_NAMED_ENUM(eBattleShipState, Idle = 1, Battle = 2, Dead = 3, Locked = 4);

    void InitView(BattleShipController& controller, int shipId, int count, bool isLocked);
    /// The place of the fleet in the army.
    int ShipIndex() const { return _shipIndex; }
    void SetShipIndex(int index);
    /// A fleet of this card is on the water.
    void EnterBattleState(GameLogic::Handle<GameLogic::ShipInfo> shipInfo);

    bool CanSelect() const override;
    void OnFrame() override;

protected:
    void OnRegistered() override;
    void OnUnregistered() override;

private:
    void SetShipState(eBattleShipState state);
    void OnFleetChanged(const OnStageFleetChanged& event);

    SpriteInvokeEvent _onShipIcon{this, "_onShipIcon"};
    SpriteInvokeEvent _onTypeIcon{this, "_onTypeIcon"};
    StringInvokeEvent _onLevel{this, "_onLevel"};
    StringInvokeEvent _onPower{this, "_onPower"};
    StringInvokeEvent _onAmount{this, "_onAmount"};
    StringInvokeEvent _onStateChanged{this, "_onStateChanged"};

    Engine::Ref<BattleShipController> _controller;
    int _shipId = 0, _count = 0;
    int _shipIndex = 0;
    bool _isLocked = false;
    int _amount = 0;                                                 ///< afloat
    std::vector<GameLogic::Handle<GameLogic::ShipInfo>> _shipInfos;  ///< all that were put on the water
    LatestSprite _shipPicture, _typePicture;
};
