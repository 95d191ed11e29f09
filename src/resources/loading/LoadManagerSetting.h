#pragma once

#include <cstdint>

#include "engine/template/Field.h"

/// How many assets are loaded at a time; a part of the static game setting.
class LoadManagerSetting : public Engine::Record {
public:
    /// With more loads than this under way, no other one starts.
    std::int32_t MaxLoadAssetAsyncTask() const { return _maxLoadAssetAsyncTask; }
    /// The most loads that start in a frame.
    std::int32_t LoadingMaxTaskOneFrame() const { return _loadingMaxTaskOneFrame; }

private:
    Engine::Field<std::int32_t> _maxLoadAssetAsyncTask{this, "_maxLoadAssetAsyncTask", 10};
    Engine::Field<std::int32_t> _loadingMaxTaskOneFrame{this, "_loadingMaxTaskOneFrame", 5};
};
