#pragma once

#include "engine/motion/Curve.h"

namespace Engine {
class SequencePlayer;
}

/// Flies its object around the point of the sea level that the port's camera looks at. The curves run over the progress
/// of the sequence, from 0 to 1, and say how the view differs from that camera's; where all are 0 it is the same.
class OpeningFlight : public Engine::Component {
public:
    Engine::Field<Engine::SequencePlayer> sequence{this, "sequence"};
    Engine::Field<Engine::Curve> turn{this, "turn"}, tilt{this, "tilt"};  ///< in degrees
    Engine::Field<Engine::Curve> distance{this, "distance"};

    void OnLateFrame() override;

private:
    float _progress = 0;  ///< stays when the sequence has ended
};
