/*
 * Declares the panel inside the management window and binds each button to its handler where the
 * field is declared. The panel keeps no copy of the alliance or of the rights; its methods fetch
 * them from the systems when needed. A right can therefore count twice, once when the buttons are
 * shown and again at the tap.
 */
#pragma once

#include <cstdint>

#include "engine/ui/Button.h"
#include "ui/UIName.h"

class DetailGuildInfo;
class GuildFlagMixer;
class LanguageSwitcher;
// Declared with its underlying type, so it can be passed by value here without its list of values.
enum class EGuildAuthority : std::int32_t;

namespace Engine {
class Text;
}

/// The ways to all that a member may run in his alliance, and out of it.
class GuildManagePanel : public Engine::Component {
public:
    // Run by the window each time it is shown. It may close that window when the alliance's data
    // is missing, so the caller should do nothing after it.
    void OnShow();
    // Only makes the panel active; it does not renew the buttons or the alliance's name.
    void Show();

    void OnClickSetting();
    void OnClickInvitation();
    void OnClickApplications();
    void OnClickNews();
    void OnClickFlag();
    void OnClickStoreHouse();
    void OnClickDonateRank();
    void OnClickRelationShip();
    void OnClickAuthritySetting();
    void OnClickLeave();
    void OnClickClose();

private:
    // Sets each restricted button both ways, shown or hidden, so a repeated call follows rights
    // gained as well as lost.
    void DisplayButtonByAuthority();
    void ShowGuild(const DetailGuildInfo& guild);
    // False also when a system or the alliance is missing, which callers cannot tell from a
    // lacking right.
    bool CheckAuthority(EGuildAuthority authority) const;
    /// For those with the right alone; the others get a hint.
    void ShowFor(EGuildAuthority authority, UIName name);

    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<GuildFlagMixer> flag{this, "flag"};
    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Field<Engine::Button> CloseButton{this, "CloseButton", &GuildManagePanel::OnClickClose};
    Engine::Field<Engine::Button> GuildSettingButton{this, "GuildSettingButton", &GuildManagePanel::OnClickSetting};
    Engine::Field<Engine::Button> InviteButton{this, "InviteButton", &GuildManagePanel::OnClickInvitation};
    Engine::Field<Engine::Button> VerifyApplicationButton{this, "VerifyApplicationButton",
                                                          &GuildManagePanel::OnClickApplications};
    Engine::Field<Engine::Button> GuildNewsButton{this, "GuildNewsButton", &GuildManagePanel::OnClickNews};
    Engine::Field<Engine::Button> GuildFlagsButton{this, "GuildFlagsButton", &GuildManagePanel::OnClickFlag};
    Engine::Field<Engine::Button> GuildWarehouseButton{this, "GuildWarehouseButton",
                                                       &GuildManagePanel::OnClickStoreHouse};
    Engine::Field<Engine::Button> DonateRankButton{this, "DonateRankButton", &GuildManagePanel::OnClickDonateRank};
    Engine::Field<Engine::Button> RelationShipButton{this, "RelationShipButton",
                                                     &GuildManagePanel::OnClickRelationShip};
    Engine::Field<Engine::Button> AuthoritySettingButton{this, "AuthoritySettingButton",
                                                         &GuildManagePanel::OnClickAuthritySetting};
    // Not tied to a right; whether the player may leave is settled in the handler.
    Engine::Field<Engine::Button> LeaveGuildButton{this, "LeaveGuildButton", &GuildManagePanel::OnClickLeave};
};
