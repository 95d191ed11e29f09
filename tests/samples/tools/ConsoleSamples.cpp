/*
 * Stages the command console, the debug panel, the log view and the frame rate display. OpenTool
 * brings up a window that needs loading first, and OpenPage uses it to reach a tab of the debug
 * panel by its label. Samples log in only where the page or the commands need a player.
 */
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "samples/Sample.h"
#include "tools/console/commands/PmCmdUi.h"
#include "tools/console/panel/DebugLogView.h"
#include "tools/robots/panel/DebugConsole.h"
#include "tutorial/NewbieRecord.h"

namespace Samples {

namespace {

/// The first time it is only loaded.
template <class Window>
Window& OpenTool(Stage& stage, UIName name) {
    // The result of this first call is dropped. After one step the second call returns the window
    // itself.
    stage.Open(name);
    stage.Step();
    return stage.Open<Window>(name);
}

void OpenPage(Stage& stage, std::string_view label) {
    OpenTool<Utility::UI::UIRootHandler>(stage, UIName::DebugUI);
    // Looks for a text that equals the label exactly, then climbs to the Toggle around it and
    // presses that. The first match ends the search.
    for (auto* const text : stage.Window().GetAllInChildren<Engine::TextGraphic>())
        if (text->GetText() == label) return text->GetObject().GetInParents<Engine::Toggle>()->Press();
    // A renamed tab thus fails the sample instead of leaving it on the wrong page.
    throw std::runtime_error("the panel has no tab " + std::string(label));
}

}  // namespace

WINDOW_SAMPLE(PMUI, answers) {
    stage.LogIn();
    auto& console = OpenTool<PmCmdUi>(stage, UIName::PMUI);
    for (const char* const line : {"pm addship 201 100", "queryspace 1", "pm queryability"}) {
        stage.Object("input").Get<Engine::InputField>()->SetText(line);
        console.SendCmd();
        // Each command settles before the next is sent, so the answers come in the order of the
        // lines.
        stage.Settle();
    }
}

WINDOW_SAMPLE(PMUI, commands) {
    OpenTool<PmCmdUi>(stage, UIName::PMUI).ToggleCmdList();
}

WINDOW_SAMPLE(PMUI, closed) {
    OpenTool<PmCmdUi>(stage, UIName::PMUI).TogglePmUi(false);
}

WINDOW_SAMPLE(DebugUI, facts) {
    OpenTool<Utility::UI::UIRootHandler>(stage, UIName::DebugUI);
    stage.Skip(2);
}

WINDOW_SAMPLE(DebugUI, actions) {
    OpenPage(stage, "Actions");
}

WINDOW_SAMPLE(DebugUI, power) {
    stage.LogIn();
    OpenPage(stage, "Power");
    stage.Object("queryButton").Get<Engine::Button>()->Press();
}

WINDOW_SAMPLE(DebugUI, abilities) {
    stage.LogIn();
    OpenPage(stage, "Power");
    // Every toggle under "power" is pressed before the query, so the request goes out with the
    // changed choice.
    for (auto* const query : stage.Object("power").GetAllInChildren<Engine::Toggle>()) query->Press();
    stage.Object("queryButton").Get<Engine::Button>()->Press();
}

WINDOW_SAMPLE(DebugUI, log) {
    OpenPage(stage, "Log");
}

WINDOW_SAMPLE(DebugUI, service) {
    OpenPage(stage, "Games");
}

WINDOW_SAMPLE(DebugUI, community) {
    OpenPage(stage, "Community");
}

WINDOW_SAMPLE(DebugUI, tutorial) {
    stage.LogIn();
    // Written before the page opens, so the page has a line to show from the start.
    NewbieRecord::WriteLine("A lesson has begun");
    OpenPage(stage, "Tutorial");
}

WINDOW_SAMPLE(DebugUI, research) {
    stage.LogIn();
    OpenPage(stage, "Research");
}

WINDOW_SAMPLE(DebugLog, open) {
    // Asked for only to have the console in place before the line below is written; the result is
    // not used.
    stage.Service<DebugConsole>();
    stage.GetLog().Write(Engine::LogLevel::Info, "The port is open");
    auto& log = *stage.OpenTemplate("CommonTemplates/DebugLog").Get<DebugLogView>();
    log.ShowLogWindow(true);
    log.ShowPopup(false);
}

WINDOW_SAMPLE(DisplayFPS, facts) {
    stage.OpenTemplate("CommonTemplates/DisplayFPS");
    stage.Skip(1.1);
}

}  // namespace Samples
