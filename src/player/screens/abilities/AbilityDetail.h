#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "core/text/ORVUtility.h"

/// A group of rows on the page of abilities.
struct AbilityDetail {
    AbilityDetail(std::string title, bool isExpand) : Title(std::move(title)), IsExpand(isExpand) {}

    void AddAbility(std::string key, std::string value) {
        AbilityList.push_back(std::move(key));
        AbilityValueList.push_back(std::move(value));
    }
    void AddAbility(std::string key, ORVUtility::WholeNumber value) {
        AddAbility(std::move(key), ORVUtility::ConvertIntToStringWithCommas(value));
    }
    int GetCount() const { return int(std::min(AbilityList.size(), AbilityValueList.size())); }

    std::string Title;                     ///< a key
    bool IsExpand;                         ///< at first
    std::vector<std::string> AbilityList;  ///< the keys of the labels
    std::vector<std::string> AbilityValueList;
};
