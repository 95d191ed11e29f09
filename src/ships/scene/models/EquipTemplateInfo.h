#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "engine/template/Template.h"

/// The template of a ship's body or of one of its parts.
using ModelTemplate = std::shared_ptr<Engine::Template>;
using ModelTemplates = std::vector<ModelTemplate>;

/// What one part looks like. Its templates are mounted in their order.
struct EquipTemplateInfo : Engine::Record {
    Engine::Field<int> partID{this, "partID"};
    Engine::Field<ModelTemplates> EquipTemplates{this, "EquipTemplates"};
};

/// Whether there is nothing to mount for it. It keeps its index in its list all the same.
inline bool IsEmptyPart(const ModelTemplate& part) {
    return !part || part->name == "EmptyPart";
}
