/*
 * Steps through a list of textures on a timer and writes each into a material. Initialize sets the
 * timer, Update counts it down, and Release only stops the counting.
 */
#include "ui/animation/AnimatedTexture.h"

#include <cmath>

#include "engine/loop/Runtime.h"
#include "engine/render/Material.h"
#include "engine/script/Hotfix.h"

bool AnimatedTexture::Initialize(TextureManagement textures) {
    HOTFIX(Initialize, textures);
    _textureManagement = std::move(textures);
    _frameIndex = 0;
    // The first texture appears after one frame time, not at once. With an _FPS of 0 the time is
    // infinite and no texture comes.
    _restTime = 1 / _textureManagement._FPS;
    _isInitialize = true;
    return true;
}

bool AnimatedTexture::Release() {
    HOTFIX(Release);
    _isInitialize = false;
    return true;
}

void AnimatedTexture::Update() {
    HOTFIX(Update);
    if (!_isInitialize) return;
    _restTime -= Engine::Runtime::Current().Time().delta;
    if (_restTime > 0) return;
    const float frameTime = 1 / _textureManagement._FPS;
    // Carries the overshoot into the next wait: at 10 textures per second, a rest of -0.03 becomes
    // 0.07. Whole frame times beyond that are dropped.
    _restTime = std::fmod(_restTime + frameTime, frameTime);
    ShowNextFrame();
}

void AnimatedTexture::ShowNextFrame() {
    HOTFIX(ShowNextFrame);
    const auto& frames = _textureManagement._targetTextureFrames;
    if (frames.empty() || !_textureManagement._targetMaterial) return;
    _textureManagement._targetMaterial->Set(_textureManagement._destTextureName, frames[_frameIndex]);
    _frameIndex = (_frameIndex + 1) % frames.size();
}
