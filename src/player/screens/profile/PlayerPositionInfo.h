#pragma once

#include <cstdint>
#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class GuildAuthorityInfo;
class GuildLevelSwitcher;
class PlayerPortraitIconUI;
class SpriteSwitcher;

namespace Engine {
class Text;
}

/// A member of the player's alliance with the marks of his position. One who is no member changes nothing.
class PlayerPositionInfo : public Engine::Component {
public:
    void SetData(std::uint64_t playerId);
    void SetData(const std::string& playerName);
    /// Only the marks.
    void SetData(const GuildAuthorityInfo& position);
    void UpdateView(const Wire::GuildMemberData& member);

private:
    Engine::Field<PlayerPortraitIconUI> PlayerPortraitIcon{this, "PlayerPortraitIcon"};
    Engine::Field<GuildLevelSwitcher> LevelSwitcher{this, "LevelSwitcher"};
    Engine::Field<SpriteSwitcher> SubIconSwitcher{this, "SubIconSwitcher"};
    Engine::Field<Engine::Text> NameText{this, "NameText", Engine::Unset::StaysEmpty};
};
