#pragma once

#include <vector>

#include "core/memory/RefCountedObject.h"

/// How strongly an army suppresses one kind of unit, or withstands it. The army shares the record with its fleets.
class SuppressRateBind : public Utility::MemoryManagement::RefCountedObject<SuppressRateBind> {
public:
    static constexpr int ReserveSize = 100;

    int id = 0;  ///< of the ability
    float value = 0;

    static Utility::MemoryManagement::Counted<SuppressRateBind> AllocateSelf(int id = 0, float value = 0) {
        auto bind = Allocate();
        bind->id = id;
        bind->value = value;
        return bind;
    }
};

/// Every holder has a list of its own; only the records are shared.
using SuppressRates = std::vector<Utility::MemoryManagement::Counted<SuppressRateBind>>;
