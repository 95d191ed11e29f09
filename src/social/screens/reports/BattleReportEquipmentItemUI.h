#pragma once

#include "engine/template/Field.h"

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
    Engine::Field<Engine::Image> EquipmentIcon{this, "EquipmentIcon"};
    Engine::Field<ColorSwitcher> EquipmentQuality{this, "EquipmentQuality"};
    Engine::Field<Engine::Text> EquipmentLevel{this, "EquipmentLevel"};
};
