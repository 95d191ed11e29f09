#pragma once

#include <array>
#include <map>

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class UITextHandler;

/// How many ships of each kind an approaching rally has.
class AlertMultiFleet : public Engine::Component {
public:
    void Refresh(const Wire::InformationCenterPacket& packet);
    /// As far as the Information Centre knows it.
    std::string GetShipCount(int shipId) const;

private:
    /// The ids of a type are the five after its number, by level.
    static constexpr std::array SHIP_TYPE{400, 200, 100, 300};
    static constexpr std::size_t Levels = 5;

    Engine::FieldList<UITextHandler> _shipCount{this, "_shipCount"};  ///< the levels of the first type, and so on

    std::map<int, std::int64_t> _dicShipCount;
};
