#pragma once

#include "engine/object/Component.h"

/// The tab of the ultimate weapons, of which there are none yet.
class UltimateWeaponTab : public Engine::Component {
public:
    void OnShow();
    void OnHide();
};
