#pragma once

#include <string>
#include <vector>

#include "engine/ui/Toggle.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIRootHandler.h"

/// Lets the player choose one order for a list and any number of filters.
class SortFilterUI : public Utility::UI::UIRootHandler {
public:
    using SortCallback = Engine::Callback<void(int index)>;
    using FilterCallback = Engine::Callback<void(const std::vector<int>& indices)>;

    /// Names are keys of texts.
    struct SortFilterInitData : Engine::Data {
        std::vector<std::string> SortNames;
        int SortDefault;
        SortFilterUI::SortCallback SortCallback;
        std::vector<std::string> FilterNames;
        std::optional<std::vector<int>> FilterDefaultList;  ///< the first filter when there is no list
        SortFilterUI::FilterCallback FilterCallback;

        SortFilterInitData(std::vector<std::string> sortNames, int sortDefault, SortFilterUI::SortCallback sortCallback,
                           std::vector<std::string> filterNames, std::optional<std::vector<int>> filterDefaultList,
                           SortFilterUI::FilterCallback filterCallback)
            : SortNames(std::move(sortNames)),
              SortDefault(sortDefault),
              SortCallback(std::move(sortCallback)),
              FilterNames(std::move(filterNames)),
              FilterDefaultList(std::move(filterDefaultList)),
              FilterCallback(std::move(filterCallback)) {}
    };

    // The first toggles of both groups, of which the others are copies.
    Engine::Field<Engine::Toggle> SortItem{this, "SortItem"};
    Engine::Field<Engine::Toggle> FilterItem{this, "FilterItem"};
    Engine::Field<SceneObjectSwitch> TypeIconSwitch{this, "TypeIconSwitch"};
    SortCallback OnSortResult;
    FilterCallback OnFilterResult;

    void OnShow() override;
    void InitSort(const std::vector<std::string>& sortNames, int defaultIndex);
    void InitFilter(const std::vector<std::string>& abilityNames, const std::optional<std::vector<int>>& defaultIdx);
    /// Reports what the player chose.
    void OnResult();
    void ShowTypeIcon(int type);

private:
    using Toggles = std::vector<Engine::Ref<Engine::Toggle>>;

    void Build(Toggles& toggles, Engine::Toggle& original, const std::vector<std::string>& names,
               const std::function<bool(int index)>& isOn);

    Toggles _sortToggleList, _filterToggleList;
};
