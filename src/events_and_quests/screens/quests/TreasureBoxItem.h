#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Button.h"
#include "events_and_quests/activities/ActivityTypes.h"

class SceneObjectSwitch;
class StorageItemBind;
class TraceEmission;

/// One treasure box of the seven-day event. A tap opens it, or shows what is inside.
class TreasureBoxItem : public Engine::Component {
public:
    void Set(int boxLevel, int rewardId, TreasureBoxState state);
    /// The server has opened it: the contents fly away.
    void SetReceived(TreasureBoxState state);
    void OnClick();

private:
    void SetView(TreasureBoxState state);

    Engine::Field<SceneObjectSwitch> IconSwitch{this, "IconSwitch"};  ///< 1 for a closed box, 2 for an open one
    Engine::Field<Engine::SceneObject> Effect{this, "Effect"};        ///< it waits to be opened
    Engine::Field<TraceEmission> TraceEffect{this, "TraceEffect"};    ///< its end is where rewards are kept
    Engine::Field<Engine::Button> Button{this, "Button"};

    std::vector<std::shared_ptr<StorageItemBind>> _detailRewardList;
    TreasureBoxState _state = TreasureBoxState::UnFinish;
    int _boxId = 0;
};
