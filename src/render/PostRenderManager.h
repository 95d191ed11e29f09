#pragma once

#include "core/singleton/Singleton.h"

/// Draws effects over what the main camera shows. There are none yet: it only keeps the size of the pictures that they
/// are to be drawn in.
class PostRenderManager : public Singleton<PostRenderManager> {
public:
    /// Only the first call acts; answers whether this was it.
    bool Initialize(int rttWidth, int rttHeight);
    void ReInitialize(int rttWidth, int rttHeight);

    // In pixels; 0 before the first call.
    int Width() const { return _width; }
    int Height() const { return _height; }

private:
    int _width = 0, _height = 0;
};
