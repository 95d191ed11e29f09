/*
 * Pushes its stored text to HintManager as a System hint.
 */
#include "ui/hints/ShowHintComponent.h"

#include "engine/script/Hotfix.h"
#include "ui/hints/HintManager.h"

ENGINE_COMPONENT(ShowHintComponent);

void ShowHintComponent::Show() {
    HOTFIX(Show);
    HintManager::PushHintMessage(hintString);
}
