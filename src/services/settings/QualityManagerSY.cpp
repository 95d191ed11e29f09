/*
 * Leaves the model unchanged when a quality is set, and on destruction restores the base material
 * before dropping its own two.
 */
#include "services/settings/QualityManagerSY.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(QualityManagerSY);

void QualityManagerSY::SetQuality(ItemQualityLevel quality) {
    HOTFIX(SetQuality, quality);
}

void QualityManagerSY::OnDestroyed() {
    HOTFIX(OnDestroyed);
    if (_mshRenderer) _mshRenderer->SetMaterial(_baseSYMat);
    for (auto* own : {&refractionMat, &matIndividual}) *own = std::shared_ptr<Engine::Material>();
}
