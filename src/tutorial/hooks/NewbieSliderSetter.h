#pragma once

#include "tutorial/hooks/NewbieBehaviour.h"

namespace Engine {
class Slider;
}

/// Sets a slider to the main value of the step.
class NewbieSliderSetter : public NewbieBehaviour {
public:
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

private:
    Engine::Field<Engine::Slider> _slider{this, "_slider"};
};
