#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

namespace Engine {
class Text;
}

/// An alliance's name. A tap on it opens the alliance.
class GuildText : public Engine::Component {
public:
    void SetGuildInfo(const std::string& shortName, int guildId) { SetGuildInfo(shortName, "", guildId); }
    void SetGuildInfo(const std::string& shortName, const std::string& longName, int guildId);
    void OnClick();

    void OnStart() override;

private:
    void ShowName();

    Engine::Field<Engine::Text> targetText{this, "targetText", Engine::Unset::StaysEmpty};  ///< or the own one

    std::string _shortName, _longName;
    int _guildId = -1;
};
