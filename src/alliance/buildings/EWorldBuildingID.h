#pragma once

/// The buildings of alliances that rules name.
enum EWorldBuildingID : int {
    eALLIANCE_FORT = 100001,
    eALLIANCE_TOWER_ATTACK = 100005,
    eALLIANCE_TOWER_DEFEND = 100006,
    eALLIANCE_TOWER_PRODUCE = 100007,
};
