#pragma once

#include <string>
#include <vector>

/// Abilities summed up by their type and target, with their texts. An index that does not exist throws
/// std::out_of_range.
class AbilitySet {
public:
    struct AbilityKey {
        int Type = 0;        ///< an EAbilityType value
        int TargetType = 0;  ///< an EAbilityTarget value

        friend auto operator<=>(const AbilityKey&, const AbilityKey&) = default;
    };

    /// Without sorting they stand in the order of their coming.
    explicit AbilitySet(bool sort = true) : _sort(sort) {}

    void Clear();
    /// With their values at this quality, from 1 to 5. Ids that the table lacks are passed over.
    void AddAbilityIDList(const std::vector<int>& ids, int quality);

    int Count() const { return int(_sums.size()); }
    /// A text key.
    std::string GetName(int index) const;
    /// Without a sign.
    std::string GetValueString(int index) const;
    std::string GetNameAndValueString(int index) const;
    /// All of them, each on a line of its own.
    std::string AbilityString() const;

private:
    struct Sum {
        AbilityKey key;
        std::string name;
        float value = 0;
    };

    std::vector<Sum> _sums;
    bool _sort;
};
