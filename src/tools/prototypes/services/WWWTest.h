#pragma once

#include "engine/object/Component.h"

/// Writes numbers to the log in the forms that players read.
class WWWTest : public Engine::Component {
public:
    void OnStart() override;
};
