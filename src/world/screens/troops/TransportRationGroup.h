#pragma once

#include <utility>
#include <vector>

#include "events/bus/EventListener.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/scroll/RationGroup.h"

/// Shares out what a transport may carry among the resources. It counts what leaves the port: after the tax no more
/// arrives than may.
class TransportRationGroup : public RationGroup {
public:
    /// Item types and amounts, as FleetSystem::CreateTransport takes them. Resources that stay behind are there as
    /// well.
    std::vector<std::pair<int, int>> GetResouceBundle() const;

    void OnCreated() override;
    void OnDestroyed() override;

protected:
    void OnRationChanged() override;

private:
    void OnMaxTransportChanged();

    IntInvokeEvent _onTransportValueChanged{this, "_onTransportValueChanged"};  ///< all resources together

    using Listener = Utility::MemoryManagement::Counted<CommonUtility::EventSystem::EventListener>;
    Listener _maxTransportListener, _taxRateListener;
};
