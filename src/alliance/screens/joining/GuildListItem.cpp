/*
 * Shows one alliance and lets the player join it or apply. SetData keeps the shared GuildInfo,
 * fills the labels that the template has, chooses the button and listens for events tagged with
 * the alliance's id. Answers write the new join state into that GuildInfo and choose the button
 * again. _hasAsked marks the row that sent the request, so that an answer brings up hints only
 * there.
 */
#include "alliance/screens/joining/GuildListItem.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/flags/GuildFlagMixer.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Readiness.h"
#include "engine/ui/Text.h"
#include "events/catalogue/GuildEvents.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/LanguageSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/switches/ColorConfig.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"

using Localization::LocalizationManager;
using ORVUtility::ConvertIntToStringWithCommas;

ENGINE_COMPONENT(GuildListItem);

// The alliance must not be null, since it is read right away.
void GuildListItem::SetData(std::shared_ptr<GuildInfo> info) {
    HOTFIX(SetData, info);
    _guildInfo = std::move(info);
    // A row that is given another alliance must not show the hint for a request sent on behalf of
    // the former one.
    _hasAsked = false;
    const GuildInfo& guild = *_guildInfo;
    // Not every label need exist in a template; a missing one is skipped.
    const auto show = [](Engine::Text* text, const std::string& value) {
        if (!text) return;
        text->SetText(value);
        text->GetObject().SetActive(true);
    };
    show(nameText, guild.GetShortNameWithGuildName());
    show(leaderText, Core::AsWritten(guild.Leader));
    show(memberCountText, Core::Format("{0}/{1}", guild.MemberCount, guild.MaxMemberCount));
    show(powerText, ConvertIntToStringWithCommas(guild.Power));
    show(giftGradeText, std::to_string(guild.GiftLevel));
    show(recruitmentText,
         LocalizationManager::GetTextValue(guild.IsVerify ? "UI_Guild_JoinGuild_7" : "UI_Guild_JoinGuild_6"));
    if (titleSwitch) titleSwitch->Switch(guild.IsVerify ? 0 : 1);
    const auto* const language = TableManager::LanguageSettings::Get(guild.LanguageId);
    show(languageText, language ? LocalizationManager::GetTextValue(language->Key) : "");
    show(rankText, std::to_string(guild.Rank));
    show(towerText, std::to_string(guild.Tower));
    show(territoryText, std::to_string(guild.Territory));
    SetButtonState(guild);
    if (flag) flag->SetFlagData(guild.Flag);
    SetMinRequiredView();

    // The old listeners must go first. Otherwise the row would still react to answers for an
    // alliance it no longer shows, and each further SetData would add a second pair.
    UnregisterAllEvent();
    RegisterListenerWithTag(&GuildListItem::OnRecvJoinGuildEvent, guild.GuildId);
    RegisterListenerWithTag(&GuildListItem::OnRecvAppliedApplicationNotifyResult, guild.GuildId);
}

// Shows at most one of the three. A free player in the same kingdom who has not applied sees
// joinButton, or applyButton if the alliance verifies its members. A pending application shows
// appliedButton, whatever the kingdom. A player who already has an alliance sees none.
void GuildListItem::SetButtonState(const GuildInfo& info) {
    HOTFIX(SetButtonState, info);
    // The three are set together or not at all; a template that lacks one keeps the others as they
    // are.
    if (!joinButton || !applyButton || !appliedButton) return;
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Without a GuildSystem the player counts as having no alliance.
    const bool isFree = !guilds || !guilds->IsJoinGuild();
    const bool hasApplied = isFree && info.JoinState == int(EGuildJoinState::eGuildAskedVerify);
    const bool isOpen = isFree && !hasApplied && player && info.KingdomId == player->PlayerPosition().Value().k;
    joinButton->GetObject().SetActive(isOpen && !info.IsVerify);
    applyButton->GetObject().SetActive(isOpen && info.IsVerify);
    appliedButton->SetActive(hasApplied);
}

void GuildListItem::SetMinRequiredView() {
    HOTFIX(SetMinRequiredView);
    // Starts from whether there is a place left; each call of show below then adds a demand, so
    // both must run before the buttons are set.
    bool isWelcome = !IsFull();
    const auto show = [&](Engine::Text* text, const char* key, std::int64_t least, std::int64_t present) {
        // Comes before the check for the label, so a demand counts even if the template does not
        // display it.
        isWelcome &= present >= least;
        if (!text) return;
        // A demand of 0 is always met by a present value of 0 or more, so its label is hidden.
        // With 50000 demanded and 42000 present, the label shows 50,000 in colour 0 and the
        // buttons are not ready.
        text->GetObject().SetActive(least > 0);
        text->SetText(LocalizationManager::GetTextValue(key, {ConvertIntToStringWithCommas(least)}));
        if (EnoughColorConfig.Get()) text->SetColor(EnoughColorConfig.Get()->GetColor(present >= least ? 1 : 0));
    };
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const port = GetSubsystem<BuildingSystem>();
    show(minPowerText, "UI_Guild_Feedback_6", _guildInfo->MinRequiredPower, player ? player->TotalPower().Value() : 0);
    show(minLevelText, "UI_Guild_Feedback_7", _guildInfo->MinRequiredLevel,
         port ? port->GetMaxBuildingLevel(ConstantDefine::HeadquarterId) : 0);
    // Both are set although at most one is visible, so the state is right whichever of them
    // SetButtonState shows later.
    for (Engine::Readiness* const button : {joinButton.Get(), applyButton.Get()})
        if (button) button->SetReady(isWelcome);
}

void GuildListItem::ShowGuildInfo() {
    HOTFIX(ShowGuildInfo);
    if (_guildInfo) UIManager::Instance()->Show(UIName::GuildUI, Engine::MakeData(_guildInfo->GuildId));
}

void GuildListItem::RequestJoinGuild() {
    HOTFIX(RequestJoinGuild);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !_guildInfo) return;
    // A full alliance is refused here without a request. Power and level are not checked; the
    // answer reports them if they fall short.
    if (IsFull()) return HintManager::PushHintMessage("UI_Guild_Feedback_9");
    // Set before the request goes out, so that the answer finds it however soon it comes.
    _hasAsked = true;
    guilds->RequestJoinGuild(_guildInfo->GuildId);
}

// Needs _guildInfo to be set; callers check that or run after SetData.
bool GuildListItem::IsFull() const {
    return _guildInfo->MemberCount >= _guildInfo->MaxMemberCount;
}

void GuildListItem::SetJoinState(int state) {
    // Changes the shared object, not a copy, so whoever else holds this alliance sees the new
    // state too.
    _guildInfo->JoinState = state;
    SetButtonState(*_guildInfo);
}

void GuildListItem::OnRecvJoinGuildEvent(const JoinGuildEvent& event) {
    HOTFIX(OnRecvJoinGuildEvent, event);
    using enum EGuildResultJoin;
    // Done before the check of _hasAsked, so the button changes even if the request was not sent
    // from this row.
    if (event.JoinResult == eGRJ_AskSuccess) SetJoinState(int(EGuildJoinState::eGuildAskedVerify));
    // Reads and clears the mark in one step, so one request leads to one hint at most.
    if (!std::exchange(_hasAsked, false)) return;
    switch (event.JoinResult) {
        case eGRJ_Unknown:
            return HintManager::PushHintMessage("UI_Guild_Feedback_17");
        case eGRJ_AlreadyJoinGuild:
            return HintManager::PushHintMessage("UI_Guild_Feedback_3");
        case eGRJ_LevelNotEnough:
            return HintManager::PushHintMessage("UI_Guild_Feedback_4");
        case eGRJ_GuildNotExist:
            return HintManager::PushHintMessage("UI_Guild_Feedback_14");
        case eGRJ_JoinLevelNotEnough:
            // The limits are taken from the answer rather than from _guildInfo, which may be
            // older.
            return HintManager::PushHintMessage("UI_Guild_Feedback_19", {event.LimitLevel});
        case eGRJ_JoinPowerNotEnough:
            return HintManager::PushHintMessage("UI_Guild_Feedback_18", {event.LimitPower});
        case eGRJ_JoinLevelPowerNotEnough:
            return HintManager::PushHintMessage("UI_Guild_Feedback_20", {event.LimitPower, event.LimitLevel});
        case eGRJ_MemberFull:
            return HintManager::PushHintMessage("UI_Guild_Feedback_9");
        case eGRJ_AlreadyAskJoin:
            return HintManager::PushHintMessage("UI_Guild_Feedback_15");
        case eGRJ_VerifyFull:
            return HintManager::PushHintMessage("UI_Guild_Feedback_16");
        // A successful application ends here as well: the changed button is its only sign.
        default:
            return;
    }
}

void GuildListItem::OnRecvAppliedApplicationNotifyResult(const AppliedApplicationNotifyEvent& event) {
    HOTFIX(OnRecvAppliedApplicationNotifyResult, event);
    // A refusal puts the state back, so the player can apply again. An acceptance changes nothing
    // in the row.
    if (!event.IsAccepted) SetJoinState(int(EGuildJoinState::eGuildNotJoin));
}
