#include "tutorial/perform/WindowOpening.h"

#include <map>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "engine/loop/Runtime.h"
#include "ui/windows/UIManager.h"

namespace Utility::Newbie {

struct WindowOpening::State {
    /// Held by the callback: gone when the window manager has answered, or has dropped the question, as it does while
    /// somebody else opens the window.
    std::weak_ptr<void> question;
    bool isWanted = false;  ///< a lesson waits for it
    bool hasOpened = false;
    bool hasFailed = false;
};

/// They outlive the lessons, since windows may come late.
struct WindowOpening::States : Engine::Tracked {
    std::map<UIName, State> byName;
};

WindowOpening::WindowOpening(UIName name, Engine::DataPtr data, bool isShowLoadingMask)
    : _name(name),
      _data(std::move(data)),
      _isShowLoadingMask(isShowLoadingMask),
      _state(Engine::Service<States>().byName[name]) {
    _state.isWanted = true;
    _state.hasOpened = _state.hasFailed = false;
}

WindowOpening::~WindowOpening() {
    _state.isWanted = false;
}

bool WindowOpening::HasOpened() const {
    return _state.hasOpened;
}

Engine::Routine WindowOpening::Wait() {
    while (true) {
        if (_state.question.expired() && !SceneManager::Instance()->IsChangingScene()) Ask();
        if (_state.hasOpened || _state.hasFailed) co_return;
        co_await Engine::NextFrame();
    }
}

void WindowOpening::Ask() {
    const auto question = std::make_shared<char>();
    _state.question = question;
    const auto onCompleted = [&state = _state, name = _name, question](bool isOK, auto&&...) {
        state.question.reset();
        // What opens during a change ends with the old scene.
        const bool isLost = SceneManager::Instance()->IsChangingScene();
        state.hasFailed = !isOK && !isLost;
        state.hasOpened = isOK && !isLost;
        if (isOK && !state.isWanted) UIManager::Instance()->DestroyUI(name, false, true);
    };
    UIManager::Instance()->Show(_name, _data, {&Engine::Service<States>(), onCompleted}, _isShowLoadingMask);
}

}  // namespace Utility::Newbie
