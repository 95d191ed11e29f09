#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class GuildFlagMixer;
class GuildInfo;

namespace Engine {
class Text;
}

/// An alliance that a search has found. A tap opens its page.
class SearchGuildItem : public Engine::Component {
public:
    void SetGuildInfo(const std::shared_ptr<GuildInfo>& info);
    void OnClick();

private:
    Engine::Field<GuildFlagMixer> flag{this, "flag"};
    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Field<Engine::Text> powerText{this, "powerText"};

    int _guildId = 0;
};
