#pragma once

#include "engine/object/Component.h"
#include "views/ships/ShipTypeIconCollection.h"

class AmountText;
class LanguageSwitcher;
class UIKeyboard;
namespace Engine {
class Image;
class InputField;
class Slider;
}  // namespace Engine

/// Asks how many damaged ships of one kind are to be scrapped instead of repaired. It lies hidden in the repair plant's
/// window.
class DestroyDamagedShipPanel : public Engine::Component {
public:
    void Show(int shipId, int level, EShipType shipType, int count, int maxCount);

    void OnMinusClick();
    void OnPlusClick();
    void OnSliderValueChanged();
    void OnInputAmountClick();
    void OnCancelClick();
    /// Closes the panel, also when nothing can be scrapped.
    void OnConfirmClick();

private:
    void SetCount(int count);
    void LoadShipIcon(const std::string& path);

    Engine::Field<Engine::Image> shipTypeIcon{this, "shipTypeIcon"};
    Engine::Field<Engine::Image> shipIcon{this, "shipIcon"};
    Engine::Field<AmountText> levelText{this, "levelText"};
    Engine::Field<LanguageSwitcher> shipName{this, "shipName"};
    Engine::Field<AmountText> inputAmount{this, "inputAmount"};
    /// For the keyboard to write into, in place of its own.
    Engine::Field<Engine::InputField> inputField{this, "inputField", Engine::Unset::StaysEmpty};
    Engine::Field<AmountText> totalAmount{this, "totalAmount"};
    Engine::Field<Engine::Slider> amountSlider{this, "amountSlider"};
    Engine::Field<UIKeyboard> uiKeyboard{this, "uiKeyboard"};
    Engine::Field<std::shared_ptr<ShipTypeIconCollection>> shipTypeIconCollection{this, "shipTypeIconCollection"};

    int _shipId = 0;
    int _count = 0, _maxCount = 0;
};
