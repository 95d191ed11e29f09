/*
 * Plays a list of sprites at a fixed rate. OnStart prepares the frame time and a valid index, and
 * OnFrame advances the index and shows its sprite.
 */
#include "ui/animation/SpriteAnimation.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SpriteAnimation);

void SpriteAnimation::OnStart() {
    HOTFIX(OnStart);
    if (sprites.Empty()) return SetEnabled(false);
    _spriteRenderer = Get<Engine::SpriteRenderer>();
    // A rate of 0 or less counts as 1, which avoids a division by zero.
    _frameTime = 1.0f / float(std::max(frameRate.Get(), 1));
    // The index comes from data, and ShowSprite uses it unchecked.
    frameIndex = std::clamp(frameIndex.Get(), 0, int(sprites.Size()) - 1);
    ShowSprite();
}

void SpriteAnimation::OnFrame() {
    HOTFIX(OnFrame);
    if (sprites.Empty()) return;
    _elapsedTime += GetRuntime().Time().delta;
    if (_elapsedTime <= _frameTime) return;
    // The remainder is kept, so after a long frame the sprites catch up one per frame.
    _elapsedTime -= _frameTime;
    const int next = frameIndex + 1;
    if (next < int(sprites.Size()))
        frameIndex = next;
    else if (loop)
        frameIndex = 0;
    ShowSprite();
}

void SpriteAnimation::ShowSprite() {
    HOTFIX(ShowSprite);
    if (_spriteRenderer) _spriteRenderer->sprite = sprites[std::size_t(frameIndex.Get())].Get();
}
