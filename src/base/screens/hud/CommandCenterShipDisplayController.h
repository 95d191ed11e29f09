#pragma once

#include <map>
#include <memory>

#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace TableManager {
class ShipSetting;
}
class AvatarProcessorInterface;
class EffectPlayer;
enum class EShipType : int;
struct AvatarConfig;

/// Moors one ship of each class at the command centre: the best that the player has researched, with the parts that he
/// has fitted. A model is built anew only when its level or its parts change.
class CommandCenterShipDisplayController : public BaseComponent {
public:
    void RefreshShip();
    /// Whether the class needs a new model for this, which counts as built from now on.
    bool CheckUpdateAvatar(EShipType shipType, int level, const AvatarConfig& config);
    /// Compares the parts alone; what is missing differs from everything.
    static bool CheckAvatarConfigDiff(const AvatarConfig* one, const AvatarConfig* other);

    void OnEnabled() override;
    void OnStart() override;

protected:
    void OnDisableFromBase() override;

private:
    struct Built {
        int level = 0;
        std::shared_ptr<const AvatarConfig> config;
    };

    void ChooseShips();
    static AvatarConfig FittedParts(EShipType shipType);
    void Build(const TableManager::ShipSetting& ship, AvatarConfig config);
    /// Null for what is no class of warship.
    AvatarProcessorInterface* BerthOf(EShipType shipType) const;
    void InitialPerlinMove();
    void OnRecvNotifyTechRefresh();
    void OnRecvNotifyEquipPartRefresh();

    Engine::Field<AvatarProcessorInterface> acAvatarProcessor{this, "acAvatarProcessor"};
    Engine::Field<AvatarProcessorInterface> btAvatarProcessor{this, "btAvatarProcessor"};
    Engine::Field<AvatarProcessorInterface> dsAvatarProcessor{this, "dsAvatarProcessor"};
    Engine::Field<AvatarProcessorInterface> smAvatarProcessor{this, "smAvatarProcessor"};
    Engine::Field<EffectPlayer> effectPlayer{this, "effectPlayer", Engine::Unset::StaysEmpty};
    Engine::Field<float> _airplaneHeightOffset{this, "_airplaneHeightOffset", 0.4f};  ///< above the deck
    Engine::Field<std::shared_ptr<Engine::Material>> _oceanMaterial{this, "_oceanMaterial"};

    std::map<EShipType, const TableManager::ShipSetting*> _shipTypeToSettingDic;
    std::map<EShipType, Built> _built;
};
