#pragma once

#include "core/memory/RefCountedObject.h"

/// The combat values that the battle's input gives a fleet or a building. T is the deriving class.
template <class T>
class UnitBaseBind : public Utility::MemoryManagement::RefCountedObject<T> {
public:
    int Attack = 0;
    int Accuracy = 0;
    int Critical = 0;
    float DamageAddRate = 0;
    float CriticalDamageRate = 0;
    float PenetrationRate = 0;
    int Defense = 0;
    int Durable = 0;
    int Dodge = 0;
    float DamageReduceRate = 0;
    int AntiCritical = 0;

protected:
    void ClearValues() {
        Attack = Accuracy = Critical = Defense = Durable = Dodge = AntiCritical = 0;
        DamageAddRate = CriticalDamageRate = PenetrationRate = DamageReduceRate = 0;
    }
};
