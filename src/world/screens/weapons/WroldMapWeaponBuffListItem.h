#pragma once

#include <memory>
#include <optional>

#include "engine/template/Field.h"
#include "ui/images/IconIdToSpriteCollection.h"
#include "world/weapons/WeaponEffectClientInfo.h"

namespace Engine {
class Image;
class Slider;
}  // namespace Engine
class LanguageSwitcher;
class TimeText;

/// Tells of one thing that a war weapon has left on a tile, and counts down to its end.
class WroldMapWeaponBuffListItem : public Engine::Component {
public:
    void SetWeaponEffectInfo(const WeaponEffectClientInfo& effect);

    void OnFrame() override;

private:
    void ShowTime();

    Engine::Field<Engine::Image> icon{this, "icon"};
    Engine::Field<Engine::Image> colorImage{this, "colorImage"};  ///< says whether it helps or harms
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<LanguageSwitcher> infoText{this, "infoText"};
    Engine::Field<TimeText> timeText{this, "timeText"};
    Engine::Field<Engine::Slider> timeSlider{this, "timeSlider"};  ///< the part of its time that is left
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> iconCollection{this, "iconCollection"};
    Engine::Field<Engine::Color> buffColor{this, "buffColor"};
    Engine::Field<Engine::Color> debugColor{this, "debugColor"};  ///< of one that harms

    std::optional<WeaponEffectClientInfo> _info;
};
