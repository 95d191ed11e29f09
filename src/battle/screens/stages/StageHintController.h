#pragma once

#include <vector>

#include "battle/screens/stages/StageHintMapping.h"
#include "engine/template/Field.h"
#include "engine/ui/RectTransform.h"

class StageHintMapping;
class StageHintView;
class StageMapPoints;
namespace TableManager {
class ChapterSetting;
class PVEStageSetting;
}  // namespace TableManager

/// Places the markers of the stages on the map of their chapter.
class StageHintController : public Engine::Component {
public:
    /// The player has chosen a marker.
    Engine::Callback<void(const TableManager::PVEStageSetting&)> OnStageClick;

    void Refresh(const TableManager::ChapterSetting& chapter);
    void Select(int stageId);

private:
    using Stages = std::vector<const TableManager::PVEStageSetting*>;

    void HideAllHints();
    void UpdateStageHints(const Stages& stages, const StageMapPoints& map);
    StageHintView& GetHint(std::size_t index);

    Engine::Field<StageHintView> _hintView{this, "_hintView"};
    Engine::Field<std::shared_ptr<StageHintMapping>> _mapping{this, "_mapping"};

    std::vector<Engine::Ref<StageHintView>> _hints;  ///< kept from chapter to chapter
};
