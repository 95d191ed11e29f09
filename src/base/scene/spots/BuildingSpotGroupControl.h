#pragma once

#include <map>
#include <vector>

#include "engine/template/Field.h"

class BuildingSpotControl;

/// Offers a locked spot for unlocking once all main spots of a group are built. The offer stays, whatever is destroyed.
class BuildingSpotGroupControl : public Engine::Component {
public:
    struct UnlockGroup : Engine::Record {
        /// Holds the spots of the group.
        Engine::Field<Engine::SceneObject> buildingAreaGroup{this, "buildingAreaGroup", Engine::Unset::StaysEmpty};
        Engine::Field<BuildingSpotControl> Unlocker{this, "Unlocker", Engine::Unset::StaysEmpty};
        std::vector<Engine::Ref<BuildingSpotControl>> prerequisiteControls;
        Engine::Field<bool> unlockable{this, "unlockable"};
    };

    Engine::FieldList<UnlockGroup> spotGroups{this, "spotGroups"};

    void CollectBindingPrerequiste();
    void UpdateGroupState(UnlockGroup* group);

    void OnStart() override;

private:
    void OnBuildingStateChange(BuildingSpotControl& control);

    std::map<Engine::Object::Id, std::size_t> checkingMap;  ///< the index of each spot's group
};
