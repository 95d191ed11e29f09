#pragma once

#include <memory>

#include "protocol/messages/Forward.h"

enum class ETroopType : std::int32_t;

/// The page that holds rows about approaching troops.
class IAlertItemContainer {
public:
    /// The look of a row about such a troop.
    virtual int GetAlertState(ETroopType troopType) const = 0;

protected:
    ~IAlertItemContainer() = default;
};

/// One whose rows can be opened, to show what the troop consists of.
class IAlertFleetItemContainer : public IAlertItemContainer {
public:
    using Packet = std::shared_ptr<Wire::InformationCenterPacket>;

    virtual bool GetItemState(const Packet& packet) const = 0;
    /// Opens it or closes it.
    virtual void ToggleState(const Packet& packet) = 0;
    /// Lays the list out again, since a row has another height now.
    virtual void LayoutImmediately() = 0;

protected:
    ~IAlertFleetItemContainer() = default;
};
