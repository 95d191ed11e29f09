#pragma once

#include <string>
#include <vector>

#include "core/singleton/LocalScriptableConfigSingleton.h"
#include "core/types/OrderedMap.h"
#include "engine/template/Field.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

namespace Utility::Resource {

/// The scenes and windows that are built into the application instead of travelling in bundles.
class SceneDataInExecutionFile : public LocalScriptableConfigSingleton<SceneDataInExecutionFile>,
                                 public Engine::FieldOwner {
public:
    using ObjectField = TemplateObjectField;
    Engine::Field<std::vector<ObjectField>> sceneNames{this, "sceneNames"};

    /// By file name. Of two scenes with one name the later one is here.
    const Core::OrderedMap<std::string, const ObjectField*>& FilenameMap() const { return _filenameMap; }

protected:
    void Initialize() override;

private:
    Core::OrderedMap<std::string, const ObjectField*> _filenameMap;
};

}  // namespace Utility::Resource
