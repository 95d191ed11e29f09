/*
 * Shows the windows around the start of the game: maintenance notices, the patch cover, the first
 * download, a film and a web page. Some would act by themselves once open, so their samples either
 * mark the game as initializing beforehand or use ShowLayout, which takes the code off the
 * template before it is opened. The patch cover runs in routines, and its samples step the stage
 * until it has reached the wanted point.
 */
#include "account/screens/startup/InitialUI.h"
#include "app/CheckObb.h"
#include "app/GameApp.h"
#include "app/loading/MaintainanceMessageBoxUI.h"
#include "app/loading/PatchView.h"
#include "app/web/WebViewUI.h"
#include "engine/assets/Assets.h"
#include "engine/device/StoredSettings.h"
#include "engine/template/Template.h"
#include "engine/ui/Slider.h"
#include "samples/Sample.h"

namespace Samples {

using Utility::Scene::SceneType;

namespace {

// Fills in both periods whatever the type, so one configuration serves both windows. The
// maintenance runs from yesterday to tomorrow and so includes the present, while the announced one
// starts tomorrow and ends the day after. The times are in UTC, and {0} and {1} in the texts stand
// for start and end.
void ShowMaintenance(Stage& stage, Utility::UI::MaintainMsgBoxInitData::Type type) {
    const auto inDays = [](double days) {
        return Core::DateTime::UtcNow().AddDays(days).ToString("yyyy-MM-dd HH:mm:ss");
    };
    OrvSdk::CustomConfig config;
    config.Update.isMaintain = {"1", inDays(-1), inDays(1)};
    config.LoginBox.startTime = inDays(1);
    config.LoginBox.endTime = inDays(2);
    config.Messages.content.maintain = "The game is closed from {0} until {1}. Thank you for your patience!";
    config.Messages.content.loginTips = "The game will be closed from {0} until {1}.";
    stage.Open(UIName::MaintainanceMessageBoxUI, std::make_shared<Utility::UI::MaintainMsgBoxInitData>(type, config));
}

// Returns only when the fade is over, so a caller can start the closing routine on a fully shown
// cover. The fade advances through the steps in the loop, a quarter of a second each.
PatchView& Cover(Stage& stage, SceneType from, SceneType to) {
    PatchView& view = stage.Open<PatchView>(UIName::PatchView);
    view.GetObject().SetActive(true);
    stage.StartRoutine(view.StartBeginProcess(from, to, {}));
    while (view.IsFading()) stage.Step(0.25);
    return view;
}

/// For what goes away at once without a download or a film: its template without its code.
template <class Code = Utility::UI::UIRootHandler>
void ShowLayout(Stage& stage, const std::string& path) {
    // The component is destroyed on the prototype and not on an instance, so this has to happen
    // before OpenTemplate. Code names the component to remove; by default it is the window's root
    // handler.
    const auto layout = Engine::Service<Engine::Assets>().LoadNow<Engine::Template>(path);
    if (layout) layout->Prototype().Get<Code>()->DestroyNow();
    stage.OpenTemplate(path);
}

}  // namespace

WINDOW_SAMPLE(MaintainanceMessageBoxUI, closed) {
    ShowMaintenance(stage, Utility::UI::MaintainMsgBoxInitData::Type::Maintain);
}

WINDOW_SAMPLE(MaintainanceMessageBoxUI, notice) {
    ShowMaintenance(stage, Utility::UI::MaintainMsgBoxInitData::Type::LoginTip);
}

WINDOW_SAMPLE(EnvironmentSetupUI, again) {
    GameApp::SetInitializing(true);  // so that the window does not start the game
    // Stored before the window opens, so that an earlier choice is there to be found.
    stage.Service<Engine::StoredSettings>().Set("SELECT_ENV_TYPE", 3);
    stage.Open(UIName::EnvironmentSetupUI);
}

WINDOW_SAMPLE(FirstDownload, running) {
    ShowLayout<CheckObb>(stage, "CommonTemplates/FirstDownload");
    stage.Object("root").SetActive(true);
    // With CheckObb gone, nothing here ties the label to the slider: 35 % and 0.35 must be changed
    // together.
    stage.Object("progress").Get<Engine::Text>()->SetText("Downloading 35 %");
    stage.Object("progressSlider").Get<Engine::Slider>()->SetValue(0.35f);
}

WINDOW_SAMPLE(GameVersion, corner) {
    stage.OpenTemplate("CommonTemplates/GameVersion");
}

WINDOW_SAMPLE(InitialUI, logo) {
    GameApp::SetInitializing(true);                     // so that the window does not start the game
    stage.Open<InitialUI>(UIName::InitialUI).OnShow();  // the logo comes from the second time on
}

WINDOW_SAMPLE(PatchView, loading) {
    Cover(stage, SceneType::MainScene, SceneType::InitialScene);
    for (int frame = 0; frame < 20; ++frame) stage.Step();  // the bar grows by itself
}

WINDOW_SAMPLE(PatchView, splash) {
    PatchView& view = Cover(stage, SceneType::InitialScene, SceneType::LoginScene);
    // Takes the same pair of scenes as the beginning did. The sample ends with this routine
    // started and does not step it further.
    stage.StartRoutine(view.StartCloseProcess(SceneType::InitialScene, SceneType::LoginScene, {}));
}

WINDOW_SAMPLE(MovieViewUI, playing) {
    ShowLayout(stage, "UISceneTemplates/MovieViewUI");
    stage.Object("_subtitleView").Get<LanguageSwitcher>()->SetText("The sea is calm. Too calm, the old captain says.");
    stage.Object("_skipButtonGo").SetActive(true);
}

WINDOW_SAMPLE(WebViewUI, page) {
    stage.Open<WebViewUI>(UIName::WebViewUI).OpenURL("https://example.org/help");
}

}  // namespace Samples
