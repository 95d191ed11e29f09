/*
 * Groups a template's node entries by tag; the groups point into the nodes list itself, and
 * entries without a node are left out.
 */
#include "resources/templates/TemplateConfigBase.h"

ENGINE_COMPONENT(TemplateConfigBase);

void TemplateConfigBase::UpdateNodeMap() {
    _mapNodes.clear();
    for (const auto& config : nodes)
        if (config->node) _mapNodes[config->tag].push_back(&config.Get());
}

const TemplateConfigBase::Nodes* TemplateConfigBase::GetNodes(TemplateConfig::NodeTag tag) const {
    const auto found = _mapNodes.find(tag);
    return found == _mapNodes.end() ? nullptr : &found->second;
}
