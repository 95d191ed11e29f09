#pragma once

#include <vector>

#include "events/component/BaseComponent.h"
#include "tools/simulator/launch/SimulatorLogView.h"
#include "ui/lists/ListScrollRect.h"

class SimulatorLogEvent;

namespace SimulateEditor {

/// Stands over a battle that was started from the simulator and lists its records, except for those of moves.
class SimulatorContentFilter : public BaseComponent, public IContentFiller {
public:
    const std::vector<SimulatorLogCollect>& Logs() const { return logs; }

    /// The button: shows and hides the list.
    void OnLogWindowShow();

    // For the list.
    int GetItemCount() override { return int(logs.size()); }
    int GetItemType(int) override { return 0; }
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

    void OnStart() override;
    void OnFrame() override;

private:
    void OnReceieveLogEvent(const SimulatorLogEvent& event);

    Engine::Field<SimulatorLogView> usedTemplate{this, "usedTemplate"};
    Engine::Field<ListScrollRect> usedScrollRect{this, "usedScrollRect"};
    Engine::Field<Engine::SceneObject> rootSceneObject{this, "rootSceneObject"};

    std::vector<SimulatorLogCollect> logs;
    bool _hasNews = false;  ///< that the list does not show yet
};

}  // namespace SimulateEditor
