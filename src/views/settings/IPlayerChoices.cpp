/*
 * Fetches the player subsystem from the SystemManager at each call and hands it out as
 * IPlayerChoices.
 */
#include "views/settings/IPlayerChoices.h"

#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"

IPlayerChoices* IPlayerChoices::Get() {
    using namespace Subsystems;
    return SystemManagerExtension::GetSubsystem<IPlayerChoices>(SystemManager::Instance(), SubsystemType::PlayerSystem);
}
