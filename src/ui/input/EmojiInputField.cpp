#include "ui/input/EmojiInputField.h"

namespace UI {

ENGINE_COMPONENT(EmojiInputField);

Engine::Routine EmojiInputField::FixParentMask() {
    co_await Engine::EndOfFrame();
    m_init = true;
}

}  // namespace UI
