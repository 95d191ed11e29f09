/*
 * Keeps a list that holds the units and two maps of plain pointers in step, so that a unit can be
 * found by position, index or name. Removal may leave gaps in the list, and whatever reads
 * positions closes them first. Each change to the list raises the version that a running iterator
 * compares.
 */
#include "battle/field/UnitContainer.h"

#include <stdexcept>

#include "battle/units/base/BaseUnit.h"
#include "core/log/Debug.h"

namespace GameLogic {

UnitContainer::UnitContainer(MemorySource memory)
    : _units(memory), _unitIndexToUnitDic(memory), _unitStringToUnitDic(memory) {}

UnitContainer::~UnitContainer() = default;

void UnitContainer::Add(IUnit& item) {
    ++_version;
    _units.Add(Handle<IUnit>(&item));
    if (!_unitIndexToUnitDic.try_emplace(item.Index(), &item).second)
        CommonUtility::Debug::LogErrorFormat("if (_unitIndexToUnitDic.ContainsKey(item.Index) == false) {0}",
                                             item.Index());
    if (!item.Name().empty() && !_unitStringToUnitDic.try_emplace(item.Name(), &item).second)
        throw std::invalid_argument("There is a unit named " + item.Name() + " already");
}

bool UnitContainer::Remove(const IUnit& item) {
    // The maps go first: the list may have the last handle, and the index and name must still be
    // readable here.
    _unitIndexToUnitDic.erase(item.Index());
    if (!item.Name().empty()) _unitStringToUnitDic.erase(item.Name());
    if (!_units.Remove(&item)) return false;
    ++_version;
    // Somebody who never reads positions would let the gaps pile up.
    if (_units.Items().size() > 2 * _units.Count()) _units.Sync();
    return true;
}

void UnitContainer::Clear() {
    ++_version;
    _unitStringToUnitDic.clear();
    _unitIndexToUnitDic.clear();
    _units.Clear();
}

int UnitContainer::IndexOf(const IUnit& item) const {
    // With gaps the place would count vacated entries: after the first of three units has left,
    // the third is still at 2 and moves to 1 here.
    _units.Sync();
    return int(_units.PlaceOf(&item));
}

IUnit& UnitContainer::operator[](int index) const {
    if (index < 0 || index >= Count()) throw std::out_of_range(Core::Format("index {0} count {1}", index, Count()));
    _units.Sync();
    return *_units.Items()[index];
}

IUnit* UnitContainer::GetUnitByIndex(int index) const {
    const auto found = _unitIndexToUnitDic.find(index);
    return found == _unitIndexToUnitDic.end() ? nullptr : found->second;
}

IUnit* UnitContainer::GetUnitByName(std::string_view name) const {
    const auto found = _unitStringToUnitDic.find(name);
    return found == _unitStringToUnitDic.end() ? nullptr : found->second;
}

UnitContainer::Iterator UnitContainer::begin() const {
    // The iterator walks the raw entries, so a gap would come out as a null unit.
    _units.Sync();
    return Iterator(*this);
}

void UnitContainer::Iterator::ThrowChanged() {
    throw std::logic_error("The units have changed during the walk");
}

}  // namespace GameLogic
