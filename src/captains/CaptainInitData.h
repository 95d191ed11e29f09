#pragma once

#include "core/types/EnumNames.h"
#include "engine/object/Data.h"

class CaptainGroup;
class MedalGroup;

/// Opens the headquarters' list of captains. Both belong to CaptainSystem.
struct HeadquarterInitData : Engine::Data {
    HeadquarterInitData(const CaptainGroup& captains, const MedalGroup& medals)
        : CaptainGroupRef(&captains), MedalGroupRef(&medals) {}

    const CaptainGroup* CaptainGroupRef;
    const MedalGroup* MedalGroupRef;
};

NAMED_ENUM(EFactoryType, CraftOrUpgrade = 0, EnHance = 1);

/// Opens the factory of ship parts.
struct FactoryInitData : Engine::Data {
    explicit FactoryInitData(EFactoryType type) : openType(type) {}

    EFactoryType openType;
};
