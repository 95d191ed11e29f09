#include "social/screens/reports/ReportedPlayer.h"

#include "core/types/Format.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/mail/MailExtraData.h"
#include "views/players/PlayerPortraitIconUI.h"

void ShowReportedPlayer(const MailExtraData::PlayerFleet& fleet, bool isNPC, PlayerPortraitIconUI& icon,
                        LanguageSwitcher& name) {
    if (!fleet.PlayerPhoto)
        icon.ShowDefaultSystem();
    else if (isNPC)
        icon.ShowNPCPhoto(fleet.PlayerPhoto);
    else
        icon.ShowPhoto(fleet.PlayerPhoto);
    if (isNPC)
        name.SetStringKey(fleet.PlayerName);
    else
        name.SetText(Core::Format("{0}{1}", fleet.GuildName, fleet.PlayerName));
}
