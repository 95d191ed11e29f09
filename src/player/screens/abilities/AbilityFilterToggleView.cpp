/*
 * Runs a bar of toggles that narrows abilities to one filter value. InitView stores the values and
 * assigns them to the toggles from the second one on, and OnSelectIdx later turns a toggle's index
 * back into a stored value. Both shift by one for the first toggle, so they must change together.
 */
#include "player/screens/abilities/AbilityFilterToggleView.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"

ENGINE_COMPONENT(AbilitySingleToggle);
ENGINE_COMPONENT(AbilityFilterToggleView);

void AbilitySingleToggle::SetContent(const std::string& caption) {
    HOTFIX(SetContent, caption);
    setContent.Raise(caption);
}

void AbilityFilterToggleView::InitView(const std::vector<std::string>& abilityNames, const std::vector<int>& abilityIdx,
                                       const std::vector<int>& defaultIdx) {
    HOTFIX(InitView, abilityNames, abilityIdx, defaultIdx);
    selectedAbilityIdx.clear();
    usedAbilityIdx = abilityIdx;
    // The inherited list gets one entry for each displayed toggle, so an index means the same
    // toggle in both.
    usedToggles.Resize(displayToggleName.Size());
    for (std::size_t index = 0; index < displayToggleName.Size(); ++index) {
        AbilitySingleToggle& entry = *displayToggleName[index];
        usedToggles[index] = entry.usedToggle.Get();
        entry.usedToggle->SetOn(index == 0);
        if (index == 0) continue;
        // With three filter values, toggles 1 to 3 are shown and those from 4 on are hidden. A
        // toggle without a name keeps its former caption.
        entry.usedToggle->GetObject().SetActive(index <= abilityIdx.size());
        if (index <= abilityNames.size()) entry.SetContent(abilityNames[index - 1]);
    }
}

void AbilityFilterToggleView::InitTypeIcon(int type) {
    HOTFIX(InitTypeIcon, type);
    // An icon's position in the list is its type, so a type outside the list hides every icon.
    for (int index = 0; Engine::SceneObject* const icon : abilityTypeSceneObject) icon->SetActive(index++ == type);
}

void AbilityFilterToggleView::OnSelectIdx(int index) {
    HOTFIX(OnSelectIdx, index);
    selectedAbilityIdx.clear();
    // Index 2 selects usedAbilityIdx[1]. Index 0, or one past the stored values, leaves the
    // selection empty, which means no filter.
    if (index > 0 && index <= std::ssize(usedAbilityIdx))
        selectedAbilityIdx.push_back(usedAbilityIdx[std::size_t(index - 1)]);
}

void AbilityFilterToggleView::OnUnSelectIdx(int index) {
    HOTFIX(OnUnSelectIdx, index);
}

void AbilityFilterToggleView::OnBackClick() {
    HOTFIX(OnBackClick);
    OnBackBtnClick.Raise();
}
