/*
 * Fills one login button from the last user profile. Refresh looks for the binding that matches
 * the button's login type and passes it on, or null if there is none, to the display for logging
 * in or for binding, as the panel's current mode demands. Nothing here listens for changes, so
 * Refresh has to be called again after the profile, the session or the mode has changed.
 */
#include <algorithm>

#include "account/screens/binding/ThirdPartySelectPanel.h"
#include "account/sdk/OrvSdkCross.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"

using OrvSdk::ORVLoginType;
using OrvSdk::OrvSdkCross;
using OrvSdk::ORVUserBindingProfile;

ENGINE_COMPONENT(ThirdPartySelectButton);

void ThirdPartySelectButton::Refresh() {
    HOTFIX(Refresh);
    const auto& profile = OrvSdkCross::Instance()->LastUserProfile();
    if (!profile) return CommonUtility::Debug::LogError("LastUserProfile is null");
    const auto found = std::ranges::find(profile->bindingProfiles, loginType.Get(), &ORVUserBindingProfile::type);
    const ORVUserBindingProfile* const binding = found == profile->bindingProfiles.end() ? nullptr : &*found;
    if (panel->CurrentShowType() == ThirdPartySelectPanel::ShowType::ForLogin)
        ShowForLogin(binding);
    else
        ShowForBind(binding);
}

void ThirdPartySelectButton::ShowForLogin(const ORVUserBindingProfile* binding) {
    HOTFIX(ShowForLogin, binding);
    btn->SetInteractable(true);
    nameText->SetStringKey(loginTypeString.Get());
    // Having a binding is not enough: it also has to be the type of the current session. Only then
    // are state and account shown, which also keeps binding from being read when it is null.
    const bool isInUse = binding && OrvSdkCross::Instance()->CurrentSession().loginType == loginType;
    stateText->GetObject().SetActive(isInUse);
    if (isInUse) ShowState(loginString, loginColor);
    ShowAccount(isInUse ? binding->displayName : "");
}

void ThirdPartySelectButton::ShowForBind(const ORVUserBindingProfile* binding) {
    HOTFIX(ShowForBind, binding);
    const bool isBound = binding && binding->hasBound;
    // A bound type cannot be bound again, and a guest login is no target for binding.
    btn->SetInteractable(!isBound && loginType != ORVLoginType::GUEST);
    nameText->SetStringKey(bindTypeString.Get());
    stateText->GetObject().SetActive(true);
    if (isBound)
        ShowState(bindString, bindColor);
    else
        ShowState(unbindString, unbindColor);
    // The name depends on the entry alone, so it also appears for one whose hasBound is false.
    ShowAccount(binding ? binding->displayName : "");
}

void ThirdPartySelectButton::ShowState(const std::string& key, const Engine::Color& color) {
    HOTFIX(ShowState, key, color);
    stateText->SetStringKey(key);
    if (Engine::Graphic* const graphic = stateText->Graphic()) graphic->SetColor(color);
}

void ThirdPartySelectButton::ShowAccount(const std::string& name) {
    HOTFIX(ShowAccount, name);
    accountText->SetText(name);
    // An empty name hides the whole text object.
    accountText->GetObject().SetActive(!name.empty());
}
