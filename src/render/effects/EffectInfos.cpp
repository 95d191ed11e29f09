/*
 * Finds an effect's record by walking the list in order and comparing the whole short name, case
 * included.
 */
#include "render/effects/EffectInfos.h"

#include "engine/template/AssetFields.h"

namespace Utility::Effect {

ENGINE_ASSET(EffectInfos);
ENGINE_ASSET(EffectParticleOrderTable);

const EffectInfo* EffectInfos::Find(std::string_view effectPath) const {
    for (const auto& info : effectInfos)
        if (info->effectPath.Get() == effectPath) return &*info;
    return nullptr;
}

}  // namespace Utility::Effect
