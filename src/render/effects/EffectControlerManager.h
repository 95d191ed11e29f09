#pragma once

#include <array>
#include <list>
#include <utility>
#include <vector>

#include "core/singleton/Singleton.h"
#include "render/effects/EffectSharedUVController.h"
#include "render/effects/IEffectControler.h"

namespace Engine {
class Material;
}

/// Switches the lasting effects of buildings by the level of quality, the saving of power and full-screen windows, and
/// scrolls the textures of effects in step.
class EffectControlerManager : public Singleton<EffectControlerManager> {
public:
    using Pack = EffectSharedUVController::EffectSharedUVInfoPack;

    /// Renderers that scroll materials of one name by the same curves, and so share one copy.
    struct GroupInfo {
        std::shared_ptr<Engine::Material> materialInstance, targetSharedMaterial;
        std::vector<const Pack*> registeredPacks;  ///< never read through
        std::vector<std::pair<Engine::NameId, std::shared_ptr<EffectSharedUVOffetInfos>>> propertyCurveRecords;
    };

    /// False when it is registered already. A building's effect is switched on, if the level of quality has them.
    bool RegisterEffectControler(IEffectControler& controler);
    bool HasEffectControler(const IEffectControler& controler) const;
    bool UnRegisterEffectControler(IEffectControler& controler);
    /// Those of buildings stay off at a level of quality that has none.
    void SetActive(EffectControlerType type, bool active);
    void SetQuality(EffectControlerType type, EffectQuality quality);
    /// Stops listening to windows.
    void Destroy();

    /// Gives the renderer its group's material; one without a material is ignored. Throws std::invalid_argument when a
    /// new group would have a property twice.
    void RegisterSharedUV(const Pack& pack);
    /// The renderers keep their materials.
    void UnRegisterSharedUV(const EffectSharedUVController* controller);
    /// The oldest that matches, or null.
    GroupInfo* GetMatchGroup(const Pack& pack);
    bool HasMatchGroup(const GroupInfo& group, const Pack& pack) const;

    void OnStart() override;
    void OnFrame() override;

protected:
    void OnAwake() override;

private:
    using Controlers = std::vector<Engine::Ref<IEffectControler>>;

    std::array<Controlers, std::size_t(EffectControlerType::TypeEnd) + 1> _effectControlerDB;
    std::list<GroupInfo> existGroups;
    float s_nowTime = 0;
};
