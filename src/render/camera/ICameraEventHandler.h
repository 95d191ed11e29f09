#pragma once

/// Hears when a camera draws; see CameraEventHandler. Whoever implements it is tracked.
class ICameraEventHandler {
public:
    virtual void OnCallPreRender() = 0;
    virtual void OnCallPostRender() = 0;

protected:
    ~ICameraEventHandler() = default;
};
