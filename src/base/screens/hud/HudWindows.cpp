/*
 * Passes requests for windows on to UIManager. The captains' window gets its two groups from
 * CaptainSystem as data, and without that system the call opens nothing.
 */
#include "base/screens/hud/HudWindows.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainInitData.h"
#include "captains/CaptainSystem.h"
#include "ui/windows/UIManager.h"

void HudWindows::Open(UIName name) {
    UIManager::Instance()->Show(name, false);
}

void HudWindows::OpenCaptains() {
    if (const auto* const captains = GetSubsystem<CaptainSystem>())
        UIManager::Instance()->Show(
            UIName::HeadquarterUI,
            std::make_shared<HeadquarterInitData>(captains->CaptainGroupInst(), captains->MedalGroupInst()));
}
