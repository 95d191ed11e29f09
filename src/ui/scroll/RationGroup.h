#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/Component.h"

/// One of several inputs that share a maximum.
class IRationObject {
public:
    /// Those with a higher order keep their amounts longer when the maximum falls.
    virtual int Order() const = 0;
    virtual int Amount() const = 0;
    virtual void SetAmount(int amount) = 0;
    /// What is left of the maximum changed, or the own amount.
    virtual void OnRationRemainChanged() = 0;

protected:
    ~IRationObject() = default;
};

/// Shares one maximum among several inputs, such as the capacity of a fleet among its ships.
class RationGroup : public Engine::Component {
public:
    using RationObjects = std::vector<Engine::Ref<IRationObject>>;

    int MaxValue() const { return _maxValue; }
    int RemainValue() const { return _remainValue; }
    /// Those with the highest order first. One that is destroyed reads as null.
    const RationObjects& Items() const { return _allRationObjs; }

    void Register(IRationObject& rationObj);
    void Unregister(IRationObject& rationObj);
    /// Gives an input as much as there is of what it asks for and answers its amount.
    int Set(IRationObject& rationObj, int value);
    void SetMaxValue(int maxValue);
    /// Orders or amounts have changed.
    void SortAndRecalculate();
    /// Takes everything back.
    void Clear();

protected:
    virtual void OnRationChanged() {}
    virtual void OnRegistered([[maybe_unused]] IRationObject& item) {}

private:
    void Recalculate();
    void TellAll();

    int _maxValue = 0;
    int _remainValue = 0;
    RationObjects _allRationObjs;
};
