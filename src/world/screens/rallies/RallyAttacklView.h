#pragma once

#include "engine/ui/Button.h"
#include "world/screens/rallies/BaseRallyView.h"
#include "world/screens/rallies/RallyCountdown.h"

/// A rally of the alliance. While it gathers members may join and its leader may call it off; then he gives the word.
class RallyAttacklView : public BaseRallyView {
public:
    void Show(const RallyItemInfo& rally) override;
    void RefreshTroop(const RallyItemInfo& itemInfo) override;

    void OnClickJoinRally();
    void OnClickCancelRally();
    void OnClickMarch();

private:
    void InitRallyCountdown();
    void OnUpdateSchedule();
    void UpdateButtonState();
    static void DoJoinRally(int id);

    Engine::Field<Engine::Button> JoinButtn{this, "JoinButtn", &RallyAttacklView::OnClickJoinRally};
    Engine::Field<Engine::Button> CancelButton{this, "CancelButton", &RallyAttacklView::OnClickCancelRally};
    Engine::Field<Engine::Button> MarchButton{this, "MarchButton", &RallyAttacklView::OnClickMarch};

    RallyCountdown _gathering;
    bool _isOwner = false;  ///< the player leads it
};
