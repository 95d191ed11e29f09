#pragma once

#include "engine/maths/Vector.h"
#include "engine/object/Component.h"

/// Keeps a label of the world map over the place in the world where somebody put it, sharp and in its own size whatever
/// the camera does. It hangs on a LabelSheet.
class LabelPin : public Engine::Component {
public:
    void OnLateFrame() override;

private:
    Engine::Vector3 _place;   ///< in the world
    Engine::Vector3 _pinned;  ///< where it was left on its sheet; elsewhere it has been put somewhere new
};
