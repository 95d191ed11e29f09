/*
 * Keeps the subsystems of a client in two forms: a map for finding them by type, and a list that
 * fixes the order of their steps. Visits go by index up to the length at their start, so the list
 * may grow meanwhile and newcomers wait for the next visit. Detaching leaves the list alone until
 * ReleaseDetached, which must not run during a visit, as it moves the places.
 */
#include "app/subsystems/SubsystemSet.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/log/Debug.h"
#include "core/types/TypeName.h"

namespace Subsystems {

void SubsystemSet::Attach(Subsystem subsystem) {
    if (!_attached.try_emplace(subsystem->SubsystemId(), subsystem).second)
        return Debug::LogWarning("A duplicated subsystem is trying to added to the system manager.", LogTag::System);
    // One that was detached a moment ago still has its old place.
    std::ranges::replace(_order, subsystem, Subsystem());
    _order.push_back(subsystem);
    // Comes last, so that the subsystem can already be found by its type while OnAttached runs.
    subsystem->AttachToSystemManager();
    Debug::LogFormat("Attach Subsystem: {0}", Core::SimpleName(typeid(*subsystem)), LogTag::System);
}

void SubsystemSet::Detach(SubsystemType id) {
    if (SubsystemBase* const subsystem = Get(id)) {
        // The list still owns the object, so the pointer stays good for the hook and the log.
        _attached.erase(id);
        subsystem->DetachFromSystemManager();
        Debug::LogFormat("Detach Subsystem: {0}", Core::SimpleName(typeid(*subsystem)), LogTag::System);
    }
    for (const auto& [messageId, claimant] : _claims)
        if (claimant == id) _claims.erase(EMsgType(messageId));
    _ready.erase(id);
}

void SubsystemSet::DetachAll() {
    ForEach([](SubsystemBase& subsystem) { subsystem.DetachFromSystemManager(); });
    _attached.clear();
    _ready.clear();
    _claims.clear();
}

SubsystemBase* SubsystemSet::Get(SubsystemType id) const {
    const auto found = _attached.find(id);
    return found == _attached.end() ? nullptr : found->second.get();
}

SubsystemBase* SubsystemSet::AttachedAt(std::size_t index) const {
    return _order[index] && _order[index]->IsAttached() ? _order[index].get() : nullptr;
}

void SubsystemSet::Initialise(const OnWaiting& onWaiting) {
    ForEach([&](SubsystemBase& subsystem) {
        // A dependency that was attached earlier can become ready in this same pass; one attached
        // later is seen in the next. The last check leaves out a subsystem that detached itself
        // during its step.
        if (!IsReady(subsystem.SubsystemId()) && !TakeStep(subsystem) && subsystem.IsAttached())
            onWaiting(subsystem, _sinceProgress.Elapsed());
    });
    // Only after the pass, so that all who wait are told of the same long delay. The next
    // complaint then comes after another full Patience.
    if (_sinceProgress.Elapsed() >= Patience) _sinceProgress.Restart();
}

bool SubsystemSet::TakeStep(SubsystemBase& subsystem) {
    const auto& needed = subsystem.DependencySystems();
    const auto isReady = [this](SubsystemType id) { return IsReady(id); };
    if (!std::all_of(needed.begin(), needed.end(), isReady)) return false;
    // One that was detached during its own step must not enter the ready set: AreAllReady compares
    // only the two counts.
    if (!subsystem.InitProcess() || !subsystem.IsAttached()) return false;
    _sinceProgress.Restart();
    _ready.insert(subsystem.SubsystemId());
    Debug::LogFormat("Subsystem( {0} ) is ready !!!!!", Core::EnumText(subsystem.SubsystemId()), LogTag::System);
    return true;
}

void SubsystemSet::ReleaseDetached() {
    std::erase_if(_order, [](const Subsystem& subsystem) { return !subsystem || !subsystem->IsAttached(); });
}

void SubsystemSet::Update() {
    ForEach([](SubsystemBase& subsystem) { subsystem.Update(); });
}

void SubsystemSet::NotifyConnected() {
    ForEach([](SubsystemBase& subsystem) {
        if (auto* const networked = dynamic_cast<NetworkSubsystemBase*>(&subsystem)) networked->NotifyConnected();
    });
    // Clears the others too. A plain subsystem that kept its own ready flag answers true at its
    // next step, but again only after its dependencies.
    _ready.clear();
}

void SubsystemSet::NotifyDisconnected(NetSystem::DisconnectReason reason) {
    ForEach([reason](SubsystemBase& subsystem) {
        if (auto* const networked = dynamic_cast<NetworkSubsystemBase*>(&subsystem))
            networked->NotifyDisconnected(reason);
    });
}

void SubsystemSet::Claim(EMsgType messageId, SubsystemType id) {
    if (!_claims.try_emplace(messageId, id).second)
        Debug::LogErrorFormat("messageId {0} has be register !!!", int(messageId), LogTag::System);
}

NetworkSubsystemBase* SubsystemSet::ClaimantOf(EMsgType messageId) const {
    const auto claim = _claims.find(messageId);
    // Null as well when the claimant is no longer attached or is not a networked subsystem.
    return claim == _claims.end() ? nullptr : dynamic_cast<NetworkSubsystemBase*>(Get(claim->second));
}

}  // namespace Subsystems
