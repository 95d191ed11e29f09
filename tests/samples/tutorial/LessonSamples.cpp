#include "engine/ui/Button.h"
#include "samples/Sample.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/hooks/FocusGuiPlugin.h"
#include "tutorial/perform/clip/CaptureClipController.h"
#include "ui/windows/UIRootHandler.h"

namespace {

/// Lets a lesson point at what bears the hook of this name in the stage's present window.
void PointAt(Samples::Stage& stage, Engine::SceneObject& target, eCursorDirection hand, eCursorHintDirection hint) {
    auto& hook = target.GetOrAdd<FocusGuiPlugin>();
    Engine::SetField(hook, "_cursorDir", Engine::Value(int(hand)));
    Engine::SetField(hook, "_hintDir", Engine::Value(int(hint)));
    hook.SetHint("{Newbie_Hint_Farm}");
    Engine::SceneObject& clip = stage.OpenTemplate("Assets/PublicAssets/Prefabs/Newbie/CaptureClipController.prefab");
    clip.Get<CaptureClipController>()->Show(CaptureClipRequest::ClipWithCursor(target.GetTransform()));
}

}  // namespace

WINDOW_SAMPLE(CaptureClipController, button) {
    stage.OpenLines(R"(Screen
  Button "{MainUI_Skip}" name=target at=center)");
    PointAt(stage, stage.Object("target"), eCursorDirection::BottomRight, eCursorHintDirection::Right);
}
