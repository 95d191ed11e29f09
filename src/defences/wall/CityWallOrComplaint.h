#pragma once

#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "defences/wall/CityWallSystem.h"

/// Null, with a line in the log, when the subsystem is not there.
inline CityWallSystem* CityWallOrComplaint() {
    auto* const wall = GetSubsystem<CityWallSystem>();
    if (!wall) CommonUtility::Debug::LogError("if(_citywarSystem == null)");
    return wall;
}
