/*
 * Plays one hint: it appears at full strength, pops up in scale and fades out after a delay. The
 * item can be started again at any point, as StartFadeOut resets what the last run changed.
 */
#include "ui/hints/HintItem.h"

#include "engine/motion/Tween.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(HintItem);

LanguageSwitcher& HintItem::HintText() const {
    HOTFIX(HintText);
    return *_hintText;
}

void HintItem::SetIcon(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(SetIcon, sprite);
    iconImage->SetSprite(std::move(sprite));
}

void HintItem::SetEvent(Faded onFaded) {
    HOTFIX(SetEvent, onFaded);
    _onItemnFadeOutComplete = std::move(onFaded);
}

void HintItem::StartFadeOut() {
    HOTFIX(StartFadeOut);
    GetObject().SetActive(true);
    canvasGroup->SetAlpha(1);
    StopTweens(*canvasGroup);
    // At the defaults the hint is gone after 0.6 + 5 = 5.6.
    FadeTo(*canvasGroup, 0, _fadeTime).After(_fadeDelayTime).OnEnd(this, &HintItem::OnFaded);

    Engine::Transform& popping = testOnlyIcon ? iconImage->GetTransform() : GetTransform();
    StopTweens(popping);
    // A used item is still at up to twice its size and would not pop up again.
    popping.SetLocalScale(Engine::Vector3::One());
    ScaleTo(popping, Engine::Vector3::One() * 2, _scaleTime).With(_curve);
}

void HintItem::OnFaded() {
    HOTFIX(OnFaded);
    // Switched off before the callback, so that a listener can start the item again and it stays
    // visible.
    GetObject().SetActive(false);
    _onItemnFadeOutComplete(*this);
}
