#pragma once

#include <memory>

#include "events/bus/DeclareEvent.h"

class WarWeaponClientInfo;

/// The player chooses the target of a war weapon.
EVENT(ShowWeaponTargetSelectUiEvent, (std::shared_ptr<WarWeaponClientInfo>)UseWeaponInfo);
EVENT(HideWeaponTargetChooseUiEvent);

/// The effects of war weapons on the player's own area changed.
EVENT(SelfWeaponEffectChangedEvent);
