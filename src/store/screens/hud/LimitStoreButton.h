#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/time/Ticker.h"

class SpriteSwitcher;
class StoreInfo;
class TimeText;

/// Leads to a limited package and counts down to its end.
class LimitStoreButton : public BaseComponent {
public:
    void Init(const std::shared_ptr<StoreInfo>& package);
    void OnClick();

    void OnFrame() override;

private:
    void UpdateCountDown();

    Engine::Field<TimeText> CountDownText{this, "CountDownText"};
    Engine::Field<SpriteSwitcher> SpriteSwitch{this, "SpriteSwitch"};  ///< by the type of the package

    std::shared_ptr<StoreInfo> _package;
    Ticker _ticker{1, Ticker::FullInterval::Waits};
};
