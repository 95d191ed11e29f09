#pragma once

#include <cstdint>

#include "engine/template/Field.h"

/// How the bundles are fetched; a part of the static game setting.
class AssetBundleManagerSetting : public Engine::Record {
public:
    /// The most transfers at once.
    std::int32_t MaxDownloadingTask() const { return _maxDownloadingTask; }
    /// How many requests are served at once.
    std::int32_t BundleWorkerCount() const { return _bundleWorkerCount; }
    /// Tries before a download counts as failed.
    std::int32_t RetryCount() const { return _retryCount; }
    /// Seconds between two tries.
    float RetryInterval() const { return _retryInterval; }

private:
    Engine::Field<std::int32_t> _maxDownloadingTask{this, "_maxDownloadingTask", 5};
    Engine::Field<std::int32_t> _bundleWorkerCount{this, "_bundleWorkerCount", 5};
    Engine::Field<std::int32_t> _retryCount{this, "_retryCount", 3};
    Engine::Field<float> _retryInterval{this, "_retryInterval", 1};
};
