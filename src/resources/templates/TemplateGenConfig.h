#pragma once

#include <array>
#include <string>

#include "engine/template/Template.h"
#include "engine/view/DetailGroup.h"
#include "resources/templates/TemplateConfig.h"

class TemplateConfigBase;

/// One level of detail: the models that are copied into it.
struct LODConfig : Engine::Record {
    Engine::Field<float> screenRelativeTransitionHeight{this, "screenRelativeTransitionHeight"};
    Engine::Field<float> fadeTransitionWidth{this, "fadeTransitionWidth"};
    Engine::FieldList<Engine::Renderer> renderers{this, "renderers"};
};

struct LODGroupConfig : Engine::Record {
    static constexpr std::array<float, 3> defaultLODs{0.6f, 0.3f, 0.1f};

    Engine::Field<Engine::DetailGroup::Fading> fadeMode{this, "fadeMode"};
    Engine::Field<bool> animateCrossFading{this, "animateCrossFading"};
    Engine::FieldList<LODConfig> lods{this, "lods"};  ///< the finest first

    /// Heights that do not descend give way to the default ones.
    void CorrectHeights();
};

/// What one level of a building or unit is made from.
struct LevelExportConfig : Engine::Record {
    Engine::Field<std::string> configName{this, "configName"};
    Engine::Field<int> level{this, "level"};
    Engine::Field<std::shared_ptr<Engine::Template>> targetTemplate{this, "targetTemplate"};
    Engine::Field<std::string> templateName{this, "templateName"};
    Engine::Field<std::string> comment{this, "comment"};
    /// The whole model where there are no levels of detail.
    Engine::Field<Engine::Renderer> render{this, "render", Engine::Unset::StaysEmpty};
    Engine::FieldList<TemplateConfig::NodeConfig> nodes{this, "nodes"};
    Engine::Field<LODGroupConfig> lodGroup{this, "lodGroup"};
};

/// A designers' tool that assembles the templates of several levels from models and nodes.
class TemplateGenConfig : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Field<TemplateConfig::TemplateTag> FolderTag{this, "FolderTag"};
    Engine::Field<std::string> subFolder{this, "subFolder"};
    Engine::Field<std::shared_ptr<Engine::Template>> templateBase{this, "templateBase"};
    Engine::FieldList<LevelExportConfig> levels{this, "levels"};

    /// Fills an instance that carries a TemplateConfigBase. False when it does not.
    bool UpdateTemplate(Engine::SceneObject* targetInstance, LevelExportConfig& config);
    /// Takes edits that were made by hand on the template back into the setting.
    bool SyncbackConfiguration(LevelExportConfig& config, const Engine::SceneObject* changed);

protected:
    /// Null when there is nothing to copy.
    virtual Engine::SceneObject* UpdateTemplateNodeConfig(Engine::SceneObject& target,
                                                          const TemplateConfig::NodeConfig& config);

private:
    static void CopyModels(TemplateConfigBase& target, LODGroupConfig& config);
    static void SyncbackLevels(const TemplateConfigBase& changed, LODGroupConfig& config);
};
