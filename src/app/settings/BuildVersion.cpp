/*
 * Moves the build to another server environment and keeps the content address in step.
 */
#include "app/settings/BuildVersion.h"

#include "app/settings/LoadConfigSaveData.h"
#include "core/log/Debug.h"

void BuildVersion::SetServerType(RemoteServerType target) {
    if (target == _serverType) return;
    CommonUtility::Debug::LogFormat("Envrionment Type is switched: {0} -> {1}", _serverType.Get(), target,
                                    CommonUtility::LogTag::System);
    _serverType = target;
    // The address contains the server type, so the one already made no longer fits.
    Utility::Resource::LoadConfigSaveData::ActiveConfigData().ResetFinalPrefixUrl();
}
