#pragma once

#include "engine/template/Field.h"
#include "ui/images/LatestSprite.h"

class ColorSwitcher;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// One ship part: its icon and level, in the colour of its quality.
class BattleReportEquipmentItemUI : public Engine::Component {
public:
    void Init(int partID, int quality, int level);

private:
    /// Null while it loads, and when there is none.
    void OnIconLoaded(std::shared_ptr<Engine::Sprite> sprite);

    Engine::Field<Engine::Image> EquipmentIcon{this, "EquipmentIcon"};
    Engine::Field<ColorSwitcher> EquipmentQuality{this, "EquipmentQuality"};
    Engine::Field<Engine::Text> EquipmentLevel{this, "EquipmentLevel"};

    LatestSprite _icon;
};
