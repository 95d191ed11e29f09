#pragma once

#include "engine/object/Component.h"

/// A canvas for labels of the world map (see LabelPin). It lies below the windows.
class LabelSheet : public Engine::Component {
public:
    void OnEnabled() override;
};
