#pragma once

#include "core/types/EnumNames.h"
#include "engine/template/Field.h"

/// How the nodes of a template are told apart.
struct TemplateConfig {
    NESTED_NAMED_ENUM(TemplateTag, Building = 0, BattleUnit = 1);
    NESTED_NAMED_ENUM(NodeTag, None = 0, SceneObject = 1, WindingNode = 2, Effect = 3, FocusEffect = 4);

    struct NodeConfig : Engine::Record {
        Engine::Field<std::string> name{this, "name"};  ///< empty for the node's own
        Engine::Field<NodeTag> tag{this, "tag"};
        /// On a template the node itself; in a setting what it is copied from.
        Engine::Field<Engine::SceneObject> node{this, "node", Engine::Unset::StaysEmpty};
        Engine::Field<Engine::Vector3> position{this, "position"};  ///< in the template

        const std::string& NodeName() const { return name.Get().empty() ? node->Name() : name.Get(); }
    };
};
