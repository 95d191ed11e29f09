#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
class LanguageSwitcher;
class TimeText;
class WeaponBuffDisplayOnObject;

/// The label of a rich resource field on the world map.
class SuperResourceInfoUi : public Engine::Component {
public:
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<Engine::Image> bgImage{this, "bgImage"};
    Engine::Field<Engine::Text> levelText{this, "levelText"};
    Engine::Field<TimeText> timeText{this, "timeText"};             ///< until it has recovered
    Engine::Field<Engine::SceneObject> timeRoot{this, "timeRoot"};  ///< what is hidden with it
    Engine::Field<WeaponBuffDisplayOnObject> buffDisplayOnObject{this, "buffDisplayOnObject",
                                                                 Engine::Unset::StaysEmpty};
};
