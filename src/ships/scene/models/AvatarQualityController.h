#pragma once

enum class ItemQualityLevel : int;
namespace Engine {
class SceneObject;
}

struct AvatarQualityController {
    /// Tells the active quality components of a part. All parts look Common, whatever their quality.
    static void ChangePartQuality(const Engine::SceneObject& part, ItemQualityLevel quality);
};
