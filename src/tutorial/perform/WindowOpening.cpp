#include "tutorial/perform/WindowOpening.h"

#include <map>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "engine/loop/Runtime.h"
#include "ui/windows/UIManager.h"

namespace Utility::Newbie {

struct WindowOpening::State {
    bool isAsked = false;   ///< the window manager has yet to answer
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
        if (!_state.isAsked && !SceneManager::Instance()->IsChangingScene()) Ask();
        if (_state.hasOpened || _state.hasFailed) co_return;
        co_await Engine::NextFrame();
    }
}

void WindowOpening::Ask() {
    _state.isAsked = true;
    const auto onCompleted = [&state = _state, name = _name](bool isOK, auto&&...) {
        state.isAsked = false;
        // What opens during a change ends with the old scene.
        const bool isLost = SceneManager::Instance()->IsChangingScene();
        state.hasFailed = !isOK && !isLost;
        state.hasOpened = isOK && !isLost;
        if (isOK && !state.isWanted) UIManager::Instance()->DestroyUI(name, false, true);
    };
    UIManager::Instance()->Show(_name, _data, {&Engine::Service<States>(), onCompleted}, _isShowLoadingMask);
}

}  // namespace Utility::Newbie
