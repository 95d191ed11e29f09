#pragma once

#include <chrono>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "app/SubsystemType.h"
#include "core/types/OrderedMap.h"
#include "core/types/Stopwatch.h"
#include "net/DisconnectReason.h"

enum class EMsgType : std::int32_t;

namespace Subsystems {

class NetworkSubsystemBase;
class SubsystemBase;

/// The subsystems of one client and the messages that each has asked for.
///
/// They initialise and take their steps in the order in which they were attached, and each of them may attach and
/// detach any while it does. A detached one lives on until ReleaseDetached, since it may be running.
class SubsystemSet {
public:
    using Subsystem = std::shared_ptr<SubsystemBase>;
    using OnWaiting = std::function<void(SubsystemBase& subsystem, std::chrono::nanoseconds sinceProgress)>;

    /// How long the others wait for a subsystem before somebody complains.
    static constexpr std::chrono::seconds Patience{10};

    /// One of a type that is there already is dropped.
    void Attach(Subsystem subsystem);
    /// Also gives up the messages that it has asked for.
    void Detach(SubsystemType id);
    /// They still find each other while they end.
    void DetachAll();
    /// Null when there is none.
    SubsystemBase* Get(SubsystemType id) const;
    int Count() const { return int(_attached.size()); }

    void StartInitialisation() { _sinceProgress.Restart(); }
    /// Lets each that is not ready take one step, once all that it depends on are. It hears of those that still wait.
    void Initialise(const OnWaiting& onWaiting);
    bool IsReady(SubsystemType id) const { return _ready.contains(id); }
    int ReadyCount() const { return int(_ready.size()); }
    bool AreAllReady() const { return ReadyCount() == Count(); }

    /// Lets go of those that were detached.
    void ReleaseDetached();
    void Update();
    /// Calls the function for each that is attached.
    template <class Visit>
    void ForEach(Visit visit) {
        for (std::size_t index = 0, count = _order.size(); index < count; ++index)
            if (SubsystemBase* const subsystem = AttachedAt(index)) visit(*subsystem);
    }

    /// After a new connection all of them initialise again.
    void NotifyConnected();
    void NotifyDisconnected(NetSystem::DisconnectReason reason);
    /// The first to ask for a message gets it.
    void Claim(EMsgType messageId, SubsystemType id);
    /// Null when nobody has asked for it.
    NetworkSubsystemBase* ClaimantOf(EMsgType messageId) const;

private:
    SubsystemBase* AttachedAt(std::size_t index) const;
    bool TakeStep(SubsystemBase& subsystem);

    Core::OrderedMap<SubsystemType, Subsystem> _attached;
    std::vector<Subsystem> _order;  ///< also those that were detached and not released yet
    Core::OrderedSet<SubsystemType> _ready;
    Core::OrderedMap<EMsgType, SubsystemType> _claims;
    Core::Stopwatch _sinceProgress;  ///< or since the last complaint
};

}  // namespace Subsystems
