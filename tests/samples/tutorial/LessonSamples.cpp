/*
 * Shows what a tutorial lays over the game: a cursor pointing at something, a line of dialogue or
 * a hint, picture pages and an alert. Both cursor samples go through PointAt and differ in what
 * carries the hook, a button of the main window or an object in the port. The others open their
 * window and call the one method that puts it into the wanted state.
 */
#include "app/scenes/SceneType.h"
#include "engine/ObjectNamed.h"
#include "engine/template/Operations.h"
#include "engine/view/Camera.h"
#include "samples/Sample.h"
#include "services/input/TapableObejct.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/hooks/FocusGuiPlugin.h"
#include "tutorial/perform/PerformPictureInitData.h"
#include "tutorial/perform/clip/CaptureClipController.h"
#include "tutorial/scene/FakeAlertDisplayUI.h"
#include "tutorial/screens/focus/NewbieMaskUI.h"
#include "tutorial/screens/focus/PerformPictureUI.h"

namespace {

// Readies the hook first and shows the clip last, because the request is built from the hook's
// transform.
void PointAt(Samples::Stage& stage, FocusPluginBase& hook, eCursorDirection hand, eCursorHintDirection hint) {
    // The directions are set by field name and as plain integers, so renaming a field would break
    // this without a compile error.
    Engine::SetField(hook, "_cursorDir", Engine::Value(int(hand)));
    Engine::SetField(hook, "_hintDir", Engine::Value(int(hint)));
    hook.SetHint("{Newbie_Hint_Farm}");
    Engine::SceneObject& clip = stage.OpenTemplate("Assets/PublicAssets/Prefabs/Newbie/CaptureClipController.prefab");
    clip.Get<CaptureClipController>()->Show(CaptureClipRequest::ClipWithCursor(hook.GetTransform()));
}

}  // namespace

WINDOW_SAMPLE(CaptureClipController, button) {
    stage.LogIn();
    auto& hud = stage.Open<Utility::UI::UIRootHandler>(UIName::MainUI);
    const Engine::Value port{int(Utility::Scene::SceneType::MainScene)};
    // Called by name with an array of one value. Only the address of the value is passed, so it
    // has to be a variable that lives through the call.
    Engine::Operations::Call(hud, "ShowBySceneType", {&port, 1});
    PointAt(stage, ObjectNamed(hud.GetObject(), "Chapter").Add<FocusGuiPlugin>(), eCursorDirection::TopRight,
            eCursorHintDirection::Right);
}

WINDOW_SAMPLE(CaptureClipController, building) {
    Engine::SceneObject& port = stage.OpenTemplate("Assets/PublicAssets/Show/Port.prefab");
    // Tagged so that a search for the main camera finds the one in the port.
    port.GetInChildren<Engine::Camera>()->GetObject().tag = Engine::Camera::MainTag;
    Engine::SceneObject& farm = Engine::SceneObject::Create("Farm");
    // The farm is a bare object that marks a spot. It is moved there before PointAt passes its
    // transform on to the clip.
    farm.GetTransform().SetPosition({-9.4f, 1.5f, 4.6f});
    farm.Add<Utility::Input::TapableObejct>();
    PointAt(stage, farm.Add<FocusPluginBase>(), eCursorDirection::BottomRight, eCursorHintDirection::Right);
}

WINDOW_SAMPLE(NewbieMaskUI, line) {
    TableManager::PerformSetting line;
    line.MainValue = 1;
    line.Content = "{Newbie_Talk_1}";
    stage.Open<NewbieMaskUI>(UIName::NewbieMaskUI).ShowDialogue(line);
}

WINDOW_SAMPLE(NewbieMaskUI, hint) {
    TableManager::PerformSetting hint;
    hint.MainValue = 1;
    hint.Content = "{Perform_202}";
    stage.Open<NewbieMaskUI>(UIName::NewbieMaskUI).ShowHint(hint);
}

// Pages count from zero, so first, middle and last are 0, 1 and 2. That holds as long as the
// picture set with id 1 has three pages.
static void ShowPage(Samples::Stage& stage, int page) {
    const auto data = std::make_shared<PerformPictureInitData>();
    data->Id = 1;
    stage.Open<PerformPictureUI>(UIName::PerformPictureUI, data).TurnPage(page);
}

WINDOW_SAMPLE(PerformPictureUI, first) {
    ShowPage(stage, 0);
}

WINDOW_SAMPLE(PerformPictureUI, middle) {
    ShowPage(stage, 1);
}

WINDOW_SAMPLE(PerformPictureUI, last) {
    ShowPage(stage, 2);
}

WINDOW_SAMPLE(FakeAlertDisplayUI, calm) {
    // The number picks the state of the alert; the samples below use 1 and 2.
    stage.Open<FakeAlertDisplayUI>(UIName::FakeAlertDisplayUI).InvokeByPerform(0);
}

WINDOW_SAMPLE(FakeAlertDisplayUI, sighted) {
    stage.Open<FakeAlertDisplayUI>(UIName::FakeAlertDisplayUI).InvokeByPerform(1);
}

WINDOW_SAMPLE(FakeAlertDisplayUI, attack) {
    stage.Open<FakeAlertDisplayUI>(UIName::FakeAlertDisplayUI).InvokeByPerform(2);
}
