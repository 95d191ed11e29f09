/*
 * Declares the panel as a component whose parts are bound by name and whose buttons are given
 * their click handlers along with their fields. Everything it does concerns the one member in
 * _playerId, which Show sets and the handlers read. It keeps the id and not the member's data, so
 * that each use finds the current entry or learns that he is gone.
 */
#pragma once

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"

class AbdicateResponseEvent;
class ChangePositionPanel;
class KickMemberResponseEvent;
class PlayerPositionInfo;
enum class EGuildAuthority : std::int32_t;

namespace Engine {
class Readiness;
}

/// What the player can do with another member of his alliance.
class ManagerMemberPanel : public BaseComponent {
public:
    // Closes the panel and logs a warning if the member is not listed or PlayerSystem is missing.
    void Show(std::uint64_t playerId);
    void Hide();

    void OnClickProfile();
    void OnClickMail();
    void OnClickSendGift();
    void OnClickTransfer();
    void OnClickKick();
    void OnClickAbdicate();

    /// Whether the player has this right.
    bool CheckAuthority(EGuildAuthority authority) const;
    /// Whether he stands above this member.
    bool CheckAuthority(std::uint64_t memberId) const;

    void OnCreated() override;

private:
    using Member = std::shared_ptr<Wire::GuildMemberData>;

    /// As he is listed now; null when he is gone.
    Member Listed() const;
    // Closes the panel, tells the player that the member is gone and requests the member list
    // again.
    void DoPlayerDataNotExist();
    void OnRecvKickResponse(const KickMemberResponseEvent& event);
    // Closes this panel and the one for changing positions.
    void OnRecvKickEventNotify();
    void OnRecvAbdicateResopnse(const AbdicateResponseEvent& event);

    using Button = Engine::Button;
    Engine::Field<Engine::SceneObject> Mask{this, "Mask"};
    Engine::Field<ChangePositionPanel> ThansferPanel{this, "ThansferPanel"};
    Engine::Field<PlayerPositionInfo> PositionInfo{this, "PositionInfo"};
    Engine::Field<Button> CloseButton{this, "CloseButton", &ManagerMemberPanel::Hide};
    Engine::Field<Button> ProfileButton{this, "ProfileButton", &ManagerMemberPanel::OnClickProfile};
    Engine::Field<Button> MailButton{this, "MailButton", &ManagerMemberPanel::OnClickMail};
    Engine::Field<Button> ThansferButton{this, "ThansferButton", &ManagerMemberPanel::OnClickTransfer};
    // Show sets this and MayKick from the rank and the right together; the click handlers make the
    // same checks again.
    Engine::Field<Engine::Readiness> MayTransfer{this, "MayTransfer"};
    Engine::Field<Button> KickButton{this, "KickButton", &ManagerMemberPanel::OnClickKick};
    Engine::Field<Engine::Readiness> MayKick{this, "MayKick"};
    Engine::Field<Button> AbdicateButton{this, "AbdicateButton", &ManagerMemberPanel::OnClickAbdicate};
    Engine::Field<Button> GiftButton{this, "GiftButton", &ManagerMemberPanel::OnClickSendGift};

    // The member last passed to Show. Hide leaves it as it is, and 0 stands until the first Show.
    std::uint64_t _playerId = 0;
};
