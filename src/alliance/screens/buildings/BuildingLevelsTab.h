#pragma once

#include <initializer_list>
#include <vector>

#include "alliance/buildings/GuildBuildingSystem.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Alliance.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"

class WonderLevelTitleItem;
class WonderRow;
namespace TableManager {
class WorldBuildingSetting;
}

/// Base of the tabs that list all buildings of some types, in one group for each.
class BuildingLevelsTab : public BaseComponent {
public:
    struct LevelSettings {
        EWorldBuildingType buildingType;
        bool isShown = true;
        std::vector<const TableManager::WorldBuildingSetting*> buildingSettings = {};
    };

    /// While the tab is not seen it does nothing.
    virtual void Refresh() = 0;
    void RefreshList();
    /// Folds or unfolds an EWorldBuildingType.
    void OnSwitchClick(int buildingType);

    void OnCreated() override;
    void OnEnabled() override;

protected:
    explicit BuildingLevelsTab(std::initializer_list<EWorldBuildingType> types);

    const std::vector<LevelSettings>& Levels() const { return _levelSettings; }
    /// How many kinds there are of all types.
    int KindCount() const;
    /// How many buildings the alliance has of all types.
    int BuiltCount() const;

private:
    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<WonderRow> rowTemplate{this, "rowTemplate"};
    Engine::Field<WonderLevelTitleItem> levelTitleTemplate{this, "levelTitleTemplate"};

    RecordRows _rows{listScrollRect};
    std::vector<LevelSettings> _levelSettings;
};
