#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "ui/images/IconIdToSpriteCollection.h"
#include "world/WorldTypes.h"

namespace Engine {
class Image;
class Slider;
class Text;
}  // namespace Engine
class AmountText;
class LanguageSwitcher;
class WorldMapSearchUI;
struct AlienTileInfo;
struct GuildBuildingTileInfo;
struct ResourceTileInfo;

/// One place that the search has found: what is there, how much is left of it and how far it is from the player's port.
/// The record must have its rows of the tables.
class WorldMapSearchItem : public Engine::Component {
public:
    void SetAlienInfo(const WorldMapPosition& position, const AlienTileInfo& info);
    void SetResourceInfo(const WorldMapPosition& position, const ResourceTileInfo& info);
    void SetSpaceInfo(const WorldMapPosition& position, const GuildBuildingTileInfo& info);

    void OnGoClick();

private:
    using Icons = Engine::Field<std::shared_ptr<IconIdToSpriteCollection>>;

    /// `size` is that of the place, in tiles.
    void SetPlace(const WorldMapPosition& position, int size, const Engine::SceneObject& section);
    void ShowName(const std::string& key, const std::string& postfix);
    void ShowIcon(const Icons& icons, int iconId);
    /// To the middle of a square of this size.
    void ShowDistance(int size);

    Engine::Field<WorldMapSearchUI> searchUi{this, "searchUi"};
    Engine::Field<Engine::Image> icon{this, "icon"};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<Engine::Text> distanceText{this, "distanceText"};
    // One of these three is shown.
    Engine::Field<Engine::SceneObject> posRoot{this, "posRoot"};
    Engine::Field<Engine::SceneObject> rssRoot{this, "rssRoot"};
    Engine::Field<Engine::SceneObject> hpRoot{this, "hpRoot"};
    Engine::Field<Engine::Text> positionText{this, "positionText"};
    Engine::Field<AmountText> rssAmountText{this, "rssAmountText"};
    Engine::Field<Engine::Slider> hpSlider{this, "hpSlider"};
    Engine::Field<AmountText> hpText{this, "hpText"};
    Icons resourceTileIconCollections{this, "resourceTileIconCollections"};
    Icons superResourceTileIconCollections{this, "superResourceTileIconCollections"};
    Icons worldBuildingIconCollection{this, "worldBuildingIconCollection"};
    Icons alienIconCollection{this, "alienIconCollection"};

    WorldMapPosition _position;
    int _areaSize = 0;
};
