#pragma once

#include <cstdint>

#include "core/singleton/Singleton.h"
#include "events/bus/EventSystem.h"

/// Drives the process-wide bus: what is sent in one frame is delivered in the frame step of the next.
class EventSystemEntry : public Singleton<EventSystemEntry>, public CommonUtility::EventSystem::IEventExecuteEntry {
public:
    /// Takes over the bus. Start-up calls it so that the driver exists; doing so again does nothing.
    void Initialize();

    void StartProcessEvent() override;
    void OnFrame() override;

protected:
    void OnAwake() override { Initialize(); }
    void OnSingletonDestroy() override;

private:
    bool _initialized = false;
    std::uint64_t _frameCount = 0;  ///< the frame in which the drain was asked for
};
