#pragma once

#include <array>
#include <span>

#include "battle/UnitType.h"
#include "engine/render/Material.h"
#include "ships/scene/models/AvatarConfig.h"
#include "ships/scene/models/EquipTemplateInfo.h"

class AvatarProcessor;

/// A place on a screen where one ship's model is built, and where its parts can be swapped.
class AvatarProcessorInterface : public Engine::Component {
public:
    using ModelCallback = Engine::Callback<void(Engine::SceneObject& model)>;
    /// With the parts of one kind that were mounted; null for each that is only recorded for combining.
    using PartsCallback = Engine::Callback<void(std::span<Engine::Transform* const> parts)>;
    using Materials = std::vector<std::shared_ptr<Engine::Material>>;

    /// The callbacks are called in the order in which they stand here.
    struct BuildOptions {
        bool setBlack = false;
        ModelCallback onCreateShipDone;
        PartsCallback onCreateWeaponDone, onCreateArmorDone, onCreateOtherDone, onCreateEngineDone;
        bool bakeAllPart = false;  ///< parts are recorded for combining, and not shown
        ModelCallback onInitDone;
        bool changeToHighMaterial = false;  ///< the level's own materials are put on the model
    };

    /// Where swaps look for parts. They find some only if the model was built in the same detail.
    Engine::Field<bool> useHighPoly{this, "useHighPoly", true};
    Engine::Field<std::shared_ptr<Engine::Material>> blackMaterial{this, "blackMaterial"};

    /// Ends the old model at once and builds the new one when its data is there, which may be inside the call. Only
    /// the latest request counts. The configuration gets its defaults.
    void InitAvatarData(GameLogic::UnitType type, int level, AvatarConfig& config, BuildOptions options);
    /// Replaces the parts of one kind; does nothing while there is no model.
    void ChangeAvatarData(GameLogic::PartType type, int partID, int quality, const PartsCallback& onUpdateDone = {});
    /// Turns an id of 0 into that of the model's basic part.
    void HandleDefautlID(GameLogic::PartType type, int& partID) const;
    /// Also drops a request that is under way.
    void DestroyAvatar();

    /// Objects with a ShipyardObjectInfo keep their layers.
    static void SetLayerRecursively(const Engine::Transform& transform, int layer);
    void SetBlackState() const;
    /// Copies of the materials take the places of those with their names.
    void ChangeMaterial(const Engine::SceneObject* model, const Materials& materials);
    void StopAllAnimation() const;

    void OnDestroyed() override { createdMaterial.clear(); }

private:
    /// The mounted parts of one kind.
    struct Keys {
        char letter;
        std::vector<std::string> inUse = {};

        const std::string& Add(std::size_t index) { return inUse.emplace_back(letter + std::to_string(index)); }
    };
    /// Weapon, armour, other and engine.
    using PartsByKind = std::array<ModelTemplates, 4>;

    void Build(const Engine::Template& body, const PartsByKind& parts, const ModelTemplate& otherObject,
               const BuildOptions& options);
    std::vector<Engine::Transform*> Mount(Keys& keys, const ModelTemplates& parts, bool combine);
    /// Null for a kind that is not shown.
    Keys* KeysOf(GameLogic::PartType type);
    void KeepCreated(const std::shared_ptr<Engine::Material>& material);

    /// Its own transform unless it is set.
    Engine::Field<Engine::Transform> _placeRoot{this, "_placeRoot", Engine::Unset::StaysEmpty};
    bool _isInitDone = false;
    bool _isSetBlack = false;
    GameLogic::UnitType _shipType{};
    int _shipLevel = 0;
    Engine::Ref<AvatarProcessor> _processor;
    Keys _weaponKeys{'w'}, _armorKeys{'a'}, _otherKeys{'o'}, _enginKeys{'e'};
    Materials createdMaterial;
    std::uint64_t _request = 0;  ///< moves on whenever a model is dropped
};
