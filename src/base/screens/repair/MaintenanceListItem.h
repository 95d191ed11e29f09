#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "tables/ships/ShipTypes.h"

class FleetShipIcon;
class FleetShipIconAmount;
class LanguageSwitcher;
class MaintenanceList;
class UIKeyboard;
namespace Engine {
class Button;
class InputField;
class Slider;
class Text;
}  // namespace Engine

/// The damaged ships of one kind, and how many of them are to be repaired.
class MaintenanceListItem : public Engine::Component {
public:
    /// `count` of `maxFleetSize` ships are chosen, and the plant has room for `remainder` more.
    void SetShipInfo(int shipId, int level, EShipType shipType, int count, int remainder, int maxFleetSize);
    void UpdateRemainder(int remainder);
    void Lock() { SetUsable(false); }
    void Unlock() { SetUsable(true); }

    void OnValueChanged(int diff);
    /// Offers to scrap some.
    void OnRemovedClick();
    /// A typed count is held only to the ships that there are, not to the plant's capacity.
    void OnInputFieldClick();

private:
    void ShowCount();
    void SetUsable(bool isUsable);
    void OnCountTyped(std::int64_t count);

    Engine::Field<MaintenanceList> list{this, "list"};
    Engine::Field<UIKeyboard> keyboard{this, "keyboard"};
    Engine::Field<FleetShipIcon> shipInfo{this, "shipInfo"};
    Engine::Field<FleetShipIconAmount> shipAmount{this, "shipAmount"};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<Engine::Text> maxCountText{this, "maxCountText"};
    Engine::Field<Engine::InputField> inputField{this, "inputField", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Button> removeBtn{this, "removeBtn"};
    Engine::Field<Engine::Button> inputBtn{this, "inputBtn"};
    Engine::Field<Engine::Button> minusBtn{this, "minusBtn"};
    Engine::Field<Engine::Button> increaseBtn{this, "increaseBtn"};
    Engine::Field<Engine::Slider> amountSlider{this, "amountSlider"};

    int _shipId = 0;
    int _level = 0;
    EShipType _shipType = EShipType::EAll;
    int _count = 0, _maxCount = 0;
};
