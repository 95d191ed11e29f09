#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "ui/images/IconIdToSpriteCollection.h"

namespace Engine {
class Image;
}
class AmountText;
class WeaponEffectClientInfo;

/// The icons on a label of the world map that tell what war weapons have left on the thing below it. Effects of one
/// kind share an icon, with their number.
class WeaponBuffDisplayOnObject : public Engine::Component {
public:
    struct BuffIcon : Engine::Record {
        Engine::Field<Engine::SceneObject> root{this, "root"};
        Engine::Field<Engine::Image> icon{this, "icon"};
        Engine::Field<Engine::Image> iconBg{this, "iconBg"};
        Engine::Field<AmountText> countText{this, "countText"};
    };

    /// What helps comes first. Those for which there is no icon left are not shown.
    void SetBuffInfos(const std::vector<WeaponEffectClientInfo>& effects);

private:
    Engine::Field<Engine::SceneObject> buffRoot{this, "buffRoot"};  ///< hidden while there are none
    Engine::FieldList<BuffIcon> buffIcons{this, "buffIcons"};
    Engine::Field<Engine::Color> buffColor{this, "buffColor"};      ///< behind what helps
    Engine::Field<Engine::Color> debuffColor{this, "debuffColor"};  ///< behind what harms
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> iconCollection{this, "iconCollection"};
};
