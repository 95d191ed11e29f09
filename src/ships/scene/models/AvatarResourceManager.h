#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "ships/scene/models/AvatarConfig.h"
#include "ships/scene/models/EquipTemplateInfo.h"

class AvatarShipLevelInfo;
namespace Engine {
class Material;
}

/// Loads what ship models are built from, and keeps it until the scene changes.
///
/// What is kept is served inside the request, the rest in a later frame. Every request calls back: without a body when
/// the asset is missing. The lists that callbacks get are refilled by the next request, also by a nested one.
class AvatarResourceManager : public Singleton<AvatarResourceManager> {
public:
    using DataCallback = Engine::Callback<void(const ModelTemplate& body, const ModelTemplates& staticParts,
                                               const ModelTemplates& dynamicParts, const ModelTemplate& otherObject)>;
    using ActionT6 = Engine::Callback<void(const ModelTemplate& body, const ModelTemplates& weapon,
                                           const ModelTemplates& armor, const ModelTemplates& other,
                                           const ModelTemplates& engine, const ModelTemplate& otherObject)>;
    using MaterialsCallback = Engine::Callback<void(const std::vector<std::shared_ptr<Engine::Material>>& materials)>;

    void Initialize();

    // The configuration gets its defaults. Without one the body is that of normal detail, and there are no parts.
    void GetAvatarData(GameLogic::UnitType unitType, int shipLevel, DataCallback finishCallback,
                       AvatarConfig* config = nullptr);
    void GetSeparateAvatarData(GameLogic::UnitType unitType, int shipLevel, ActionT6 finishCallback,
                               AvatarConfig* config = nullptr);
    /// Adds the part's templates to the list. Loads nothing: false when the asset is not kept.
    bool GetAvatarPartData(GameLogic::UnitType unitType, int shipLevel, int partID, int quality,
                           ModelTemplates& templates, bool useHighPoly) const;
    void GetAvatarUsedMaterial(GameLogic::UnitType unitType, int shipLevel, bool useHighPoly,
                               MaterialsCallback onMaterials);

private:
    using InfoPtr = std::shared_ptr<const AvatarShipLevelInfo>;
    using Serve = std::function<void(const AvatarShipLevelInfo& info)>;

    void OnSingletonInitialize() override { Initialize(); }
    void OnSingletonDestroy() override;
    void OnEnterEmptyScene();

    /// Null when it is not kept.
    InfoPtr Kept(const std::string& path) const;
    Engine::Routine Load(std::string path, Serve serve);

    Utility::Scene::ChangeSceneListener _listener;
    std::map<std::string, InfoPtr, std::less<>> _cache;
    bool _isInitialized = false;
    ModelTemplates _staticParts, _dynamicParts, _weaponParts, _armorParts, _otherParts, _engineParts;
};
