#pragma once

#include <cstdint>

#include "events/component/BaseComponent.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/numbers/AmountText.h"

/// Shows the player's gold, with buttons to the store and to the help with payments.
class ComsumeBar : public BaseComponent {
public:
    void OnGoldClick();
    void OnDiamondClick() {}
    void OnHelpClick();

    void OnStart() override;

private:
    void UpdateCoin(std::int64_t last, std::int64_t value);

    Engine::Field<AmountText> Coin{this, "Coin"};
    Engine::Field<Engine::SceneObject> DiamondButton{this, "DiamondButton"};
    Engine::Field<SpriteSwitcher> IconSwitcher{this, "IconSwitcher"};
};
