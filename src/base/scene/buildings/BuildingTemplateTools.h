/*
 * Ties a building's template to its effects, state objects and previews, mostly through fields.
 * BuildingTemplateConfig fills the focusEffect of a BuildingOnTemplate from tagged nodes, and
 * BuildingStateControllerFix sorts the state objects below its target into two lists.
 * BuildingPreviews is shared by a component, BuildingSwitcher, and an asset,
 * BuildingSwitcherConfig, each of which passes itself to the lists as their owner.
 */
#pragma once

#include <string>
#include <vector>

#include "events/component/BaseComponent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"
#include "resources/templates/TemplateConfigBase.h"

// What the templates of buildings carry beside their states, mostly for those who make them.

namespace Engine {
class ParticleSystem;
}
class BuildingSpace;
class BuildingStateController;
class BuildingStateObject;
class EffectPlayer;

class BuildingOnTemplate : public Engine::Component {
public:
    Engine::Field<BuildingSpace> buildingSpace{this, "buildingSpace", Engine::Unset::StaysEmpty};
    // BuildingTemplateConfig replaces the whole list when it finds tagged nodes with particles,
    // and otherwise leaves it as it is.
    Engine::FieldList<Engine::ParticleSystem> focusEffect{this, "focusEffect"};
    Engine::Field<BuildingStateController> stateController{this, "stateController", Engine::Unset::StaysEmpty};
};

class BuildingLevelUpOnTemplate : public BaseComponent {
public:
    Engine::Field<EffectPlayer> effectPlayer{this, "effectPlayer", Engine::Unset::StaysEmpty};
    // While this is empty PlayLevelUpEffect plays nothing.
    Engine::Field<std::string> levelUpEffectId{this, "levelUpEffectId"};

    void PlayLevelUpEffect();
};

class BuildingTemplateConfig : public TemplateConfigBase {
public:
    Engine::Field<BuildingLevelUpOnTemplate> levelUpControl{this, "levelUpControl", Engine::Unset::StaysEmpty};
    // Has to be set for UpdateConfigNodes to touch focusEffect or windingNode.
    Engine::Field<BuildingOnTemplate> buildingControl{this, "buildingControl", Engine::Unset::StaysEmpty};
    /// Where boats attach.
    Engine::Field<Engine::SceneObject> windingNode{this, "windingNode", Engine::Unset::StaysEmpty};

    /// Takes the effects of the focus and the boats' node.
    bool UpdateConfigNodes(const Engine::FieldList<NodeConfig>& list) override;
};

/// Lists the state objects of a model by their kind.
class BuildingStateControllerFix : public Engine::Component {
public:
    Engine::Field<Engine::SceneObject> fixTarget{this, "fixTarget", Engine::Unset::StaysEmpty};
    Engine::FieldList<BuildingStateObject> mainStateObjects{this, "mainStateObjects"};
    Engine::FieldList<BuildingStateObject> subStateObjects{this, "subStateObjects"};

    // One entry in either list is enough, so a model with sub objects but no main one counts as
    // valid.
    bool Valid() const { return !mainStateObjects.Empty() || !subStateObjects.Empty(); }
    void CollectBuildingStates();
    void ConvertAudioPlayer() {}
};

/// Places at which buildings are shown for a look at them.
struct BuildingPreviews {
    struct BuildingPreview : Engine::Record {
        Engine::Field<Engine::SceneObject> achorRoots{this, "achorRoots", Engine::Unset::StaysEmpty};
        Engine::Field<int> displayBuildingIndex{this, "displayBuildingIndex"};
        Engine::Field<Engine::SceneObject> displayBuilding{this, "displayBuilding", Engine::Unset::StaysEmpty};
        Engine::FieldList<Utility::TemplateObjectField> buildingTemplates{this, "buildingTemplates"};
    };

    explicit BuildingPreviews(Engine::FieldOwner* owner)
        : previews(owner, "previews"), buildingLevels(owner, "buildingLevels") {}

    /// Takes away what the preview shows.
    void UpdateBuilding(std::size_t previewIndex, int buildingIndex);

    Engine::FieldList<BuildingPreview> previews;
    Engine::FieldList<std::vector<std::string>> buildingLevels;
};

// Component has to stand before BuildingPreviews: bases are constructed in the order listed, and
// the lists take this object as their owner while BuildingPreviews is constructed.
class BuildingSwitcher : public Engine::Component, public BuildingPreviews {
public:
    BuildingSwitcher() : BuildingPreviews(this) {}
};

// FieldOwner is a base of its own here, and it too has to come before BuildingPreviews, so that
// the owner exists when the lists are attached to it.
class BuildingSwitcherConfig : public Engine::Asset, public Engine::FieldOwner, public BuildingPreviews {
public:
    BuildingSwitcherConfig() : BuildingPreviews(this) {}
};
