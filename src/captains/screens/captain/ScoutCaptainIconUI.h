#pragma once

#include "captains/screens/captain/CaptainIconUI.h"

/// A captain at a gate that was scouted. The scouts may not have made out who he is.
class ScoutCaptainIconUI : public CaptainIconUI {
public:
    using CaptainIconUI::Refresh;
    void Refresh(int captainID, int level, int quality, bool isUsing, IconType iconType,
                 bool markIcon = false) override;

private:
    Engine::Event<> ShowNormal{this, "ShowNormal"};
    Engine::Event<> ShowUnknown{this, "ShowUnknown"};
};
