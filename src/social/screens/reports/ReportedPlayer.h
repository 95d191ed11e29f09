#pragma once

class LanguageSwitcher;
class PlayerPortraitIconUI;

namespace MailExtraData {
class PlayerFleet;
}

/// Shows who led a fleet. Of the computer's fleets (`isNPC`) the name is a text key.
void ShowReportedPlayer(const MailExtraData::PlayerFleet& fleet, bool isNPC, PlayerPortraitIconUI& icon,
                        LanguageSwitcher& name);
