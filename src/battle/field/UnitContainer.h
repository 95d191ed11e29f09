#pragma once

#include <cstdint>
#include <iterator>
#include <string>
#include <string_view>

#include "battle/field/HeldList.h"

namespace GameLogic {

/// Holds units in the order of their addition and finds them by position, index and name. Changes act at once, so it
/// is not what is stepped; see DelayModifyLinkedList.
class UnitContainer {
public:
    /// Throws std::logic_error when it is moved on after the container has changed.
    class Iterator {
    public:
        using value_type = IUnit*;
        using difference_type = std::ptrdiff_t;

        explicit Iterator(const UnitContainer& container) : _container(&container), _version(container._version) {}

        IUnit* operator*() const { return _container->_units.Items()[_place].Get(); }
        Iterator& operator++() {
            if (_version != _container->_version) ThrowChanged();
            ++_place;
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return _place >= _container->_units.Items().size(); }

    private:
        [[noreturn]] static void ThrowChanged();

        const UnitContainer* _container;
        std::uint32_t _version;
        std::size_t _place = 0;
    };

    explicit UnitContainer(MemorySource memory);
    ~UnitContainer();

    /// A second unit with the same index is logged and not found by it; one with the same name is added, and then
    /// std::invalid_argument is thrown.
    void Add(IUnit& item);
    /// Whether it was there.
    bool Remove(const IUnit& item);
    void Clear();

    int Count() const { return int(_units.Count()); }
    bool Contains(const IUnit& item) const { return _units.Contains(&item); }
    /// The position, or -1.
    int IndexOf(const IUnit& item) const;
    /// Throws std::out_of_range.
    IUnit& operator[](int index) const;
    // Null when there is none.
    IUnit* GetUnitByIndex(int index) const;
    IUnit* GetUnitByName(std::string_view name) const;

    Iterator begin() const;
    std::default_sentinel_t end() const { return {}; }

private:
    mutable HeldList<IUnit> _units;  ///< closes its gaps when positions are read
    BattleMap<int, IUnit*> _unitIndexToUnitDic;
    BattleMap<std::string, IUnit*> _unitStringToUnitDic;
    std::uint32_t _version = 0;
};
using IUnitContainer = UnitContainer;

}  // namespace GameLogic
