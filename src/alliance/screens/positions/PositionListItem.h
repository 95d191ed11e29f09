#pragma once

#include "engine/template/Field.h"
#include "engine/ui/Toggle.h"

class GuildAuthorityInfo;
class GuildLevelSwitcher;
class SpriteSwitcher;

/// A position to choose, if it lies below the player's own. Its owner marks the chosen one.
class PositionListItem : public Engine::Component {
public:
    using ValueChange = Engine::Callback<void(int positionId)>;

    void SetData(const GuildAuthorityInfo& info, std::uint64_t playerId, ValueChange onValueChange, bool isOn);
    bool CheckAuthority(int level) const;
    void OnValueChange(bool isOn);

private:
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle", &PositionListItem::OnValueChange};
    Engine::Field<GuildLevelSwitcher> LevelSwitcher{this, "LevelSwitcher"};
    Engine::Field<SpriteSwitcher> SubTitleIcon{this, "SubTitleIcon"};

    int _positionId = 0;
    ValueChange _onValueChange;
};
