/*
 * Draws the card of one policy and passes the player's clicks on to the WorksBureauUI above it.
 * The toggle leads to the choice of the policy, the info button to the list of what it speeds up.
 */
#include "defences/screens/works/WorksPolicyViewer.h"

#include <cmath>

#include "defences/screens/works/WorksBureauUI.h"
#include "defences/screens/works/WorksInfoViewer.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/text/UIConstantTable.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(WorksPolicyViewer);

void WorksPolicyViewer::RefreshPolicyMessage(float bonus) {
    HOTFIX(RefreshPolicyMessage, bonus);
    // The policy number picks the text key below, so values outside this range leave the message
    // untouched. A bonus of 0.125 becomes 1250 and is shown as 12.5.
    if (Policy < WorkingPolicy::CityBuilding || Policy > WorkingPolicy::Economy) return;
    // In per cent with two decimals.
    policyMessage->SetStringKey(UIConstantTable::WorksPolicyMessageUIKeys().GetEnumNameByIndex(int(Policy.Get())),
                                {std::nearbyint(bonus * 10000) / 100});
}

void WorksPolicyViewer::OnPolicyChanged(bool on) {
    HOTFIX(OnPolicyChanged, on);
    background->SetColor(on ? selectedColor : normalColor);
    const Engine::Color& text = on ? selectedTextColor : normalTextColor;
    policyName->SetColor(text);
    if (auto* const message = policyMessage->Graphic()) message->SetColor(text);
    // Only switching on is reported. Switching off just recolours, which lets the window clear its
    // toggles without choosing anything.
    if (on) Window().SetCurrentPolicySelection(*this);
}

void WorksPolicyViewer::OnClickTip() {
    HOTFIX(OnClickTip);
    Window().ShowWorksInfoViewer(Policy, policyName->Text());
}

WorksBureauUI& WorksPolicyViewer::Window() const {
    HOTFIX(Window);
    // The result is not tested, so a card has to sit below a WorksBureauUI.
    return *GetObject().GetInParents<WorksBureauUI>();
}
