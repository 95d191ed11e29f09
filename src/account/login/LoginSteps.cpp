/*
 * Leads a login through two calls of the SDK with the player's consent in between. LoginInSteps
 * picks the pair of calls for the type from a table, starts the first and passes the account it
 * finds to ask; the second runs once the player agrees. CreateLoginStep2Box builds the question
 * for that moment.
 */
#include "account/login/LoginSteps.h"

#include <algorithm>

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "core/types/EnumNames.h"
#include "ui/messages/MessageBoxRequest.h"

namespace OrvSdk {

namespace {

using Profile = ORVThirdPartyAuthorizationProfile;

struct LoginSteps {
    ORVLoginType type;
    void (*authorise)(const LoginCallback& callback);
    void (*signIn)(const Profile& profile, const LoginCallback& callback);
};

const LoginSteps& StepsOf(ORVLoginType type) {
    // Static, because the callbacks of LoginInSteps refer to an entry after the call has returned.
    // Lambdas without captures turn into plain function pointers, which lets the table be
    // constexpr.
    static constexpr LoginSteps all[] = {
        {ORVLoginType::GUEST,
         [](const LoginCallback& callback) { OrvSdkCross::Instance()->LoginByGuestStep1(callback); },
         [](const Profile& profile, const LoginCallback& callback) {
             // Guest and Game Center logins pass on just the id, empty if the profile has none;
             // Google and Facebook get the whole profile.
             OrvSdkCross::Instance()->LoginByGuestStep2(profile.orvId.value_or(""), callback);
         }},
        {ORVLoginType::GOOGLE_PLAY,
         [](const LoginCallback& callback) { OrvSdkCross::Instance()->LoginByGoogleStep1(callback); },
         [](const Profile& profile, const LoginCallback& callback) {
             OrvSdkCross::Instance()->LoginByGoogleStep2(profile, callback);
         }},
        {ORVLoginType::FACEBOOK,
         [](const LoginCallback& callback) { OrvSdkCross::Instance()->LoginByFacebookStep1(callback); },
         [](const Profile& profile, const LoginCallback& callback) {
             OrvSdkCross::Instance()->LoginByFacebookStep2(profile, callback);
         }},
        {ORVLoginType::APPLEGAMECENTER,
         [](const LoginCallback& callback) { OrvSdkCross::Instance()->LoginByGameCenterStep1(callback); },
         [](const Profile& profile, const LoginCallback& callback) {
             OrvSdkCross::Instance()->LoginByGameCenterStep2(profile.orvId.value_or(""), callback);
         }}};
    const auto found = std::ranges::find(all, type, &LoginSteps::type);
    if (found == std::end(all)) throw std::out_of_range("No steps lead to an account of " + Core::EnumText(type));
    return *found;
}

}  // namespace

void LoginInSteps(ORVLoginType type, const LoginCallback& callback, const AskToLogin& ask) {
    const LoginSteps& steps = StepsOf(type);
    LoginCallback firstStep = callback;
    // Only the first step's copy has its onLoginStep1 replaced, so a failure there still reaches
    // the caller's own handlers. The second step gets the callback unchanged. signIn copies the
    // profile because the player answers later.
    firstStep.onLoginStep1 = {ask.Owner(), [&steps, callback, ask](const Profile& profile) {
                                  const auto signIn = [&steps, callback, profile] { steps.signIn(profile, callback); };
                                  ask(profile.orvId.value_or(""), {ask.Owner(), signIn});
                              }};
    steps.authorise(firstStep);
}

MessageBoxRequest CreateLoginStep2Box(const std::string& orvId, Engine::Callback<void()> onLoginClick) {
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    request.TitleText = "{MainUI_Tip_privacy1}";
    if (orvId.empty() || orvId == "0")
        request.ContentText = "{UI_Account_LoginCheck2}";
    else
        request.SetContentText("{UI_Account_Login}", {orvId});
    request.IsTouchOutsideCancelable = false;
    request.PositiveText = "{Message_100001}";
    request.SetOnPositiveClick({onLoginClick.Owner(), [onLoginClick](const auto&) { onLoginClick(); }});
    request.NegativeText = "{Message_100002}";
    // A refusal has no handler here; whoever shows the box must add one to hear of it.
    request.HasNegativeButton = request.IsCancelCallNegative = true;
    return request;
}

}  // namespace OrvSdk
