#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "events/bus/EventListener.h"

/// Finds those who have forgotten to end their listening.
class ResourceCheckingEntry : public Engine::Component {
public:
    /// Writes the listeners whose owner is gone to the log.
    void ScanEventSystemNullListeners();

private:
    std::vector<Utility::MemoryManagement::Counted<CommonUtility::EventSystem::EventListener>> _invalidList;
};
