#pragma once

#include <span>
#include <string>
#include <vector>

#include "core/types/OrderedMap.h"

namespace TableManager {
class AbilitySetting;
class SkillSetting;
}  // namespace TableManager

/// A row of a list of abilities: a value now and at the next level.
struct AbilityContent {
    enum class ContentFormat { Comma = 0, Percent = 1, OnlyInfo = 2, Description = 3 };

    AbilityContent(std::string name, float cur, float next, ContentFormat format, bool isGain = false)
        : Name(std::move(name)), CurValue(cur), NextValue(next), Format(format), IsGain(isGain) {}
    AbilityContent(std::string name, ContentFormat format) : AbilityContent(std::move(name), 0, 0, format) {}

    friend bool operator==(const AbilityContent&, const AbilityContent&) = default;

    std::string Name;  ///< a key or a text
    float CurValue;
    float NextValue;  ///< 0 for none
    ContentFormat Format;
    bool IsGain;  ///< it comes on top of what the player has without it
};

/// Makes such rows from the tables.
class AbilityContentSet {
public:
    using Abilities = std::span<const TableManager::AbilitySetting* const>;

    std::vector<AbilityContent> ContentList;

    const AbilityContent& operator[](int index) const { return ContentList.at(std::size_t(index)); }
    int GetItemCount() const { return int(ContentList.size()); }

    void AddContent(const AbilityContent& content);
    /// A text without values.
    void AddUnlockContent(const std::string& text);
    /// Either may be null.
    void AddSkillContent(const TableManager::SkillSetting* current, const TableManager::SkillSetting* next);
    /// A row for each attribute of the map, then for those that only the next level has; its abilities come on top of
    /// the present values. An attribute that the table lacks is logged and ends the rows.
    void AddAbility(const Core::OrderedMap<int, float>& valuesByAttribute, Abilities nextLevel = {}) {
        AddAbility(Values(valuesByAttribute.begin(), valuesByAttribute.end()), nextLevel);
    }

private:
    using Values = std::vector<std::pair<int, float>>;

    void AddAbility(Values values, Abilities nextLevel);
};
