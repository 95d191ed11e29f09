/*
 * Picks the template for each dot of the small map. A TargetableBuilding gets a copy of
 * fortressUnit without any switching; other types get baseMapUnit, switched by camp and by whether
 * the main player owns them.
 */
#include "battle/scene/overlays/BattleMiniMap.h"

#include "battle/scene/overlays/BaseMapUnit.h"
#include "engine/script/Hotfix.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/ColorSwitcher.h"

ENGINE_COMPONENT(BattleMiniMap);

BaseMapUnit& BattleMiniMap::CreateUnit(bool isMainPlayer, GameLogic::CampType campType, GameLogic::UnitType type) {
    HOTFIX(CreateUnit, isMainPlayer, campType, type);
    if (type == GameLogic::UnitType::TargetableBuilding) return CopyDot(*fortressUnit);
    BaseMapUnit& dot = CopyDot(*baseMapUnit);
    dot.campColor->Switch(int(campType));
    dot.playerSprite->Switch(isMainPlayer ? 0 : 1);
    return dot;
}
