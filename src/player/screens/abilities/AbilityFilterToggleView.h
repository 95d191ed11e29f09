#pragma once

#include <string>
#include <vector>

#include "ui/binding/InvokeEvents.h"
#include "ui/toggles/CommonToggleView.h"
#include "ui/toggles/SubSingleToggleView.h"

/// One toggle of the bar below.
class AbilitySingleToggle : public SubSingleToggleView {
public:
    void SetContent(const std::string& caption);

    Engine::Field<Engine::Toggle> usedToggle{this, "usedToggle"};

private:
    StringInvokeEvent setContent{this, "setContent"};
};

/// A bar that filters by one ability. Its first toggle stands for all of them.
class AbilityFilterToggleView : public CommonToggleView {
public:
    /// A toggle for each filter value, after the first; no filter is chosen. The default indices are not used.
    void InitView(const std::vector<std::string>& abilityNames, const std::vector<int>& abilityIdx,
                  const std::vector<int>& defaultIdx = {});
    void InitTypeIcon(int type);
    // By the index of a toggle.
    void OnSelectIdx(int index);
    /// Does nothing.
    void OnUnSelectIdx(int index);
    void OnBackClick();

    std::vector<int> selectedAbilityIdx;  ///< the chosen filter value; none for all abilities
    Engine::Event<> OnBackBtnClick{this, "OnBackBtnClick"};

private:
    Engine::FieldList<Engine::SceneObject> abilityTypeSceneObject{this, "abilityTypeSceneObject"};
    Engine::FieldList<AbilitySingleToggle> displayToggleName{this, "displayToggleName"};

    std::vector<int> usedAbilityIdx;
};
