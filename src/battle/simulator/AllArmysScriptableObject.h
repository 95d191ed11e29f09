#pragma once

#include "battle/driver/armies/BattleInfoResponse.h"
#include "engine/assets/Asset.h"

/// A battle-info record that is stored as an asset, such as the one with which the designers' simulator begins. In its
/// file whatever is 0 or empty may be left out.
class AllArmysScriptableObject : public Engine::Asset {
public:
    static constexpr const char* Path = "Assets/PublicAssets/Config/";
    static constexpr const char* Extension = ".asset";
    static constexpr const char* FileName = "BattleInfoResponse";
    static constexpr const char* FileNameWithExtension = "BattleInfoResponse.asset";
    static constexpr const char* AssetFileFullPath = "Assets/PublicAssets/Config/BattleInfoResponse.asset";

    BattleInfoResponse battleInfoResult;
};
