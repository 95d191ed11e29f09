/*
 * Steps an index through a list of sprites by adding up frame times and puts the current sprite
 * into the image. OnEnabled starts again at the first one. OnStart works out the time per sprite,
 * or disables the component if there are none.
 */
#include "ui/images/UISpriteAnimation.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(UISpriteAnimation);

void UISpriteAnimation::OnEnabled() {
    HOTFIX(OnEnabled);
    frameIndex = 0;
    ShowCurrent();
}

void UISpriteAnimation::OnDisabled() {
    HOTFIX(OnDisabled);
    if (!sprites->empty()) frameIndex = int(sprites->size()) - 1;
}

void UISpriteAnimation::OnStart() {
    HOTFIX(OnStart);
    if (sprites->empty())
        SetEnabled(false);
    else
        _frameTime = 1 / float(frameRate);
}

void UISpriteAnimation::OnFrame() {
    HOTFIX(OnFrame);
    _elapsedTime += GetRuntime().Time().delta;
    if (_elapsedTime <= _frameTime) return;
    // Only one step is taken off, so the rest counts towards later frames.
    _elapsedTime -= _frameTime;
    ShowNext();
}

void UISpriteAnimation::ShowNext() {
    HOTFIX(ShowNext);
    int next = frameIndex + 1;
    if (next >= int(sprites->size())) next = loop ? 0 : int(sprites->size()) - 1;
    if (frameIndex.Change(next)) ShowCurrent();
}

void UISpriteAnimation::ShowCurrent() {
    HOTFIX(ShowCurrent);
    // OnEnabled may get here with an empty list, for which index 0 is out of range.
    if (frameIndex >= 0 && std::size_t(frameIndex) < sprites->size())
        Get<Engine::Image>()->SetSprite(sprites.Get()[std::size_t(frameIndex)]);
}

void UISpriteAnimation::ChangeSprites(Sprites newSprites) {
    HOTFIX(ChangeSprites, newSprites);
    sprites = std::move(newSprites);
    // Four sprites give a rate of 4, so 0.25 seconds each.
    frameRate = int(sprites->size());
    _frameTime = 1 / float(frameRate);
    frameIndex = 0;
}
