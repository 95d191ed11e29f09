#pragma once

#include "engine/ui/InputField.h"

namespace UI {

/// An input field whose label may show pictures for the codes in its text; see EmojiCodes. While the player edits a
/// text that has no room in the label, it shows the part with the caret.
class EmojiInputField : public Engine::InputField {
public:
    /// The field stands under a mask, which takes in a changed label only when that is enabled anew.
    Engine::Field<bool> m_HasParentMask{this, "m_HasParentMask"};

    /// Does so once, at the end of the frame. The field starts it when its text changes.
    Engine::Routine FixParentMask();

    void OnCreated() override;

protected:
    Stretch ShownStretch(std::u32string_view text) const override;

private:
    bool m_init = false;  ///< the mask is in order
};

}  // namespace UI
