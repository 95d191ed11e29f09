#pragma once

#include <string>

#include "core/singleton/LocalScriptableConfigSingleton.h"
#include "core/types/OrderedMap.h"
#include "engine/template/Field.h"

namespace Utility::Resource {

/// The scenes and windows that are built into the application instead of travelling in bundles.
class SceneDataInExecutionFile : public LocalScriptableConfigSingleton<SceneDataInExecutionFile>,
                                 public Engine::FieldOwner {
public:
    struct ObjectField : Engine::Record {
        const std::string& Path() const { return _path; }
        /// Without folder and extension.
        std::string Filename() const;

    private:
        Engine::Field<std::string> _path{this, "_path"};
    };
    Engine::FieldList<ObjectField> sceneNames{this, "sceneNames"};

    /// The scenes by their file names.
    const Core::OrderedMap<std::string, const ObjectField*>& FilenameMap() const { return _filenameMap; }

protected:
    void Initialize() override;

private:
    Core::OrderedMap<std::string, const ObjectField*> _filenameMap;
};

}  // namespace Utility::Resource
