/*
 * Shows a captain's portrait in the state that Type names and passes clicks on to the callbacks
 * its owner has set.
 */
#include "world/screens/fleets/FleetCaptainIcon.h"

#include "captains/Captain.h"
#include "captains/screens/captain/CaptainIconUI.h"
#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(FleetCaptainIcon);

void FleetCaptainIcon::Init(const std::shared_ptr<Captain>& captain, Type type) {
    HOTFIX(Init, captain, type);
    // Runs before the check for a portrait, so an icon without one still changes its look.
    const bool isDecorated = ObjSwitch && ObjSwitch->Switch(int(type));
    if (!CaptainIcon) return;
    CaptainIcon->Refresh(captain, iconType, type == Type::Select && !isDecorated);
    // Goes through OnClick, which reads OnClickEvent at the click, so owners may set that after
    // Init.
    CaptainIcon->OnClickEvent = {this, &FleetCaptainIcon::OnClick};
}

void FleetCaptainIcon::OnClick() {
    HOTFIX(OnClick);
    OnClickEvent();
}

void FleetCaptainIcon::OnClickDetail() {
    HOTFIX(OnClickDetail);
    OnClickDetailEvent();
}

void FleetCaptainIcon::OnClickRemove() {
    HOTFIX(OnClickRemove);
    OnClickRemoveEvent();
}
