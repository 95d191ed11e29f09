/*
 * Makes the camera module with its own object as parent, then opens the PVP sea.
 */
#include "tools/battle_tests/display/PVPEnvironmentView.h"

ENGINE_COMPONENT(PVPEnvironmentView);

void PVPEnvironmentView::DefaultSetting() {
    MakeCameraModule(&GetObject());
    OpenSea(EnvionmentSceneType::PVP);
}
