#pragma once

#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CaptainSystem.h"

/// The record of one of the player's captains as it is now. Each new connection brings new records, and a window may
/// still hold an old one, which no notice changes any more.
inline std::shared_ptr<Captain> CurrentRecordOf(const std::shared_ptr<Captain>& captain) {
    const auto* const captains = GetSubsystem<CaptainSystem>();
    auto current = captains && captain ? captains->GetCaptain(captain->ID) : nullptr;
    return current ? current : captain;
}
