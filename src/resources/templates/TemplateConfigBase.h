#pragma once

#include <map>
#include <vector>

#include "engine/object/Transform.h"
#include "engine/view/DetailGroup.h"
#include "resources/templates/TemplateConfig.h"

/// Stands on the root of a generated template and knows its nodes by their roles.
class TemplateConfigBase : public Engine::Component {
public:
    using NodeConfig = TemplateConfig::NodeConfig;
    using Nodes = std::vector<const NodeConfig*>;

    Engine::Field<Engine::DetailGroup> lodGroup{this, "lodGroup", Engine::Unset::StaysEmpty};
    /// Where the model's renderers stand; the root when it is unset.
    Engine::Field<Engine::Transform> modelNode{this, "modelNode", Engine::Unset::StaysEmpty};
    Engine::FieldList<NodeConfig> nodes{this, "nodes"};

    /// Null when there is none, and before the component has started.
    const Nodes* GetNodes(TemplateConfig::NodeTag tag) const;
    /// Runs on a template whose nodes were made anew; answers whether it took anything over.
    virtual bool UpdateConfigNodes([[maybe_unused]] const Engine::FieldList<NodeConfig>& list) { return false; }

    /// Needed after a change of the list.
    void UpdateNodeMap();

    void OnStart() override { UpdateNodeMap(); }

private:
    std::map<TemplateConfig::NodeTag, Nodes> _mapNodes;
};
