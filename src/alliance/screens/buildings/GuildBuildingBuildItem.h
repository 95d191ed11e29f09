#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/maths/Geometry.h"
#include "engine/template/Field.h"
#include "ui/images/IconIdToSpriteCollection.h"

class AmountText;
class GuildBuildingInfo;
class LanguageSwitcher;
namespace Engine {
class Image;
class Toggle;
}  // namespace Engine
namespace TableManager {
class AbilitySetting;
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager

/// What a building gives: one line of a GuildBuildingBuildItem.
class AbilityText : public Engine::Component {
public:
    void Show(const TableManager::AbilitySetting& ability);

private:
    Engine::Field<LanguageSwitcher> abilityText{this, "abilityText"};
    Engine::Field<AmountText> abilityValueText{this, "abilityValueText"};
};

/// A kind of building that the alliance may be able to build. Its toggle can be used when it is.
class GuildBuildingBuildItem : public Engine::Component {
public:
    /// `buildingInfo` is null while the alliance has none of this kind. The size is that of the base on which it is to
    /// stand.
    void SetWorldBuildingSetting(const TableManager::WorldBuildingSetting& buildingSetting,
                                 const std::shared_ptr<GuildBuildingInfo>& buildingInfo,
                                 std::optional<int> specifiedAreaSize);

    // Null until it was filled.
    const TableManager::WorldBuildingSetting* BuildingSetting() const { return _buildingSetting; }
    /// The first level, also of one that is built.
    const TableManager::WorldBuildingLevelSetting* BuildLevelSetting() const;
    const std::shared_ptr<GuildBuildingInfo>& BuildingInfo() const { return _buildingInfo; }

    Engine::Field<Engine::Toggle> itemToggle{this, "itemToggle"};

private:
    using Text = Engine::Field<std::string>;
    using Color = Engine::Field<Engine::Color>;

    void ShowTower();
    void ShowBasic();
    void ShowWonder();
    void ShowFacility(std::optional<int> specifiedAreaSize);
    void ShowState(const std::string& key, const Engine::Color& color);
    void SetLocked(bool isLocked);
    void ShowAbilities();

    Engine::Field<Engine::Image> buildingIcon{this, "buildingIcon"};
    Engine::Field<Engine::SceneObject> diableMaskImage{this, "diableMaskImage"};
    Engine::Field<Engine::SceneObject> lockIconRoot{this, "lockIconRoot"};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<LanguageSwitcher> infoText{this, "infoText"};
    Engine::Field<LanguageSwitcher> stateText{this, "stateText"};
    Engine::Field<AmountText> countText{this, "countText"};
    Engine::FieldList<AbilityText> abilityTexts{this, "abilityTexts"};
    Text builtStr{this, "builtStr"}, rebuildingStr{this, "rebuildingStr"}, buildingStr{this, "buildingStr"};
    Text canbuildStr{this, "canbuildStr"}, cantbuildStr{this, "cantbuildStr"};
    Text mustStrategySpaceStr{this, "mustStrategySpaceStr"}, mustBigStrategySpaceStr{this, "mustBigStrategySpaceStr"};
    Color defaultColor{this, "defaultColor"}, canBuildColor{this, "canBuildColor"},
        cantBuildColor{this, "cantBuildColor"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> worldBuildingIconCollection{this,
                                                                                         "worldBuildingIconCollection"};

    const TableManager::WorldBuildingSetting* _buildingSetting = nullptr;
    std::shared_ptr<GuildBuildingInfo> _buildingInfo;
};
