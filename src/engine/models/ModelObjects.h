#pragma once

#include "engine/models/Statement.h"

namespace Engine {
class SceneObject;
}

namespace Engine::Models {

/// Makes an empty object that does not act into the model. Its shapes merge into one mesh on the object itself, or with
/// `levels` into one for each level: "LODModel/LOD0" and so on. Lines with a name and slots become children.
/// Throws TemplateError.
void BuildObjects(const Model& model, const Palette& palette, SceneObject& root);

}  // namespace Engine::Models
