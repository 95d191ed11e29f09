#pragma once

#include <cstdint>
#include <memory>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"

class FleetShipIcon;
class LanguageSwitcher;
class ShelterListContentFiller;
class ShipSetInfo;
class UIKeyboard;
class UITextHandler;
namespace Engine {
class Button;
class Slider;
}  // namespace Engine

/// The ships of one kind, and how many of them are to go into the shelter.
class ShelterListItem : public Engine::Component {
public:
    /// `amount` of the ships are chosen, and the shelter has room for `remain` more.
    void SetData(std::shared_ptr<ShipSetInfo> ship, int amount, int remain);
    void SetRemainValue(int remain);

    /// Asks for a number. 0 changes nothing.
    void OnClickInputField();

private:
    void OnClickPlus();
    void OnClickMinus();
    void OnSliderValueChange(float value);
    /// Takes the amount within its bounds and tells the list.
    void CheckValueLimit(int amount);
    int RemainShelterAmountCheck(std::int64_t amount) const;
    void UpdateCount(int amount);

    Engine::Field<ShelterListContentFiller> ContentFiller{this, "ContentFiller"};
    Engine::Field<FleetShipIcon> ShipItem{this, "ShipItem"};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<Engine::Slider> AmountSlider{this, "AmountSlider", &ShelterListItem::OnSliderValueChange};
    Engine::Field<Engine::Button> PlusButton{this, "PlusButton", &ShelterListItem::OnClickPlus};
    Engine::Field<Engine::Button> MinusButton{this, "MinusButton", &ShelterListItem::OnClickMinus};
    Engine::Field<UITextHandler> SelectShipCount{this, "SelectShipCount"};
    Engine::Field<UITextHandler> maxCountText{this, "maxCountText"};
    Engine::Field<::UIKeyboard> UiKeyboard{this, "UiKeyboard"};

    std::shared_ptr<ShipSetInfo> _shipData;
    int _remainShelterCount = 0;
    int _currentCount = 0;
    bool _isFilling = false;  ///< by code, which the slider reports as it does the player's moves
};
