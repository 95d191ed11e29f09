/*
 * Splits a maximum among registered objects and keeps the unspent part in _remainValue. Register
 * sorts by falling Order, and Recalculate grants amounts in that sequence, so low orders are cut
 * first when the maximum is short. Set changes a single amount within what remains, and TellAll
 * then informs every object still alive.
 */
#include "ui/scroll/RationGroup.h"

#include <algorithm>

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(RationGroup);

void RationGroup::Register(IRationObject& rationObj) {
    HOTFIX(Register, rationObj);
    if (std::ranges::find(_allRationObjs, &rationObj, &RationObjects::value_type::Get) != _allRationObjs.end()) return;
    _allRationObjs.emplace_back(&rationObj);
    SortAndRecalculate();
    OnRegistered(rationObj);
}

void RationGroup::Unregister(IRationObject& rationObj) {
    HOTFIX(Unregister, rationObj);
    if (std::erase_if(_allRationObjs, [&](const auto& item) { return item == &rationObj; })) Recalculate();
}

int RationGroup::Set(IRationObject& rationObj, int value) {
    HOTFIX(Set, rationObj, value);
    if (value < 0) return 0;
    const int amount = rationObj.Amount();
    if (value == amount) return value;
    // A lower value gives a negative delta and hands units back. With 2 remaining, an amount of 3
    // and a wish for 8, the result is 5.
    const int delta = std::min(value - amount, _remainValue);
    _remainValue -= delta;
    rationObj.SetAmount(amount + delta);
    TellAll();
    return amount + delta;
}

void RationGroup::SetMaxValue(int maxValue) {
    HOTFIX(SetMaxValue, maxValue);
    _maxValue = maxValue;
    Recalculate();
}

void RationGroup::SortAndRecalculate() {
    HOTFIX(SortAndRecalculate);
    std::erase_if(_allRationObjs, [](const auto& item) { return !item; });
    // The sort is stable, so objects of equal order keep their present sequence.
    std::ranges::stable_sort(_allRationObjs, std::greater(), [](const auto& item) { return item->Order(); });
    Recalculate();
}

void RationGroup::Clear() {
    HOTFIX(Clear);
    for (const auto& item : RationObjects(_allRationObjs))
        if (item) item->SetAmount(0);
    SortAndRecalculate();
}

void RationGroup::Recalculate() {
    HOTFIX(Recalculate);
    _remainValue = _maxValue;
    for (const auto& item : RationObjects(_allRationObjs)) {
        if (!item) continue;
        // With a maximum of 10 and amounts of 6 and 7, the first keeps 6, the second is cut to 4
        // and nothing remains.
        const int amount = item->Amount(), granted = std::min(_remainValue, amount);
        _remainValue -= granted;
        if (granted == amount) continue;
        item->SetAmount(granted);
        item->OnRationRemainChanged();
    }
    TellAll();
}

void RationGroup::TellAll() {
    HOTFIX(TellAll);
    // They may come and go when they are told.
    for (const auto& item : RationObjects(_allRationObjs))
        if (item) item->OnRationRemainChanged();
    OnRationChanged();
}
