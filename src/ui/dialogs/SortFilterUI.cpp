#include "ui/dialogs/SortFilterUI.h"

#include <algorithm>

#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(SortFilterUI);

void SortFilterUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<SortFilterInitData>(InitData());
    if (!data) return;
    InitSort(data->SortNames, data->SortDefault);
    OnSortResult = data->SortCallback;
    InitFilter(data->FilterNames, data->FilterDefaultList);
    OnFilterResult = data->FilterCallback;
}

void SortFilterUI::InitSort(const std::vector<std::string>& sortNames, int defaultIndex) {
    HOTFIX(InitSort, sortNames, defaultIndex);
    Build(_sortToggleList, *SortItem, sortNames, [defaultIndex](int index) { return index == defaultIndex; });
}

void SortFilterUI::InitFilter(const std::vector<std::string>& abilityNames,
                              const std::optional<std::vector<int>>& defaultIdx) {
    HOTFIX(InitFilter, abilityNames, defaultIdx);
    Build(_filterToggleList, *FilterItem, abilityNames,
          [&defaultIdx](int index) { return defaultIdx ? std::ranges::count(*defaultIdx, index) > 0 : index == 0; });
}

void SortFilterUI::Build(Toggles& toggles, Engine::Toggle& original, const std::vector<std::string>& names,
                         const std::function<bool(int index)>& isOn) {
    HOTFIX(Build, toggles, original, names, isOn);
    if (toggles.empty()) toggles.emplace_back(&original);
    while (toggles.size() < names.size()) {
        Engine::SceneObject& copy = original.GetObject().Clone(original.GetObject().Parent());
        copy.GetTransform().SetLocalPosition({});
        copy.GetTransform().SetLocalScale(Engine::Vector3::One());
        toggles.emplace_back(copy.Get<Engine::Toggle>());
    }
    // Only a toggle that is out of sight may leave its group without one that is on.
    for (const auto& toggle : toggles) {
        toggle->GetObject().SetActive(false);
        toggle->SetOn(false);
    }
    for (std::size_t i = 0; i < names.size(); ++i) {
        Engine::SceneObject& object = toggles[i]->GetObject();
        if (auto* const label = object.GetInChildren<ILanguageSwitcher>(Engine::Inactive::Include))
            label->SetStringKey(names[i], {});
        object.SetActive(true);
        toggles[i]->SetOn(isOn(int(i)));
    }
}

void SortFilterUI::OnResult() {
    HOTFIX(OnResult);
    const auto isOn = [](const auto& toggle) { return toggle->IsOn(); };
    const auto chosen = std::ranges::find_if(_sortToggleList, isOn);
    if (chosen != _sortToggleList.end()) OnSortResult(int(chosen - _sortToggleList.begin()));
    std::vector<int> filters;
    for (std::size_t i = 0; i < _filterToggleList.size(); ++i)
        if (isOn(_filterToggleList[i])) filters.push_back(int(i));
    OnFilterResult(filters);
}

void SortFilterUI::ShowTypeIcon(int type) {
    HOTFIX(ShowTypeIcon, type);
    TypeIconSwitch->Switch(type);
}
