#pragma once

#include <memory>
#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/images/IconIdToSpriteCollection.h"
#include "world/WorldTypes.h"
#include "world/map/ResourceTileInfo.h"

class AmountText;
class LanguageSwitcher;
class TimeText;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A rich field in the alliance's territory: what is left there, or when it can be used again. Both follow the clock.
class SuperMineListItem : public Engine::Component {
public:
    void SetSuperMineInfo(const WorldMapPosition& position, const ResourceTileInfo& info);
    /// Shows it on the map.
    void OnGoToClick();

    void OnFrame() override;

private:
    void ShowState();
    void ShowChangingValue();

    Engine::Field<LanguageSwitcher> rssName{this, "rssName"};
    Engine::Field<LanguageSwitcher> title{this, "title"};  ///< whether the player's alliance can gather there
    Engine::Field<Engine::Image> icon{this, "icon"};
    Engine::Field<AmountText> rssAmount{this, "rssAmount"};
    Engine::Field<Engine::SceneObject> gatherRoot{this, "gatherRoot"};
    Engine::Field<Engine::Text> gatheringAmount{this, "gatheringAmount"};
    Engine::Field<Engine::Image> gatheringMyselfIcon{this, "gatheringMyselfIcon"};
    Engine::Field<TimeText> recoveringTimeText{this, "recoveringTimeText"};
    Engine::Field<Engine::Text> distanceText{this, "distanceText"};
    Engine::Field<std::string> occupiedStr{this, "occupiedStr"};
    Engine::Field<std::string> battlingStr{this, "battlingStr"};
    Engine::Field<std::string> recoveringStr{this, "recoveringStr"};
    Engine::Field<Engine::Color> ourColor{this, "ourColor"};
    Engine::Field<Engine::Color> otherColor{this, "otherColor"};
    Engine::Field<Engine::Color> recoveringColor{this, "recoveringColor"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> iconSetting{this, "iconSetting"};

    WorldMapPosition _pos;
    ResourceTileInfo _info;
};
