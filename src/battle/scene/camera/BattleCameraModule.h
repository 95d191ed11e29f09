#pragma once

#include <optional>

#include "battle/scene/camera/CutsceneBattleData.h"
#include "battle/scene/camera/ICutsceneInterface.h"
#include "events/component/BaseComponent.h"

class CutscenePlayerEvent;

namespace BattleField {

/// Decides which attacks are shown in a close-up, and plays it.
class BattleCameraModule : public BaseComponent {
public:
    void OnStart() override;

    /// Whether an attack is chosen whose close-up has not begun.
    bool IsCutscene() const { return _cutsceneData.has_value(); }
    void SavePlayCutsceneData(const CutsceneBattleData& cutsceneData);
    void RemoveCutscene();

private:
    void OnRecvCutsceneInterfaceEvent(const CutscenePlayerEvent& playerEvent);

    Engine::Ref<ICutsceneInterface> _cutscenePlayer;
    std::optional<CutsceneBattleData> _cutsceneData;
};

}  // namespace BattleField
