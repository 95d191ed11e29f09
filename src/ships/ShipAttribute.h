#pragma once

/// The figures of a ship, in whole numbers.
struct ShipAttribute {
    int DamagePerSecond = 0, Defense = 0, MaxHP = 0, Speed = 0, TotalPower = 0;
    int Attack = 0, AttackSpeed = 0, Accuracy = 0, Dodge = 0, CriticalRate = 0, DRRate = 0;
    int AttackRange = 0, Detect = 0, Antidetect = 0;
};
