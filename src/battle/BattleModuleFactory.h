#pragma once

/// The data that all battles of a version share.
struct BattleModuleFactory {
    static constexpr const char* ProjectAssetFileFullPath =
        "Assets/PublicAssets/Config/BattleUseData/BattleModuleDataVersion.txt";

    /// Tells servers which battle data the client has; 0 until it is loaded.
    static inline int MODULE_VERSION = 0;
};
