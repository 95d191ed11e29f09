/*
 * Declares a panel that holds a member's id and the position chosen for him between its calls.
 * Show sets both, OnValueChange replaces the position and OnClickConfirm sends the two, so Show
 * has to come before the rest.
 */
#pragma once

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"

class ChangePositionListContentFiller;
class ManagerMemberPanel;
class ModifyMemberPositionEvent;
class PlayerPositionInfo;

/// Gives a member another position. It lies over the panel that opened it, to which it leads back.
class ChangePositionPanel : public BaseComponent {
public:
    void Show(std::uint64_t playerId);
    void Hide();
    std::uint64_t PlayerId() const { return _playerId; }

    // Hides this panel before it shows the other for the same member; closing and a matching
    // answer both end here.
    void BackManagerPanel();
    void OnClickClose();
    void OnClickConfirm();
    void OnValueChange(int positionId);

    void OnCreated() override;

private:
    void DoPlayerDataNotExist();
    void OnRecvModifyPositionEvent(const ModifyMemberPositionEvent& event);

    Engine::Field<Engine::Button> CloseButton{this, "CloseButton", &ChangePositionPanel::OnClickClose};
    Engine::Field<Engine::Button> ConfirmButton{this, "ConfirmButton", &ChangePositionPanel::OnClickConfirm};
    Engine::Field<::ManagerMemberPanel> ManagerMemberPanel{this, "ManagerMemberPanel"};
    Engine::Field<PlayerPositionInfo> PositionInfo{this, "PositionInfo"};
    Engine::Field<ChangePositionListContentFiller> ListContentFiller{this, "ListContentFiller"};

    std::uint64_t _playerId = 0;
    // Starts as the member's present position, or 0 if he isn't found.
    int _currentPositionId = 0;  ///< the choice
};
