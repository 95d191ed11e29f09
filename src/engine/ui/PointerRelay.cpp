#include "engine/ui/PointerRelay.h"

#include "engine/object/ComponentClass.h"

namespace Engine {

ENGINE_COMPONENT(PointerRelay);

bool PointerRelay::Hears(PointerNotice notice) const {
    // An object is only dragged when it hears of drags, so a relay for the begin or the end alone must take them too.
    if (notice == PointerNotice::Drag && (Hears(PointerNotice::BeginDrag) || Hears(PointerNotice::EndDrag)))
        return true;
    return !_lists[std::size_t(notice)].Empty();
}

void PointerRelay::OnSelect() {
    PointerEvent none;
    List(PointerNotice::Select).Raise(none);
}

void PointerRelay::OnDeselect() {
    PointerEvent none;
    List(PointerNotice::Deselect).Raise(none);
}

}  // namespace Engine
