/*
 * Ties a list of buttons, set up in the template, to the agreements held by the SDK. Initialize
 * connects each button once with its agreement type, while RefreshView decides from the current
 * agreements which buttons are visible and what they are called. A click looks the agreement up
 * again by type, so the two steps share no data except the button list.
 */
#include "account/screens/agreements/ORVAgreementView.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/web/WebViewManager.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"

using OrvSdk::ORVAgreement;
using OrvSdk::ORVAgreementType;
using OrvSdk::OrvSdkCross;

ENGINE_COMPONENT(ORVAgreementView);

void ORVAgreementView::OnCreated() {
    HOTFIX(OnCreated);
    Initialize();
}

void ORVAgreementView::OnEnabled() {
    HOTFIX(OnEnabled);
    if (_refreshOnShow) RefreshView();
}

void ORVAgreementView::Initialize() {
    HOTFIX(Initialize);
    // A second round would add the handlers again, and one click would then open the page twice.
    if (std::exchange(_hasInitialized, true)) return;
    for (std::size_t index = 0; index < _buttons.Size(); ++index) {
        const AgreementButton& entry = _buttons[index].Get();
        if (entry.button) OpenUrlDirectly(*entry.button, entry.type);
    }
}

void ORVAgreementView::RefreshView() {
    HOTFIX(RefreshView);
    const OrvSdk::ORVAssignedAgreements& agreements = OrvSdkCross::Instance()->AssignedAgreements();
    for (std::size_t index = 0; index < _buttons.Size(); ++index) {
        const AgreementButton& entry = _buttons[index].Get();
        if (!entry.button) continue;
        Engine::SceneObject& object = entry.button->GetObject();
        const ORVAgreement* const agreement = agreements.GetAgreementById(entry.type);
        // Inactive objects are included because an earlier refresh may have hidden this button,
        // and its label still has to be found.
        auto* const label = object.GetInChildren<Engine::Text>(Engine::Inactive::Include);
        if (agreement && label) label->SetText(agreement->localizedName);
        // A hidden button comes back as soon as a later refresh finds its agreement.
        object.SetActive(agreement != nullptr);
    }
}

void ORVAgreementView::OpenUrlDirectly(Engine::Button& button, ORVAgreementType type) {
    HOTFIX(OpenUrlDirectly, button, type);
    button.onClick.Add(this, [this, type] { OpenPage(type); });
}

void ORVAgreementView::OpenPage(ORVAgreementType type) {
    HOTFIX(OpenPage, type);
    Debug::LogFormat("Open url directly => {0}", type);
    const OrvSdk::ORVAssignedAgreements& assigned = OrvSdkCross::Instance()->AssignedAgreements();
    if (const ORVAgreement* const agreement = assigned.GetAgreementById(type))
        return WebViewManager::Instance()->OpenURL(agreement->url);
    Debug::LogErrorFormat("Get agreement by type({0}) fail", type);
    // Lists what the SDK does hold, so the log shows which type was missing.
    std::string list;
    for (const ORVAgreement& agreement : assigned.agreements)
        list += Core::Format("{0}(Type: {1} Url: {2})", list.empty() ? "" : " , ", int(agreement.type), agreement.url);
    Debug::LogError(list);
}
