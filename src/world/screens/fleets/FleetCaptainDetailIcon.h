#pragma once

#include "engine/object/Component.h"
#include "world/screens/fleets/CaptainSkillTexts.h"

class FleetCaptainIcon;

/// The card of a captain: his portrait, his name and what he adds to his fleet.
class FleetCaptainDetailIcon : public Engine::Component {
public:
    void Init(const std::shared_ptr<Captain>& captain);

private:
    Engine::Field<FleetCaptainIcon> Icon{this, "Icon"};
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<UITextHandler> FleetSizeText{this, "FleetSizeText"};
    CaptainSkillTexts _skills{this};
};
