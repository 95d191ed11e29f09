/*
 * Lets the player pick a relation to another alliance, explains it and sends the request. Show
 * stores the other alliance and Refresh sets the three toggles to the relation in force. The
 * toggles then call back into Toggle and DisableButtons, which keep _currentToggle and the buttons
 * in step with the choice. Confirm sends _currentToggle, and the answer arrives as an event that
 * gives a hint and may close the panel. Update notifications reread the relation from GuildSystem.
 */
#include "alliance/screens/relations/RelationSettingPanel.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/flags/GuildFlagMixer.h"
#include "alliance/screens/relations/GuildRelationToggle.h"
#include "alliance/screens/relations/RelationText.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/catalogue/GuildRelationEvents.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "ui/hints/HintManager.h"

ENGINE_COMPONENT(RelationSettingPanel);

void RelationSettingPanel::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&RelationSettingPanel::OnRecvModifyResponse);
    RegisterListener<RelationUpdateNotifyEvent>(&RelationSettingPanel::OnRecvUpdateRelationNotify);
}

// The info must not be null. It is stored before RefreshFromStore, which looks up the relation by
// its GuildId.
void RelationSettingPanel::Show(std::shared_ptr<::GuildInfo> info) {
    HOTFIX(Show, info);
    GetObject().SetActive(true);
    _guildInfo = std::move(info);
    RefreshFromStore();
    GuildName->SetText(_guildInfo->GetShortNameWithGuildName());
    FlagMixer->SetFlagData(_guildInfo->Flag);
}

void RelationSettingPanel::RefreshFromStore() {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Notifications can arrive before the panel was ever shown, when _guildInfo is still null.
    if (!guilds || !guilds->GuildInfo() || !_guildInfo) return;
    Refresh(guilds->GuildInfo()->GetRelation(_guildInfo->GuildId));
}

void RelationSettingPanel::Refresh(const std::shared_ptr<const Wire::GuildRelation>& relation) {
    HOTFIX(Refresh, relation);
    _guildRelation = relation ? relation->relationType.As<EGuildRelation>() : EGuildRelation::eNeutral;
    // Without a record the relation in force is neutral, yet the explanation starts with alliance,
    // so the player reads about something that can be chosen.
    _currentToggle = relation ? _guildRelation : EGuildRelation::eAlliance;
    // Copied because the toggles set below may call Toggle, which overwrites _currentToggle.
    const EGuildRelation explained = _currentToggle;
    for (GuildRelationToggle* const toggle : {AlliesToggle.Get(), FriendlyToggle.Get(), HostileToggle.Get()})
        toggle->SetRelation(_guildRelation);
    // Comes after the toggles, since their own refresh may have enabled a button.
    DisableButtons();
    if (const std::string name = RelationText::Of(_guildRelation).name; !name.empty())
        CurrentRelationText->SetStringKey("{UI_GuildRelation_7}", {name});
    SetRelationInfo(explained);
}

void RelationSettingPanel::SetRelationInfo(EGuildRelation relation) {
    HOTFIX(SetRelationInfo, relation);
    const auto [name, description] = RelationText::Of(relation);
    // Without a name the texts stay as they are.
    if (name.empty()) return;
    RelationInfoTitleText->SetStringKey("{UI_GuildRelation_8}", {name});
    RelationInfoContentText->SetStringKey(description);
}

void RelationSettingPanel::Toggle(EGuildRelation relation) {
    HOTFIX(Toggle, relation);
    // OnClickConfirm sends this value later, so it has to follow each choice.
    _currentToggle = relation;
    SetRelationInfo(relation);
}

void RelationSettingPanel::DisableButtons() {
    HOTFIX(DisableButtons);
    ConfirmButton->SetInteractable(false);
    ApplicationButton->SetInteractable(false);
}

// Requests.

void RelationSettingPanel::Request(EGuildRelation relation) {
    auto* const guilds = GetSubsystem<GuildSystem>();
    // Nothing changes here until the answer or a notification comes in.
    if (guilds && _guildInfo) guilds->RequestModifyRelation(_guildInfo->GuildId, relation);
}

void RelationSettingPanel::OnClickConfirm() {
    HOTFIX(OnClickConfirm);
    Request(_currentToggle);
}

void RelationSettingPanel::OnClickApplication() {
    HOTFIX(OnClickApplication);
    // Always asks for an alliance, whatever _currentToggle holds.
    Request(EGuildRelation::eAlliance);
}

void RelationSettingPanel::OnClickBack() {
    HOTFIX(OnClickBack);
    DoBack();
}

void RelationSettingPanel::DoBack() {
    HOTFIX(DoBack);
    GetObject().SetActive(false);
}

// Answers, also to what the window of all relations asks.

void RelationSettingPanel::OnRecvUpdateRelationNotify() {
    HOTFIX(OnRecvUpdateRelationNotify);
    RefreshFromStore();
}

void RelationSettingPanel::OnRecvModifyResponse(const ModifyRelationResponseEvent& event) {
    HOTFIX(OnRecvModifyResponse, event);
    using enum EGuildResultRelation;
    const auto hint = [](const char* key) { HintManager::PushHintMessage(key); };
    // These messages have a placeholder for the highest number of applicants, which is read from
    // the settings.
    const auto hintOfMost = [](const char* key) {
        HintManager::PushHintMessage(key, {TableManager::ParameterSettings::SingleSetting().MaxGuildApplicant});
    };
    switch (event.Result) {
        case eGRR_Success:
            if (!event.GuildRelation) return;
            if (event.GuildRelation->relationType == EGuildRelation::eAlliance) return hint("UI_Guild_Relation5");
            hint(event.GuildRelation->inviting ? "UI_GuildRelation_16" : "UI_GuildRelation_14");
            // Answers about another alliance give their hint but leave this panel alone.
            if (!_guildInfo || event.GuildRelation->packGuildId != _guildInfo->GuildId) return;
            Refresh(event.GuildRelation);
            return DoBack();
        case eGRR_NotJoinGuild:
            return hint("UI_Guild_Audit_2");
        case eGRR_NoAuthority:
            return hint("UI_Guild_GuildAuthority_21");
        // Friendly, hostile and allied lists each have their own message; the last choice on this
        // panel picks it, and neutral gives none.
        case eGRR_RelationFull:
            if (_currentToggle == EGuildRelation::eFriendly) return hint("UI_Guild_Relation1");
            if (_currentToggle == EGuildRelation::eHostile) return hint("UI_Guild_Relation11");
            if (_currentToggle == EGuildRelation::eAlliance) return hint("UI_Guild_Relation6");
            return;
        case eGRR_InviteFull:
            return hintOfMost("{UI_Guild_Relation3}");
        case eGRR_BeInvitedFull:
            return hintOfMost("{UI_Guild_Relation4}");
        case eGRR_GuildNotExist:
            return hint("UI_Guild_GuildSettingBasic_4");
        case eGRR_AlreadyInvited:
            return hint("UI_Guild_Relation5");
        default:
            return;
    }
}
