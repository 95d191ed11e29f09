#pragma once

#include <vector>

#include "engine/ui/Toggle.h"

/// Turns all toggles beside it on or off. The one whose object is called "ALL" is left alone.
class ALLToggle : public Engine::Component {
public:
    void OnChangeEnable();
    void OnChangeDisable();

    void OnStart() override;

private:
    void SetAll(bool on);

    std::vector<Engine::Ref<Engine::Toggle>> _toggles;
};
