/*
 * Fills the mail line for a scouting event, with one entry point for scouts who came to the port
 * and one for scouts who failed. Each sets title, picture and text in its own way, then hands over
 * to Refresh for the place, the time and the unread mark. Both also work for a mail that has no
 * scout report.
 */
#include "social/screens/mail/BeScoutMailUI.h"

#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/mail/MailData.h"
#include "social/screens/reports/ReportedPlayer.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/time/HistoryTime.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(BeScoutMailUI);

void BeScoutMailUI::Init(const MailData& mail) {
    HOTFIX(Init, mail);
    TitleText->SetStringKey("{UI_Mail_Text_4}");
    const auto& report = mail.ScoutReportData;
    ShowReportedPhoto(report ? report->playerPhoto : nullptr, *PlayerIcon);
    ContentText->SetStringKey(
        "{UI_Mail_Text_5}",
        {report ? ORVUtility::NameWithGuildName(report->guildName, Core::AsWritten(report->playerName)) : ""});
    Refresh(mail);
}

void BeScoutMailUI::InitScoutFail(const MailData& mail) {
    HOTFIX(InitScoutFail, mail);
    TitleText->SetStringKey("{UI_Mail_Text_17}");
    PlayerIcon->ShowDefaultSystem();
    ContentText->SetStringKey(mail.Content, {mail.ParamList.begin(), mail.ParamList.end()});
    Refresh(mail);
}

void BeScoutMailUI::Refresh(const MailData& mail) {
    HOTFIX(Refresh, mail);
    const auto& report = mail.ScoutReportData;
    // The place needs at least three entries in the position. With two entries, or with no report
    // at all, the object is hidden and its Init is skipped.
    const bool hasPlace = report && report->playerPosition.size() > 2;
    CoordinateText->GetObject().SetActive(hasPlace);
    if (hasPlace) CoordinateText->Init(report->playerPosition, TableManager::WorldBuildingSettings::CapitalSize());
    HistoryTime::Show(*TimeText, mail.SendTime);
    UnreadObj->SetActive(!mail.Read);
}
