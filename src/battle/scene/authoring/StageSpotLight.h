#pragma once

#include "battle/scene/authoring/EditSpotLightBundle.h"

/// The way of the camera before the battle. Without a camera below it, it goes away.
class StageSpotLight : public Engine::Component {
public:
    Engine::Field<EditSpotLightBundle> bundle{this, "bundle"};

    void OnCreated() override;
};
