/*
 * Declares the row for one kind of tower, which belongs to an AllianceTowerTab and reports its
 * list click back to it. The kind has to be set before the row shows anything, since Refresh and
 * OnIconClick do nothing without a setting.
 */
#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "ui/images/IconIdToSpriteCollection.h"

class AllianceTowerTab;
class GuildBuildingDetailUI;
class LanguageSwitcher;
namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager

/// The alliance's towers of one kind, counted by their states.
class AllianceTowerRow : public Engine::Component {
public:
    /// An EWorldBuildingID.
    void SetTowerId(int towerId);
    // Counts the towers anew from GuildBuildingSystem; no count is kept between calls.
    void Refresh();
    /// Lists the towers.
    void OnListClick();
    void OnIconClick();

private:
    Engine::Field<AllianceTowerTab> towerTab{this, "towerTab"};
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<Engine::Text> fixingCountText{this, "fixingCountText"};
    Engine::Field<Engine::Text> burningCountText{this, "burningCountText"};
    Engine::Field<Engine::Text> breakingCountText{this, "breakingCountText"};  ///< they burn down
    Engine::Field<Engine::Text> builtCountText{this, "builtCountText"};
    Engine::Field<Engine::Image> towerIcon{this, "towerIcon"};
    // May be left unset, so it is tested before use. It is on while at least one tower burns.
    Engine::Field<Engine::SceneObject> redFrame{this, "redFrame", Engine::Unset::StaysEmpty};
    Engine::Field<GuildBuildingDetailUI> detailUI{this, "detailUI"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> worldBuildingIconCollection{this,
                                                                                         "worldBuildingIconCollection"};

    int _towerId = 0;
    // Both settings point to table rows that this class does not own, and are null when the table
    // has no match.
    const TableManager::WorldBuildingSetting* _buildingSetting = nullptr;
    const TableManager::WorldBuildingLevelSetting* _buildingLevelSetting = nullptr;
};
