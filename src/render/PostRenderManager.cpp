/*
 * Keeps the picture size, where a width of 0 means that Initialize may still act.
 */
#include "render/PostRenderManager.h"

ENGINE_COMPONENT(PostRenderManager);

bool PostRenderManager::Initialize(int rttWidth, int rttHeight) {
    if (_width != 0) return false;
    ReInitialize(rttWidth, rttHeight);
    return true;
}

void PostRenderManager::ReInitialize(int rttWidth, int rttHeight) {
    _width = rttWidth;
    _height = rttHeight;
}
