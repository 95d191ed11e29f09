/*
 * Copies a window's choices when it is created and shows or hides it by moving its canvas, which
 * stays active. No flag records the visibility: IsShow reads it back from the position.
 */
#include "ui/windows/UISetting.h"

#include "core/log/Debug.h"
#include "ui/windows/UIRootHandler.h"

namespace Utility::UI {

namespace {

// Comparing floats exactly works because ShowUI sets this very constant. Anything else that moves
// the canvas along x makes the window count as hidden.
constexpr float ShownX = -10000;
constexpr Engine::Vector3 ShownPosition{ShownX, -10000, 100};
constexpr Engine::Vector3 HiddenPosition{10000, -10000, 100};

}  // namespace

// Later changes to the window's fields do not reach these copies. showVFX has no effect outside
// the full-screen layers.
UISetting::UISetting(UIRootHandler& window)
    : Name(window.uiName()),
      SortingLayer(window.sortingLayer),
      DontDestroy(window.dontDestroy),
      Backtrack(window.backtrack || IsFullScreenLayer(window.sortingLayer)),
      Exclusive(window.exclusive || IsFullScreenLayer(window.sortingLayer)),
      ShowVFX(window.showVFX && IsFullScreenLayer(window.sortingLayer)),
      Canvas(window.Get<Engine::Canvas>()),
      _rootHandler(&window) {}

UIRootHandler* UISetting::RootHandle() const {
    if (!_rootHandler)
        CommonUtility::Debug::LogErrorFormat("RootHandle is null name:{0}", Name, Utility::Log::LogTagEx::UI);
    return _rootHandler;
}

void UISetting::ShowUI(bool visible) {
    if (!Canvas) return;
    Canvas->SetMode(Engine::Canvas::Mode::World);
    Canvas->GetTransform().SetLocalPosition(visible ? ShownPosition : HiddenPosition);
}

bool UISetting::IsShow() const {
    return Canvas && Canvas->GetTransform().LocalPosition().x == ShownX;
}

}  // namespace Utility::UI
