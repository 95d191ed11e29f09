#pragma once

#include <memory>

#include "protocol/messages/Forward.h"

class LanguageSwitcher;
class PlayerPortraitIconUI;

namespace MailExtraData {
class PlayerFleet;
}

/// The default portrait for a report without one, and not that of the report before.
void ShowReportedPhoto(const std::shared_ptr<const Wire::PlayerPhoto>& photo, PlayerPortraitIconUI& icon);
/// Shows who led a fleet. Of the computer's fleets (`isNPC`) the name is a text key.
void ShowReportedPlayer(const MailExtraData::PlayerFleet& fleet, bool isNPC, PlayerPortraitIconUI& icon,
                        LanguageSwitcher& name);
