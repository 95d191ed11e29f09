#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/template/Field.h"
#include "jobs/lines/BaseSchedule.h"
#include "protocol/messages/Forward.h"
#include "world/WorldTypes.h"
#include "world/alerts/AlertTypes.h"

class LocationTextUI;
class TimeText;
class UITextHandler;

namespace Engine {
class Image;
}

/// Base of the rows about an approaching troop: where it sails, and when it arrives.
class AlertRow : public Engine::Component {
public:
    using Packet = std::shared_ptr<Wire::InformationCenterPacket>;

    virtual void Refresh(const Packet& packet);

    void OnFrame() override;

protected:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    /// Of a packet without a target it has no kind but the player's own port.
    const Wire::TroopTargetInfo& Target() const;
    /// None of a packet that does not tell it whole.
    static std::optional<WorldMapPosition> PositionIn(const std::vector<std::int32_t>& numbers);
    /// Hidden without a place.
    static void ShowPlace(LocationTextUI* text, const std::optional<WorldMapPosition>& place, int size);
    /// As far as the player may know it.
    std::string GetAlertContent(eAlertType type, const std::string& content) const;
    std::string GetAlertContent(eAlertType type, int value) const;

    Engine::Field<bool> _checkBuildingLv{this, "_checkBuildingLv"};  ///< shows only what the Information Centre reveals
    Engine::Field<UITextHandler> _targetName{this, "_targetName"};
    Engine::Field<Engine::Image> _targetIcon{this, "_targetIcon"};
    Engine::Field<LocationTextUI> _targetLocation{this, "_targetLocation", Optional};
    Engine::Field<Engine::Image> _fillAmount{this, "_fillAmount"};  ///< the part of the way that lies behind it
    Engine::Field<TimeText> _leftTime{this, "_leftTime"};

    Packet _packet;
    BaseSchedule _schedule;
    std::optional<WorldMapPosition> _location;  ///< of the target

private:
    bool _isCounting = false;
};
