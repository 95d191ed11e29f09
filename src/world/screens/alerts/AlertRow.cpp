/*
 * Holds what the alert rows share: the packet, its schedule and the target's position. Refresh
 * stores them and starts the countdown, which OnFrame draws until the time is up. Target reads the
 * packet without a null test, so Refresh must come before it.
 */
#include "world/screens/alerts/AlertRow.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/WireTime.h"
#include "ui/text/LocationTextUI.h"
#include "ui/time/TimeText.h"
#include "world/alerts/AlertSystem.h"

void AlertRow::Refresh(const Packet& packet) {
    HOTFIX(Refresh, packet);
    _packet = packet;
    // The packet gives its start as an offset, which becomes a time once WireTimeStart is added.
    _schedule = BaseSchedule(packet->startTimeOffset + Utility::Time::WireTimeStart, packet->duration);
    _location = PositionIn(Target().targetPosition);
    _isCounting = true;
    // Draws at once, so that a reused row does not keep the old bar and time until the next frame.
    OnFrame();
}

void AlertRow::OnFrame() {
    HOTFIX(OnFrame);
    if (!_isCounting) return;
    _fillAmount->SetFillAmount(_schedule.PassedTimeFinalPercantage());
    _leftTime->SetSeconds(_schedule.RemainingTime());
    // Decided after drawing, so the final state with no time left is still shown before the row
    // stops.
    _isCounting = _schedule.RemainingTime() > 0;
}

const Wire::TroopTargetInfo& AlertRow::Target() const {
    // Static, because a reference to it is returned and must outlive the call.
    static const Wire::TroopTargetInfo None;
    return _packet->target ? *_packet->target : None;
}

std::optional<WorldMapPosition> AlertRow::PositionIn(const std::vector<std::int32_t>& numbers) {
    // Two numbers give no position; beyond three, the rest is ignored.
    if (numbers.size() < 3) return std::nullopt;
    return WorldMapPosition{numbers[0], numbers[1], numbers[2]};
}

void AlertRow::ShowPlace(LocationTextUI* text, const std::optional<WorldMapPosition>& place, int size) {
    if (!text) return;
    text->GetObject().SetActive(place.has_value());
    if (place) text->Init(*place, size);
}

std::string AlertRow::GetAlertContent(eAlertType type, const std::string& content) const {
    HOTFIX(GetAlertContent, type, content);
    return _checkBuildingLv ? NeedSubsystem<AlertSystem>().GetAlertValue(type, content) : content;
}

std::string AlertRow::GetAlertContent(eAlertType type, int value) const {
    HOTFIX(GetAlertContent, type, value);
    return _checkBuildingLv ? LocalizationManager::GetTextValue(NeedSubsystem<AlertSystem>().GetAlertValue(type, value))
                            : ORVUtility::ConvertIntToStringWithCommas(value);
}
