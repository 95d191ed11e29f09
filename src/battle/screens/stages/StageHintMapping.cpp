/*
 * Finds the marker points of a chapter by searching the settings in order.
 */
#include "battle/screens/stages/StageHintMapping.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "engine/ui/RectTransform.h"

ENGINE_COMPONENT(StageMapPoints);
ENGINE_ASSET(StageHintMapping);

// An entry without a template is passed over even if its id fits. The result belongs to the
// template's prototype, not to a copy.
const StageMapPoints* StageHintMapping::GetMappingSetting(int chapterId) const {
    HOTFIX(GetMappingSetting, chapterId);
    for (const auto& setting : _settings)
        if (const auto& map = setting->mappingSetting.Get(); map && setting->chapterId == chapterId)
            return map->Prototype().Get<StageMapPoints>();
    return nullptr;
}
