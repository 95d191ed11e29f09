/*
 * Gives both detail renderers the variant of their base material for a quality. Variants are only
 * looked up, so QualityMaterialManager must have created them before.
 */
#include "services/settings/QualityManagerGeneral.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(QualityManagerGeneral);

void QualityManagerGeneral::SetQuality(ItemQualityLevel quality) {
    HOTFIX(SetQuality, quality);
    const auto show = [quality](Engine::MeshRenderer* renderer, const std::shared_ptr<Engine::Material>& base) {
        if (renderer && base) renderer->SetMaterial(QualityMaterialManager::GetQulityMaterial(*base, quality));
    };
    show(_rendLOD1, _lod1MatBase);
    show(_rendLOD2, _lod2MatBase);
}
