#pragma once

#include "engine/object/Component.h"

/// The badge of a job that can be finished for free. A tap on it does so, while one beside it opens the building's
/// ring.
class FreeJobBadge : public Engine::Component {
public:
    void Finish();
};
