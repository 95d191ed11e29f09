/*
 * Shows and hides the panel through its scene object; showing activates the object first and then
 * has the frame selecter run Init.
 */
#include "alliance/screens/founding/CustomFlagPanel.h"

#include "alliance/screens/founding/BaseFlagItemSelecter.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(CustomFlagPanel);

void CustomFlagPanel::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
    FrameSelecter->Init();
}

void CustomFlagPanel::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}
