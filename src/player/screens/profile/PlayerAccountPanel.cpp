/*
 * Draws the account the player is signed in with: portrait, name, sign-in type, links and
 * real-name state. Refresh redraws all of it from the player system and the SDK's session, and
 * hands the sign-in type to the helpers. The real-name part can be drawn twice, first from the
 * last known answer and then from the one requested. The buttons open the panel for signing in or
 * linking, or start the verification, which takes Refresh as its callback.
 */
#include "player/screens/profile/PlayerAccountPanel.h"

#include "account/screens/binding/ThirdPartySelectPanel.h"
#include "account/sdk/OrvSdkCross.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "views/players/PlayerPortraitIconUI.h"

using OrvSdk::ORVLoginType;
using OrvSdk::OrvSdkCross;

ENGINE_COMPONENT(PlayerAccountPanel);

void PlayerAccountPanel::Refresh() {
    HOTFIX(Refresh);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Without a player the panel keeps what it showed before.
    if (!player) return;
    const auto* const alliances = GetSubsystem<GuildSystem>();
    playerPortrait->ShowSelf();
    // The alliance's record is read only after IsJoinGuild has agreed; otherwise the tag is empty.
    playerName->SetText(ORVUtility::NameWithKingdomAndGuild(
        player->PlayerPosition().Value().k,
        alliances && alliances->IsJoinGuild() ? alliances->GuildInfo()->ShortName : "", player->PlayerName().Value()));
    orvId->SetText(OrvSdkCross::Instance()->OrvId());

    const ORVLoginType signIn = OrvSdkCross::Instance()->CurrentSession().loginType;
    ShowLinks(signIn, player->HasAccountBinded());
    // A sign-in type that the template does not list gets the guest's text. If that is missing
    // too, the label stays as it was.
    if (!ShowLoginType(signIn)) ShowLoginType(ORVLoginType::GUEST);
    ShowRealName();
}

// Either source can make the account count as linked: the flag passed in, or one bound entry in
// the SDK's profile that is not the guest's. With a false flag and a bound Google entry, the
// result is linked. Without a profile the flag decides alone.
void PlayerAccountPanel::ShowLinks(ORVLoginType signIn, bool isLinked) {
    HOTFIX(ShowLinks, signIn, isLinked);
    const OrvSdk::ORVUserBindingProfile* google = nullptr;
    if (const auto& profile = OrvSdkCross::Instance()->LastUserProfile()) {
        for (const auto& link : profile->bindingProfiles) {
            if (link.type != ORVLoginType::GUEST && link.hasBound) isLinked = true;
            // Depends on the current sign-in, not on hasBound, so a Google link does not show the
            // mail line while the player is signed in another way.
            if (signIn == ORVLoginType::GOOGLE_PLAY && link.type == signIn) google = &link;
        }
    }
    mailText->GetObject().SetActive(google != nullptr);
    if (google) mailText->SetStringKey("Google {UI_PlayerInfo_Account}: {0}", {Core::AsWritten(google->displayName)});
    unbindText->SetActive(!isLinked);
    reward->SetActive(!isLinked);
}

bool PlayerAccountPanel::ShowLoginType(ORVLoginType signIn) {
    HOTFIX(ShowLoginType, signIn);
    for (const auto& entry : loginTypeStrings) {
        if (entry->loginType != signIn) continue;
        loginType->SetStringKey(entry->loginString.Get());
        return true;
    }
    return false;
}

void PlayerAccountPanel::ShowRealName() {
    HOTFIX(ShowRealName);
    OrvSdkCross& sdk = *OrvSdkCross::Instance();
    // Hidden first, so that it stays hidden when the configuration does not ask for verification
    // or no answer has come yet.
    realNameRoot->SetActive(false);
    if (sdk.CurrentAppConfig().CustomConfig().LoginBox.verified != "1") return;
    // The known state fills the wait. The request goes out in either case, and its answer replaces
    // what is shown; a failure hides the part again, even if a known state was visible.
    if (const auto& known = sdk.LastRealNameVertification()) RefreshRealNameState(*known);
    sdk.RequestRealNameVertification(
        {.onRealNameVerificationLoaded = {this, &PlayerAccountPanel::RefreshRealNameState},
         .onRealNameVerificationFailed = {this, [this](const std::string&) { realNameRoot->SetActive(false); }}});
}

void PlayerAccountPanel::RefreshRealNameState(const OrvSdk::ORVRealNameVerification& verification) {
    HOTFIX(RefreshRealNameState, verification);
    const auto show = [this](const std::string& state, bool canVerify) {
        realNameRoot->SetActive(true);
        realNameState->SetText(state);
        verifyRealNameBtn->GetObject().SetActive(canVerify);
    };
    using enum OrvSdk::ORVRealNameVerificationState;
    // The button appears only where the player can still act: not while the check is pending, and
    // not once it has succeeded.
    switch (const auto state = verification.realNameVerificationState) {
        case ORVRealNameVerificationUnauthorized:
        case ORVRealNameVerificationDenied:
            return show("实名认证：未认证", true);
        case ORVRealNameVerificationSumbitted:
            return show("实名认证：认证中", false);
        case ORVRealNameVerificationAuthorized:
            return show("实名认证：已认证", false);
        default:
            // Removes what an earlier state may have left on the screen.
            realNameRoot->SetActive(false);
            Debug::LogError("how to handle this state: " + (state == ORVRealNameVerificationUnknow
                                                                ? "ORVRealNameVerificationUnknow"
                                                                : std::to_string(int(state))));
    }
}

void PlayerAccountPanel::OnLoginClick() {
    HOTFIX(OnLoginClick);
    thirdPartySelectPanel->Show(ThirdPartySelectPanel::ShowType::ForLogin);
}

void PlayerAccountPanel::OnBindClick() {
    HOTFIX(OnBindClick);
    thirdPartySelectPanel->Show(ThirdPartySelectPanel::ShowType::ForBind);
}

void PlayerAccountPanel::OnVerifyRealNameClick() {
    HOTFIX(OnVerifyRealNameClick);
    OrvSdkCross::Instance()->VerifyRealName({this, &PlayerAccountPanel::Refresh});
}
