/*
 * Fills a row with one alliance's record and turns clicks on its buttons into requests to
 * GuildSystem. SetData keeps the record in _relationInfo, and the click handlers take the alliance
 * id from there, so a row must have been given data before it is clicked. The handlers change
 * nothing on the row itself; they just send the request, ask a question or open a window.
 */
#include "alliance/screens/relations/RelationListItem.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/LanguageSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/messages/Question.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(RelationListItem);

void RelationListItem::SetData(const std::shared_ptr<Wire::GuildRelation>& relation, bool isApplication) {
    HOTFIX(SetData, relation, isApplication);
    // Stored first, because SetButtonState below reads the record from the member and not from the
    // argument.
    _relationInfo = relation;
    GuildName->SetText(ORVUtility::NameWithGuildName(relation->shortName, relation->name));
    LeaderName->SetText(Core::AsWritten(relation->leader));
    MemberdCount->SetText(Core::Format("{0}/{1}", relation->memberCount.Value(), relation->maxMemberCount.Value()));
    Might->SetText(Core::Format("{0:#,0}", relation->totalPower.Value()));
    const auto* const language = TableManager::LanguageSettings::Get(int(relation->language.Value()));
    // A language id without a table entry falls back to the AllLanguage text.
    Language->SetText(Localization::LocalizationManager::GetTextValue(language ? language->Key : "AllLanguage"));
    GiftLevel->SetText(std::to_string(relation->giftLevel.Value()));
    SetButtonState(isApplication);
    FlagMixer->SetFlagData(relation->guildFlag);
}

// The four conditions exclude one another, so exactly one button is shown. An application that the
// player's alliance sent gives Cancel, a received one gives Reply, and a listed ally gives
// RemoveAllies. A missing permission greys the button out but doesn't hide it.
void RelationListItem::SetButtonState(bool isApplication) {
    HOTFIX(SetButtonState, isApplication);
    const bool isAlly = _relationInfo->relationType == EGuildRelation::eAlliance, isOwn = _relationInfo->inviting;
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const bool mayEdit = guilds && guilds->CheckPermission(EGuildAuthority::eGA_EditGuildRelation);
    const auto show = [mayEdit](Engine::Button& button, bool isShown) {
        button.GetObject().SetActive(isShown);
        button.SetInteractable(mayEdit);
    };
    show(*RemoveAlliesButton, !isApplication && isAlly);
    show(*RemoveButton, !isApplication && !isAlly);
    show(*CancelButton, isApplication && isOwn);
    show(*ReplyButton, isApplication && !isOwn);
}

void RelationListItem::OnClickRemove() {
    HOTFIX(OnClickRemove);
    // A relation is ended by asking for the neutral one, for allies and others alike.
    if (auto* const guilds = GetSubsystem<GuildSystem>())
        guilds->RequestModifyRelation(_relationInfo->packGuildId, EGuildRelation::eNeutral);
}

void RelationListItem::OnClickCancelApplication() {
    HOTFIX(OnClickCancelApplication);
    if (auto* const guilds = GetSubsystem<GuildSystem>())
        guilds->RequestCancelAlliesApplication(_relationInfo->packGuildId);
}

void RelationListItem::OnClickReply() {
    HOTFIX(OnClickReply);
    // The row may show another alliance by the time of the answer.
    const auto reply = [guildId = _relationInfo->packGuildId.Value()](bool isAccepted) {
        return [guildId, isAccepted] {
            if (auto* const guilds = GetSubsystem<GuildSystem>())
                guilds->RequestReplyAlliesApplication(guildId, isAccepted);
        };
    };
    // Both answers send a request. The close button has no callback here, so closing the box that
    // way leaves the application open.
    MessageBoxManager::Ask(
        {.content = "UI_GuildRelation_12",
         .parameters = {Core::AsWritten(_relationInfo->shortName), Core::AsWritten(_relationInfo->name)},
         .yes = "{Message_100005}",
         .no = "{Message_100006}",
         .onYes = {this, reply(true)},
         .onNo = {this, reply(false)},
         .hasCloseButton = true});
}

void RelationListItem::OnClickGuildButton() {
    HOTFIX(OnClickGuildButton);
    UIManager::Instance()->Show(UIName::GuildUI, Engine::MakeData(_relationInfo->packGuildId.Value()));
}
