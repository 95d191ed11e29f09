/*
 * Raises the server's date and time as one formatted text, at the start and whenever the second
 * changes. Without a time manager the last text stays.
 */
#include "ui/time/ServerTimeText.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"

using Utility::Time::TimeManager;

ENGINE_COMPONENT(ServerTimeText);

void ServerTimeText::SetServerTimeText() {
    HOTFIX(SetServerTimeText);
    const auto* const time = TimeManager::Instance();
    if (!time) return;
    _serverTime = time->ServerDateTime();
    // All characters are equally wide, so that the text stands still.
    SetServerTimeEvent.Raise(Localization::LocalizationManager::UTCPrefix(Core::Format(
        "<mspace=2.75em>{0}-{1}-{2} {3:00}:{4:00}:{5:00}</mspace>", _serverTime.Year(), _serverTime.Month(),
        _serverTime.Day(), _serverTime.Hour(), _serverTime.Minute(), _serverTime.Second())));
}

void ServerTimeText::OnFrame() {
    HOTFIX(OnFrame);
    const auto* const time = TimeManager::Instance();
    if (!time) return;
    const Core::DateTime now = time->ServerDateTime();
    // The first test follows the clock, not the time passed: from 10.9 to 11.0 seconds is only a
    // tenth, yet the display has to change.
    if (now.Second() != _serverTime.Second() || (now - _serverTime).Seconds() >= 1) SetServerTimeText();
}
