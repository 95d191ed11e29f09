#pragma once

#include "engine/template/Field.h"

namespace Engine {

/// Beside a widget whose use would be refused: it looks disabled then, but can still be pressed, to say what lacks.
class Readiness final : public Component {
public:
    bool IsReady() const { return _isReady; }
    void SetReady(bool ready);
    /// For events that tell 0 or 1.
    void Switch(int state) { SetReady(state != 0); }

private:
    Field<bool> _isReady{this, "isReady", true};
};

}  // namespace Engine
