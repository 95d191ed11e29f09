#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Image;
class Slider;
}  // namespace Engine
class AmountText;
class LanguageSwitcher;
class WeaponBuffDisplayOnObject;

/// The widgets over a building of the world map, whose interface fills and pools them.
class BuildingInfoInSceneUi : public Engine::Component {
public:
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<Engine::Image> bgImage{this, "bgImage"};
    Engine::Field<Engine::Slider> hpSlider{this, "hpSlider"};
    Engine::Field<AmountText> hpText{this, "hpText"};
    Engine::Field<Engine::SceneObject> hpRoot{this, "hpRoot"};
    Engine::Field<WeaponBuffDisplayOnObject> buffDisplayOnObject{this, "buffDisplayOnObject",
                                                                 Engine::Unset::StaysEmpty};
};
