/*
 * Returns the singleton as its interface, a conversion that needs the complete class.
 */
#include "app/subsystems/SystemManagerExtension.h"

#include "app/subsystems/SystemManager.h"

const Subsystems::ISystemManager* Subsystems::SystemManagerExtension::ProcessWideManager() {
    return SystemManager::Instance();
}
