#pragma once

namespace Utility::Scene {

/// The component that leads through the initial scene.
class IInitialScene {
public:
    virtual void GoToNextScene() = 0;

protected:
    ~IInitialScene() = default;
};

}  // namespace Utility::Scene
