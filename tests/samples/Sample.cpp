#include "samples/Sample.h"

#include <set>

#include "app/GameApp.h"
#include "app/commands/PmSystem.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ObjectNamed.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/kit/Checks.h"
#include "engine/template/Template.h"
#include "engine/view/Camera.h"
#include "events/bus/EventSystemEntry.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/localisation/LocalizationManager.h"
#include "tools/standin/HomeSession.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UISetting.h"

namespace Samples {

namespace {

/// The subsystems are there already.
struct StartedSystems : Engine::Component, Utility::Scene::IChangeSceneSystemHandler {
    void OnSceneChangeStartSystem(const std::vector<SubsystemType>&) override {}
    void OnSceneChangeShutdownSystem(const std::vector<SubsystemType>&) override {}
};
ENGINE_COMPONENT(StartedSystems);

// The list is built on first use, so samples can register from static initialisers in other source
// files, whatever order those run in.
std::vector<Sample>& Registered() {
    static std::vector<Sample> samples;
    return samples;
}

}  // namespace

// This is a view of the list and not a copy; a later Register may move the elements and leave it
// dangling.
std::span<const Sample> All() {
    return Registered();
}

// Returns a value only so that the call can initialise a static variable.
bool Register(Sample sample) {
    const auto order = [](const Sample& one) { return std::tie(one.window, one.mode); };
    std::vector<Sample>& samples = Registered();
    // Finds the place after all samples with the same window and mode, so equals stay in the order
    // of their registration. The key refers to the sample's members, so the search must be over
    // before the sample is moved.
    const auto place = std::ranges::upper_bound(samples, order(sample), {}, order);
    samples.insert(place, std::move(sample));
    return true;
}

Stage::Stage(const Sample& sample, ScreenSize size, const std::function<void(Engine::Runtime&)>& prepare) {
    Service<Engine::Device>().screen.Resize(size.width, size.height);
    // The caller's preparation runs before the events and texts are loaded and before the sample
    // is shown, so it can still influence them.
    if (prepare) prepare(*this);
    GameApp::SetInitialized(true);
    EventSystemEntry::Instance();
    // In place of the scene behind the window.
    Engine::SceneObject::Create("Sea").Add<Engine::Camera>().backgroundColor = Engine::Color{0.07f, 0.27f, 0.4f, 1};
    Localization::LocalizationManager::LoadCustomResource("English", {});
    // The window must not open before the texts are there.
    PumpUntil(&Localization::LocalizationManager::IsLoadFinished);

    sample.show(*this);
    // There is a server only if the sample logged in while being shown.
    if (server) Settle();
    // Until lists are filled and boxes have grown.
    for (int frame = 0; frame < 8; ++frame) Step(0.08);
    // Thrown from the constructor, so no stage without a window ever reaches the caller.
    if (!_window) Fail("the sample shows no window");
}

// The player is altered on the server before the login starts, so the client loads the changed
// state from the beginning. Complaints from before the login are kept; those added during it are
// cut off.
void Stage::LogIn(const std::function<void(Standin::Player&)>& prepare) {
    namespace Session = Standin::HomeSession;
    server.reset(new Standin::Server({}));
    Session::Prepare(*this, *server);
    if (prepare) prepare(server->PlayerOf(Account));
    const std::size_t earlier = complaints.size();
    auto& sound = *Utility::Audio::AudioManagerSoundEngine::Instance();
    sound.StartRoutine(sound.InitSoundEngine());
    Session::StartLogIn(*server, Account);
    Settle();
    complaints.resize(earlier);  // the login misses the list of servers, which no window needs
}

void Stage::BeInPort() {
    auto& scenes = *Utility::Scene::SceneManager::Instance();
    // The handler does nothing, and it has to be set before the scene starts, or the change of
    // scene would go to a handler that starts subsystems a second time.
    scenes.SetSystemHandler(scenes.GetObject().Add<StartedSystems>());
    scenes.StartFromSceneType(Utility::Scene::SceneType::MainScene);
}

void Stage::Command(const std::string& line) {
    if (!server) Fail("nobody is logged in");
    GetSubsystem<PmSystem>()->ProcessCommand(line);
    Settle();
}

void Stage::Settle() {
    // The missing server is tested first, so it is never dereferenced when nobody has logged in.
    if (!server || !Standin::HomeSession::Settle(*this, *server)) Fail("the server does not answer");
}

Engine::SceneObject& Stage::Open(UIName name, Engine::DataPtr data) {
    Utility::UI::UIManager::Instance()->Show(name, std::move(data), {}, false);
    return Await(name);
}

Engine::SceneObject& Stage::Await(UIName name) {
    const Utility::UI::UIManager& windows = *Utility::UI::UIManager::Instance();
    // A window may need some frames to load. The wait ends early once it is there, and after 20
    // frames the check below turns its absence into a failure.
    for (int frame = 0; frame < 20 && !windows.IsSettingExist(name); ++frame) Step();
    if (!windows.IsSettingExist(name)) Fail(Core::EnumText(name) + " does not open");
    _window = windows.GetUI(name)->GetObject();
    return *_window;
}

Engine::SceneObject& Stage::OpenTemplate(const std::string& path) {
    const auto loaded = Service<Engine::Assets>().LoadNow<Engine::Template>(path);
    if (!loaded) Fail(path + " does not load");
    _window = loaded->Instantiate();
    return *_window;
}

Engine::SceneObject& Stage::OpenLines(std::string_view lines) {
    _window = Service<Engine::Templates>().Read(lines, "Sample")->Instantiate();
    return *_window;
}

Engine::SceneObject& Stage::Window() const {
    if (!_window) Fail("no window is open");
    return *_window;
}

Engine::SceneObject& Stage::Object(std::string_view name) const {
    return ObjectNamed(Window(), name);
}

// Adds the earliest complaint, as the first thing that went wrong most likely explains the rest.
void Stage::Fail(const std::string& text) const {
    throw std::runtime_error(text + (complaints.empty() ? "" : ": " + complaints.front()));
}

// Builds a new stage for each shape, so nothing carries over from one size to the next. The window
// is checked first with its own texts and then with lengthened ones.
std::vector<std::string> Check(const Sample& sample, Shapes shapes, std::function<void(Stage&)> draw) {
    struct Shape {
        const char* name;
        ScreenSize size;
    };
    constexpr float LongerTexts = 0.3f;
    std::vector<std::string> findings;
    std::set<std::string> known;
    const auto add = [&](const std::string& text, const std::string& when) {
        // Only the text decides whether a finding is new: one that occurs in 16:9 and again in 4:3
        // is reported once, with "16:9".
        if (known.insert(text).second) findings.push_back(text + " (" + when + ")");
    };
    for (const auto& [name, size] :
         {Shape{"16:9", {1280, 720}}, Shape{"4:3", {1024, 768}}, Shape{"21:9", {1680, 720}}}) {
        try {
            Stage stage(sample, size);
            for (const auto& finding : Engine::Kit::Check(stage.Window())) add(finding.text, name);
            // Draws once, for the first shape, as the exchange leaves the function empty. It has
            // to come before the texts are lengthened, or the picture would show the longer ones.
            if (draw) std::exchange(draw, nullptr)(stage);
            for (const std::string& complaint : stage.complaints) findings.push_back("logged: " + complaint);
            Engine::Kit::LengthenTexts(stage.Window(), LongerTexts);
            for (const auto& finding : Engine::Kit::Check(stage.Window()))
                add(finding.text, name + std::string(", longer texts"));
            if (!stage.complaints.empty()) break;  // the other shapes would log the same
            // The wide shape stands first in the list, so stopping here means that only 16:9 was
            // checked.
            if (shapes == Shapes::Widescreen) break;
        } catch (const std::exception& error) {
            // An error becomes a finding and ends the run, while what was found before it is still
            // returned.
            findings.emplace_back(error.what());
            break;
        }
    }
    return findings;
}

}  // namespace Samples
