/*
 * Declares the view that tower rows open through Show to explain a kind of building. It keeps
 * neither setting, so everything is read during the call.
 */
#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "ui/images/IconIdToSpriteCollection.h"

class LanguageSwitcher;
namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager

/// What a kind of building gives to the alliance.
class GuildBuildingDetailUI : public Engine::Component {
public:
    /// InitView for one that lies hidden until now.
    void Show(const TableManager::WorldBuildingSetting& setting,
              const TableManager::WorldBuildingLevelSetting& levelSetting);
    // Fills the view without changing whether it is active, which suits one that is already on
    // screen.
    void InitView(const TableManager::WorldBuildingSetting& setting,
                  const TableManager::WorldBuildingLevelSetting& levelSetting);

private:
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<Engine::Image> buildingIcon{this, "buildingIcon"};
    // Runs parallel to abilityValueTexts: the same index in both is one ability, so the two lists
    // must have the same order.
    Engine::FieldList<LanguageSwitcher> abilityNameTexts{this, "abilityNameTexts"};
    Engine::FieldList<Engine::Text> abilityValueTexts{this, "abilityValueTexts"};
    Engine::Field<LanguageSwitcher> infoText{this, "infoText"};
    // While this is empty the icon is left as it is and the texts are still filled.
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> worldBuildingIconCollection{this,
                                                                                         "worldBuildingIconCollection"};
};
