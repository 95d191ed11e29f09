#include "app/CheckObb.h"
#include "app/loading/MaintainanceMessageBoxUI.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "engine/ui/Slider.h"
#include "samples/Sample.h"

namespace Samples {

namespace {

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

/// For windows that would go on with the start of the game, or play a film: their template without their code.
template <class Code = Utility::UI::UIRootHandler>
void ShowLayout(Stage& stage, const std::string& path) {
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

WINDOW_SAMPLE(FirstDownload, running) {
    ShowLayout<CheckObb>(stage, "CommonTemplates/FirstDownload");
    stage.Object("root").SetActive(true);
    stage.Object("progress").Get<Engine::Text>()->SetText("Downloading 35 %");
    stage.Object("progressSlider").Get<Engine::Slider>()->SetValue(0.35f);
}

WINDOW_SAMPLE(GameVersion, corner) {
    stage.OpenTemplate("CommonTemplates/GameVersion");
}

WINDOW_SAMPLE(InitialUI, logo) {
    ShowLayout(stage, "PreloadTemplates/InitialUI");
}

WINDOW_SAMPLE(PatchView, loading) {
    ShowLayout(stage, "PreloadTemplates/PatchView");
    stage.Object("slider").Get<Engine::Slider>()->SetValue(0.62f);
    stage.Object("tipText").Get<LanguageSwitcher>()->SetText("Download 62 %");
}

WINDOW_SAMPLE(PatchView, splash) {
    ShowLayout(stage, "PreloadTemplates/PatchView");
    for (const char* const name : {"slider", "tipText"}) stage.Object(name).SetActive(false);
    stage.Object("splash").SetActive(true);
}

WINDOW_SAMPLE(MovieViewUI, playing) {
    ShowLayout(stage, "UISceneTemplates/MovieViewUI");
    stage.Object("_subtitleView").Get<LanguageSwitcher>()->SetText("The sea is calm. Too calm, the old captain says.");
    stage.Object("_skipButtonGo").SetActive(true);
}

WINDOW_SAMPLE(WebViewUI, page) {
    ShowLayout(stage, "PreloadTemplates/WebViewUI");
}

}  // namespace Samples
