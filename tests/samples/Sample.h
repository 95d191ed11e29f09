#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/TestWorld.h"
#include "engine/object/Data.h"
#include "tables/ContentTables.h"
#include "ui/UIName.h"

namespace Standin {
class Player;
class Server;
}  // namespace Standin

/// Windows with made-up data, one for each of their modes. EveryWindowTest checks them and the gallery draws them.
namespace Samples {

class Stage;

struct Sample {
    std::string window, mode;
    /// Opens the window and brings it into this mode.
    void (*show)(Stage& stage);
};

/// Sorted by window and mode.
std::span<const Sample> All();
bool Register(Sample sample);

/// In a .cpp file below this folder:
///
///     WINDOW_SAMPLE(DockUI, repairing) {
///         stage.Open<DockUI>(UIName::DockUI, std::make_shared<DockData>(...)).OnRepairTab();
///     }
#define WINDOW_SAMPLE(Window, mode)                                     \
    static void Show##Window##_##mode(::Samples::Stage& stage);         \
    [[maybe_unused]] static const bool ENGINE_REGISTERED(__COUNTER__) = \
        ::Samples::Register({#Window, #mode, &Show##Window##_##mode});  \
    static void Show##Window##_##mode(::Samples::Stage& stage)

struct ScreenSize {
    int width = 1280, height = 720;
};

/// Outlives the engine, whose frames step it.
struct StageServer {
    std::shared_ptr<Standin::Server> server;  ///< from the login on
};

/// A started application with the content's tables and English texts, in which a sample stands still.
class Stage : private TableManager::ContentTables, public StageServer, public Engine::TestWorld {
public:
    /// `prepare` runs before anything is shown. Throws std::runtime_error when the window does not open.
    static constexpr std::uint64_t Account = 77;

    explicit Stage(const Sample& sample, ScreenSize size = {},
                   const std::function<void(Engine::Runtime&)>& prepare = {});

    /// For windows that ask subsystems: a new player logs in to a stand-in server. `prepare` changes him there first,
    /// with the functions of tools/standin/rules: `[](auto& player) { Standin::Give(player, {{20101, 5}}); }`.
    void LogIn(const std::function<void(Standin::Player&)>& prepare = {});
    /// After the login, for windows that lead the port's camera about: the home port counts as the present scene.
    void BeInPort();
    /// Of a game master, after the login: "pm setcitybuildinglevel 1 5".
    void Command(const std::string& line);
    /// Until the server has answered all that was asked. It also happens by itself at the end of a sample.
    void Settle();

    /// Opens a window as the game does.
    Engine::SceneObject& Open(UIName name, Engine::DataPtr data = nullptr);
    template <class T>
    T& Open(UIName name, Engine::DataPtr data = nullptr) {
        return *Open(name, std::move(data)).Get<T>();
    }
    /// Shows a template that the window manager does not know.
    Engine::SceneObject& OpenTemplate(const std::string& path);
    /// The same for a template that is given as its text.
    Engine::SceneObject& OpenLines(std::string_view lines);
    /// For a window that somebody else opens: waits until it is there.
    Engine::SceneObject& Await(UIName name);

    /// The one that was opened last.
    Engine::SceneObject& Window() const;
    /// The object of this name in the window, to set what no code can be brought to set.
    Engine::SceneObject& Object(std::string_view name) const;

private:
    [[noreturn]] void Fail(const std::string& text) const;

    Engine::Ref<Engine::SceneObject> _window;
};

enum class Shapes { All, Widescreen };

/// What is wrong with the sample at 16:9, 4:3 and 21:9, also with texts that are 30 % longer, and what it logs. `draw`
/// gets the first of them, to draw it.
std::vector<std::string> Check(const Sample& sample, Shapes shapes = Shapes::All,
                               std::function<void(Stage&)> draw = {});

}  // namespace Samples
