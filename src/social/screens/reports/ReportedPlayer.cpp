/*
 * Shows the portrait and name of a fleet's leader, for players and the computer's fleets alike.
 * ShowReportedPlayer handles the computer's own photos and leaves the other cases to
 * ShowReportedPhoto.
 */
#include "social/screens/reports/ReportedPlayer.h"

#include "core/text/AsWritten.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/mail/MailExtraData.h"
#include "views/players/PlayerPortraitIconUI.h"

void ShowReportedPhoto(const std::shared_ptr<const Wire::PlayerPhoto>& photo, PlayerPortraitIconUI& icon) {
    photo ? icon.ShowPhoto(photo) : icon.ShowDefaultSystem();
}

void ShowReportedPlayer(const MailExtraData::PlayerFleet& fleet, bool isNPC, PlayerPortraitIconUI& icon,
                        LanguageSwitcher& name) {
    // A computer's fleet without a photo takes the other branch and ends with the default
    // portrait.
    if (isNPC && fleet.PlayerPhoto)
        icon.ShowNPCPhoto(fleet.PlayerPhoto);
    else
        ShowReportedPhoto(fleet.PlayerPhoto, icon);
    if (isNPC)
        name.SetStringKey(fleet.PlayerName);
    else
        name.SetText(Core::AsWritten(fleet.GuildName + fleet.PlayerName));
}
