#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

namespace Engine {
class Text;
}

/// A player's name with his alliance's tag. A tap on it opens his profile.
class PlayerText : public Engine::Component {
public:
    void SetPlayerName(const std::string& name);
    void SetGuildInfo(const std::string& shortName);
    void Clear();
    void OnClick();

private:
    Engine::Text& Target();
    void ShowName();

    Engine::Field<Engine::Text> targetText{this, "targetText", Engine::Unset::StaysEmpty};  ///< or the own one

    std::string _playerName, _guildName;
};
