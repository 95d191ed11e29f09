#pragma once

#include "engine/ui/InputField.h"

namespace UI {

/// An input field that shows the pictures of emoji codes in its text.
class EmojiInputField : public Engine::InputField {
public:
    /// The field stands under a mask, which does not cut off a new label by itself.
    Engine::Field<bool> m_HasParentMask{this, "m_HasParentMask"};

    /// Makes the mask around the field cut off its label, once this frame is over. Start it when the text changed in
    /// another way than through the field.
    Engine::Routine FixParentMask();

private:
    bool m_init = false;  ///< the mask is in order
};

}  // namespace UI
