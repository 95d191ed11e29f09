#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/SubsystemType.h"
#include "app/scenes/SceneType.h"
#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

namespace Utility::Scene {

/// Whether a subsystem runs in a scene. A change leaves alone what one of its two scenes does not list.
struct SubSystemInfo : Engine::Record {
    Engine::Field<bool> isActive{this, "isActive"};
    /// Of the SubsystemType.
    Engine::Field<std::string> typeName{this, "typeName"};
};

struct SceneInfo : Engine::Record {
    Engine::Field<SceneType> sceneType{this, "sceneType"};
    /// A change into the scene covers the screen with a view instead of the loading mask.
    Engine::Field<bool> hasTransition{this, "hasTransition"};
    /// Of the engine's scene; empty when there is nothing to load.
    Engine::Field<std::string> sceneName{this, "sceneName"};
    Engine::FieldList<SubSystemInfo> subsystemInfos{this, "subsystemInfos"};

    /// Those that the scene lists as active, or as inactive. Given another scene, only those that it lists the other
    /// way round.
    std::vector<SubsystemType> Subsystems(bool areActive, const SceneInfo* unlike = nullptr) const;

private:
    bool Lists(const std::string& typeName, bool isActive) const;
};

/// The scenes of the game; a settings asset among the built-in resources.
class SceneSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view Path = "Assets/Resources/";
    static constexpr std::string_view FileName = "SceneSettings";
    static constexpr std::string_view Extension = ".asset";
    static constexpr std::string_view FileNameWithExtension = "SceneSettings.asset";

    /// The engine's scene between two others; empty when changes go without one.
    Engine::Field<std::string> emptySceneName{this, "emptySceneName"};
    /// Of several with one type the first holds.
    Engine::FieldList<SceneInfo> sceneInfos{this, "sceneInfos"};
};

}  // namespace Utility::Scene
