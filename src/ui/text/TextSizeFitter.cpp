#include "ui/text/TextSizeFitter.h"

#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"

using Engine::Axis;

namespace {

/// What a text of this size needs along one axis when it has only `room` along the other. It wraps or grows as a whole,
/// so the area stays.
float Spread(float preferredWidth, float preferredHeight, float room, float preferred) {
    const float used = std::min(room == 0 ? preferred : room, preferred);
    return used == 0 ? 0 : preferredWidth * preferredHeight / used;
}

}  // namespace

void TextSizeFitter::Rebuild(Engine::RectTransform& rectTrans, PreferredMode preferredMode) {
    HOTFIX_STATIC(TextSizeFitter, Rebuild, rectTrans, preferredMode);
    for (const ILanguageSwitcher* const text : rectTrans.GetObject().GetAllInChildren<ILanguageSwitcher>()) {
        const auto& handler = text->Handler();
        Engine::RectTransform* const rect = handler ? handler->RectTransform() : nullptr;
        if (!rect) continue;
        const float room = rect->Width(), width = handler->PreferredWidth();
        // The height depends on the width: this one is that of a text that does not wrap.
        rect->SetSize(Axis::Horizontal, width);
        const float height = handler->PreferredHeight();
        switch (preferredMode) {
            case PreferredMode::FiexedWidth:
                rect->SetSize(Axis::Horizontal, room);
                rect->SetSize(Axis::Vertical, Spread(width, height, room, width));
                break;
            case PreferredMode::FixedHeight:
                rect->SetSize(Axis::Horizontal, Spread(width, height, rect->Height(), height));
                break;
            case PreferredMode::PreferredSize:
                rect->SetSize(Axis::Vertical, height);
                break;
        }
    }
    Engine::Layout::Mark(rectTrans);
}
