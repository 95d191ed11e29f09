#pragma once

#include <string>

#include "engine/template/Field.h"
#include "engine/ui/Image.h"

class PlayerPortraitIconUI;

namespace Engine {
class Text;
}

/// A player who is in a group thread, or may be invited to it.
class MailGroupPlayer : public Engine::Component {
public:
    using OnSelect = Engine::Callback<void(const std::string& name, bool select)>;

    /// Starts unselected. Without a callback nobody hears of a choice.
    void Init(const std::string& name, OnSelect onSelect);
    void SetSelect(bool select);
    void OnSelectClick();

private:
    Engine::Field<PlayerPortraitIconUI> PlayerIcon{this, "PlayerIcon"};
    Engine::Field<Engine::Image> SelectIcon{this, "SelectIcon"};
    Engine::Field<Engine::Text> Name{this, "Name"};

    bool _select = false;
    std::string _playerName;
    OnSelect _onSelect;
};
