#pragma once

#include "engine/ui/Text.h"

namespace Engine {

/// The blinking caret and the selection of a text field, drawn over its label in the label's colour.
class InputCaret final : public Graphic {
public:
    /// On an object of its own that fills the label; hidden at first.
    static InputCaret& CreateOn(Text& label);

    /// Positions count the characters that the label shows. The caret begins to blink anew.
    void Show(int anchor, int caret);
    void Hide() { GetObject().SetActive(false); }

    void OnFrame() override;

protected:
    void OnPopulateMesh(UiMesh& mesh) override;

private:
    Ref<Text> _label;
    int _anchor = 0, _caret = 0;
    double _shownAt = 0;  ///< real time
    bool _isLit = true;
};

}  // namespace Engine
