/*
 * Shows the invitation to an alliance that came with a mail, and sends the player's answer. Init
 * has to come first: it fills the view and keeps the mail, the alliance id and the closing
 * callback, which Reply uses later. Accepting and declining take the same path and differ only in
 * the flag sent to GuildSystem. Either answer also closes the view and asks for the mail to be
 * deleted.
 */
#include "alliance/screens/applications/GuildInviteUI.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/bus/EventSystem.h"
#include "protocol/messages/Mail.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/mail/MailData.h"
#include "social/mail/MailEvents.h"
#include "tables/player/LanguageSettings.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(GuildInviteUI);

// The invitation is only read during this call, and just its alliance id is kept. The mail and the
// callback are moved into the members, because they are needed until the answer.
void GuildInviteUI::Init(std::shared_ptr<MailData> mail, const Wire::InviteGuildData& invitation,
                         Engine::Callback<void()> onHide) {
    HOTFIX(Init, mail, invitation, onHide);
    using Core::AsWritten;
    using ORVUtility::ConvertIntToStringWithCommas;
    _mailData = std::move(mail);
    _guildID = invitation.packGuildId;
    _onHide = std::move(onHide);
    portrait->ShowPhoto(invitation.playerPhoto);
    flag->SetFlagData(invitation.guildFlag);
    titleText->SetStringKey(
        "{UI_Guild_UIAllianceMemberVerify_5}",
        {AsWritten(invitation.leader), AsWritten(invitation.shortName), AsWritten(invitation.name)});
    guildNameText->SetText(ORVUtility::NameWithGuildName(invitation.shortName, invitation.name));
    nameText->SetText(AsWritten(invitation.leader));
    powerText->SetText(ConvertIntToStringWithCommas(invitation.totalPower.Value()));
    // Written as present and greatest number, so 37 members of at most 100 read "37 / 100".
    memberText->SetText(Core::Format("{0} / {1}", invitation.memberCount.Value(), invitation.maxMemberCount.Value()));
    giftLevelText->SetText(ConvertIntToStringWithCommas(invitation.giftLevel.Value()));
    ShowLanguage(int(invitation.language));
    // A position needs both coordinates. If either was not sent, a fixed text takes its place, so
    // that no half position appears.
    if (invitation.positionX.Specified() && invitation.positionY.Specified())
        positionText->SetText(ORVUtility::CoordinateString(invitation.positionX, invitation.positionY));
    else
        positionText->SetStringKey("{UI_Guild_MainUI31}");
}

void GuildInviteUI::ShowLanguage(int languageId) {
    HOTFIX(ShowLanguage, languageId);
    const auto* const language = TableManager::LanguageSettings::Get(languageId);
    // The value for all languages has a text of its own and is tested first, whatever the table
    // holds for it. An id that the table does not know gives an empty key.
    languageText->SetStringKey(languageId == ConstantDefine::AllLanguageId ? "{AllLanguage}"
                               : language                                  ? language->Key
                                                                           : "");
}

void GuildInviteUI::OnClickAccept() {
    HOTFIX(OnClickAccept);
    Reply(true);
}

void GuildInviteUI::OnClickCancel() {
    HOTFIX(OnClickCancel);
    Reply(false);
}

void GuildInviteUI::Reply(bool isAccepted) {
    HOTFIX(Reply, isAccepted);
    // The answer goes out before the callback closes the view. The event about the mail is last
    // and goes to the global bus.
    if (auto* const guilds = GetSubsystem<GuildSystem>()) guilds->RequestReplyInvitation(_guildID, isAccepted);
    _onHide();
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(MailDeleteEvent::Allocate(_mailData));
}
