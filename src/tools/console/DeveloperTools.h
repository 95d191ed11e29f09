#pragma once

#include "engine/object/Component.h"

/// Switches the developers' tools on, for as long as the application runs: keeps their windows loaded, hidden, in every
/// scene. It comes with "CommonTemplates/DeveloperTools", which only those load who ask for the tools.
class DeveloperTools : public Engine::Component {
public:
    void OnCreated() override;
    void OnFrame() override;

private:
    bool _isLoaded = false;  ///< in the present scene
};
