/*
 * Lets an officer view and edit the alliance's settings and sends the edits to the guild system.
 * Showing the panel first enables controls by the player's rights, then fills them from the
 * alliance's present data and keeps a snapshot of what they show. Confirming compares the controls
 * with that snapshot and puts the differences on top of the alliance's current values. The two
 * names go another way: each opens a rename window and is left out of the comparison. The server's
 * answer, or a notice that the settings were modified, fills the panel anew.
 */
#include "alliance/screens/management/GuildSettingPanel.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "engine/ui/Utf8.h"
#include "events/catalogue/SubsystemEvents.h"
#include "player/ChangeNameInitData.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/ItemTypes.h"
#include "tables/player/LanguageSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/numbers/CommonNumberInput.h"
#include "ui/windows/UIManager.h"
#include "views/language/LanguageSelectionListView.h"

ENGINE_COMPONENT(GuildSettingPanel);

namespace {

constexpr const char* NoOwnAlliance = "GuildSettingPanel player doesn't join guild or guildInfo!";

/// Null without one.
const char* AnswerToNewSettings(EGuildResultSetData result) {
    // Several results share a message, so the hint alone doesn't tell which of them came back.
    switch (result) {
        using enum EGuildResultSetData;
        case eGRSD_Unknown:
            return "{UI_Guild_Feedback_17}";
        case eGRSD_Success:
            return "{UI_Guild_GuildSettingPanel_2}";
        case eGRSD_NameDuplicate:
            return "{UI_Guild_CreateGuildView_4}";
        case eGRSD_ShortNameDuplicate:
            return "{UI_Guild_CreateGuildView_5}";
        case eGRSD_BothNameDuplicate:
            return "{UI_Guild_CreateGuildView_6}";
        case eGRSD_NameLengthError:
        case eGRSD_NameFormateError:
            return "{UI_Guild_CreateGuildView_11}";
        case eGRSD_ShortNameLengthError:
        case eGRSD_ShortNameFormateError:
            return "{UI_Guild_CreateGuildView_12}";
        case eGRSD_BulletinLengthError:
            return "{UI_Guild_CreateGuildView_13}";
        case eGRSD_DiamondNotEnough:
            return "{UI_Guild_CreateGuildView_10}";
        // Each missing right gets the same message, whichever setting was refused.
        case eGRSD_NoAuthorityName:
        case eGRSD_NoAuthorityBulletin:
        case eGRSD_NoAuthorityLanguage:
        case eGRSD_NoAuthorityJoinLimit:
            return "{UI_Storage_ItemInfo_cancel_2}";
        // The caller shows no hint for a result that isn't listed here.
        default:
            return nullptr;
    }
}

}  // namespace

void GuildSettingPanel::OnShow() {
    HOTFIX(OnShow);
    RegisterListener(&GuildSettingPanel::OnRecvModifySettingEvent);
    // The handlers for this event and the next take no argument, so the event type must be named;
    // the one above is found from its handler's parameter.
    RegisterListener<GuildSettingModifyEvent>(&GuildSettingPanel::OnRecvSettingModifyNotify);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&GuildSettingPanel::OnReloaded);
    // Rights come before contents: RefreshInfo returns without a word when the guild system is
    // missing and relies on this call to have logged it.
    SetAuthority();
    RefreshInfo();
}

void GuildSettingPanel::OnHide() {
    HOTFIX(OnHide);
    // Undoes the registrations of OnShow, so a hidden panel doesn't refill itself and showing it
    // again doesn't double them.
    UnregisterAllEvent();
}

void GuildSettingPanel::OnReloaded() {
    HOTFIX(OnReloaded);
    SetAuthority();
    // Equal values mean there are no unsaved edits, so refilling loses nothing. If the player has
    // altered, say, the required level from 5 to 8, the two differ and the 8 stays on the screen.
    if (Shown() == _filled) RefreshInfo();  // or the player is writing
}

void GuildSettingPanel::OnClickClose() {
    HOTFIX(OnClickClose);
    UIManager::Instance()->DestroyUI(UIName::GuildSettingUI);
}

// Looks up the player's own authority among the alliance's members and switches each group of
// controls by one right. Each early return leaves the controls as they were. The confirm button
// isn't tied to a right here; a refusal comes back as a result with its own hint.
void GuildSettingPanel::SetAuthority() {
    HOTFIX(SetAuthority);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!guilds) return Debug::LogError("GuildSystem doesn't ready!");
    if (!player) return Debug::LogError("playerSystem doesn't ready!");
    const std::uint64_t playerId = player->PlayerId().Value();
    // Without alliance data this is null, just as for a player who isn't found, so both cases end
    // in the log line below.
    const auto own = guilds->GuildInfo() ? guilds->GuildInfo()->MembersInfo().GetAuthorityInfo(playerId) : nullptr;
    if (!own) return Debug::LogErrorFormat("GuildAuthority Cant't found PlayerId{0}!", playerId);
    // Applies one right to however many controls are passed, so controls that belong together
    // can't end up in different states.
    const auto allow = [&own](EGuildAuthority right, auto&... controls) {
        (controls->SetInteractable(own->IsPermission(right)), ...);
    };
    allow(EGuildAuthority::eGA_ChangeName, ChangeGuildName, ChangeShortName);
    allow(EGuildAuthority::eGA_ChangePublicInfo, InputFieldPublicInfo);
    allow(EGuildAuthority::eGA_ChangeLimitApplication, ToggleVerify, ToggleNoVerify, PowerMinRequired,
          LevelMinRequired);
    allow(EGuildAuthority::eGA_ChangeLanguage, LanguageButton);
}

void GuildSettingPanel::RefreshInfo() {
    HOTFIX(RefreshInfo);
    constexpr int MostPower = 99'999'999, MostLevel = 30;
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return;  // SetAuthority has said so
    // GuildInfo is dereferenced right below, so this check has to stay ahead of it.
    if (!guilds->IsJoinGuild()) return Debug::LogError(NoOwnAlliance);
    const DetailGuildInfo& guild = *guilds->GuildInfo();
    GuildName->SetText(guild.Name);
    GuildShortName->SetText(guild.ShortName);
    InputFieldPublicInfo->SetText(guild.Bulletin);
    // Brings the counter in line with the text just set, without waiting for the player to type.
    OnInputText();
    // The one that goes on turns the other off, which a group refuses otherwise.
    (guild.IsVerify ? ToggleVerify : ToggleNoVerify)->SetOn(true);
    PowerMinRequired->Init(guild.MinRequiredPower, MostPower);
    LevelMinRequired->Init(guild.MinRequiredLevel, MostLevel);
    OnSelectedLanguage(guild.LanguageId);
    // Must stay last. The snapshot is read back from the controls instead of being copied from the
    // alliance, so a value that a control changes when it is set doesn't later pass for an edit by
    // the player.
    _filled = Shown();
}

// Changing.

void GuildSettingPanel::OnInputText() {
    HOTFIX(OnInputText);
    // The length is in UTF-16 units, so a character beyond the basic plane counts twice: one
    // letter and one such emoji give 3. The limit is passed as text for display; nothing is cut
    // here.
    PublicInfoCount->SetStringKey("UI_Guild_CreateGuild_7",
                                  {Engine::Utf16Length(InputFieldPublicInfo->GetText()), "256"});
}

// Hands the present name to the rename window. What comes of it doesn't pass through
// OnClickConfirm.
void GuildSettingPanel::Rename(EItemEffectType which, const Engine::Text& present) {
    HOTFIX(Rename, which, present);
    UIManager::Instance()->Show(UIName::PlayerChangeNameUI, ChangeNameInitData::Create(which, true, present.GetText()));
}

void GuildSettingPanel::OnClickChangeGuildName() {
    HOTFIX(OnClickChangeGuildName);
    Rename(EItemEffectType::eCHANGE_GUILD_NAME, *GuildName);
}

void GuildSettingPanel::OnClickChangeShortName() {
    HOTFIX(OnClickChangeShortName);
    Rename(EItemEffectType::eCHANGE_GUILD_SHORT_NAME, *GuildShortName);
}

void GuildSettingPanel::OnClickSelectLanguage() {
    HOTFIX(OnClickSelectLanguage);
    const auto data = std::make_shared<LanguageInitData>();
    // The choice comes back through OnSelectedLanguage and changes the panel alone; it is sent
    // with the other settings on confirming.
    data->SelectResult = {this, [this](std::int32_t languageId) { OnSelectedLanguage(languageId); }};
    data->DefaultLanguageId = _selectLanguageId;
    data->OpenType = OpenLanguageUIType::ChangeUILanguage;
    UIManager::Instance()->Show(UIName::LanguageSelectionUI, data);
}

// Serves both the filling of the panel and the player's choice. An id without a row in the table
// is still kept, so comparing and sending go on working with it.
void GuildSettingPanel::OnSelectedLanguage(std::int32_t languageId) {
    HOTFIX(OnSelectedLanguage, languageId);
    _selectLanguageId = languageId;
    const auto* const language = TableManager::LanguageSettings::Get(languageId);
    LanguageText->SetStringKey(language ? language->Key : "");
}

// Sending.

void GuildSettingPanel::OnClickConfirm() {
    HOTFIX(OnClickConfirm);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return Debug::LogError("GuildSystem doesn't ready!");
    // SendCommand dereferences the alliance's data unchecked and depends on this test.
    if (!guilds->IsJoinGuild()) return Debug::LogError(NoOwnAlliance);
    SendCommand(*guilds);
}

// Collects what the controls hold now, in the same form as the snapshot, so that the two can be
// compared field by field or as a whole.
GuildSetting GuildSettingPanel::Shown() const {
    HOTFIX(Shown);
    return {.Name = GuildName->GetText(),
            .ShortName = GuildShortName->GetText(),
            .Bulletin = InputFieldPublicInfo->GetText(),
            .LanguageId = _selectLanguageId,
            .IsVerify = ToggleVerify->IsOn(),
            .MinRequiredPower = PowerMinRequired->Count(),
            .MinRequiredLevel = int(LevelMinRequired->Count())};
}

void GuildSettingPanel::SendCommand(GuildSystem& guilds) {
    HOTFIX(SendCommand, guilds);
    const DetailGuildInfo& guild = *guilds.GuildInfo();
    const GuildSetting shown = Shown();
    // Starts from the alliance's current values, so the request is complete even when a single
    // field was edited.
    GuildSetting wanted{.Name = guild.Name,
                        .ShortName = guild.ShortName,
                        .Bulletin = guild.Bulletin,
                        .LanguageId = guild.LanguageId,
                        .IsVerify = guild.IsVerify,
                        .MinRequiredPower = guild.MinRequiredPower,
                        .MinRequiredLevel = guild.MinRequiredLevel};
    // What the player has left alone may have been changed by another officer meanwhile.
    const auto take = [&](auto GuildSetting::*field) {
        // Example: the panel was filled with a required power of 1000, and the alliance's value
        // has since become 5000. If the player changed just the language, 1000 equals the snapshot
        // and the request keeps 5000.
        if (shown.*field != _filled.*field) wanted.*field = shown.*field;
    };
    // Name and short name are left out on purpose: the labels can't be edited here, so the
    // alliance's own values go along.
    take(&GuildSetting::Bulletin);
    take(&GuildSetting::LanguageId);
    take(&GuildSetting::IsVerify);
    take(&GuildSetting::MinRequiredPower);
    take(&GuildSetting::MinRequiredLevel);
    guilds.RequestChangeGuildSetting(wanted);
}

void GuildSettingPanel::OnRecvModifySettingEvent(const ModifyGuildSettingResponseEvent& event) {
    HOTFIX(OnRecvModifySettingEvent, event);
    if (const char* const hint = AnswerToNewSettings(event.ModifyResult)) HintManager::PushHintMessage(hint);
    // After a success the snapshot must match the new settings, or the next confirm would compare
    // with outdated ones. After a refusal the player's entries stay, ready to be corrected.
    if (event.ModifyResult == EGuildResultSetData::eGRSD_Success) RefreshInfo();
}

void GuildSettingPanel::OnRecvSettingModifyNotify() {
    HOTFIX(OnRecvSettingModifyNotify);
    HintManager::PushHintMessage("UI_Guild_GuildSettingPanel_4");
    RefreshInfo();
}
