#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "battle/UnitType.h"
#include "engine/input/Finger.h"
#include "engine/object/Callback.h"
#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "render/environment/EnvionmentSceneType.h"
#include "ships/scene/models/AvatarConfig.h"

class AvatarProcessorInterface;
class PartInfoBind;
namespace Engine {
class Camera;
}
namespace GameLogic {
enum class PartType;
}
namespace TableManager {
class ShipSetting;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// Shows the model of a ship on a sea of its own, around which its camera turns: by itself, or with a finger that
/// touches no window. What is shown anew comes into being piece by piece.
class ShipPreview : public Engine::Component {
public:
    using Parts = std::vector<std::shared_ptr<PartInfoBind>>;

    Engine::Field<bool> canAutoRotate{this, "canAutoRotate", true};
    /// Ships that the player cannot build yet are drawn as on a blueprint.
    Engine::Field<bool> needCheckLock{this, "needCheckLock", true};
    /// For the owner to make it the main camera.
    Engine::Field<Engine::Camera> usedCamera{this, "usedCamera"};
    /// Hears in every frame where the camera has turned to, in degrees.
    Engine::Callback<void(float)> angleChange;
    // Lent by the owner, who takes them back before this ends: each is put over the parts of its kind.
    Engine::Ref<Engine::Transform> weaponCenter, armorCenter, engineCenter, bridgeCenter, supportCenter;

    /// Null for an id without a warship, which no preview can show: it changes nothing.
    static const TableManager::ShipSetting* FindShip(int shipId);

    /// Shows a ship with the parts that the player's ships of this type carry. A part type above 0 replaces only the
    /// parts of this type.
    void RefreshShip(int shipId, int partType);
    /// The same with other parts.
    void RefreshShipByPart(int shipId, const Parts& parts, int partType);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    using MountedParts = std::span<Engine::Transform* const>;
    struct Request {
        GameLogic::PartType partType;
        AvatarConfig config;
        const TableManager::ShipSetting* ship;
    };

    void OnFingerSet(const Engine::FingerPtr& finger);
    void Turn(float degrees);

    void ShowModel(const Request& request);
    void OnBodyCreated(const Request& request, Engine::SceneObject& model);
    void OnPartsCreated(const Request& request, GameLogic::PartType type, MountedParts parts);
    bool IsLocked(const Request& request) const;
    void SetLockState(const Engine::SceneObject& model) const;
    void PlaceWeaponHint(MountedParts parts) const;
    void HandleEquipHint(Engine::Transform* hint, MountedParts parts) const;
    /// The place is relative to the model.
    void PlaceHint(Engine::Transform& hint, const Engine::Vector3& place) const;

    Engine::Field<AvatarProcessorInterface> _avatarProcessor{this, "_avatarProcessor"};
    Engine::Field<Engine::Transform> _cameraHandle{this, "_cameraHandle"};
    Engine::Field<float> _rotateSpeed{this, "_rotateSpeed"};       ///< in degrees per second
    Engine::Field<float> _offsetRate{this, "_offsetRate", 0.33f};  ///< degrees for each pixel that a finger moves
    Engine::Field<std::shared_ptr<Engine::Material>> xRayMaterial{this, "xRayMaterial"};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Engine::Unset::StaysEmpty};

    EnvionmentSceneType _prevEnvSceneType = EnvionmentSceneType::None;
    int _request = 0;              ///< the number of the one that counts
    bool _isModelAwaited = false;  ///< the model of the latest request is not there yet
};
