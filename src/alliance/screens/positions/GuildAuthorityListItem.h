#pragma once

#include "alliance/model/GuildAuthority.h"
#include "engine/template/Field.h"
#include "engine/ui/Button.h"

class GuildLevelSwitcher;
class SpriteSwitcher;

namespace Engine {
class Text;
}

/// A position of the player's alliance. Those below his own he can edit and delete.
class GuildAuthorityListItem : public Engine::Component {
public:
    void Set(const GuildAuthority::Position& info);

    void OnClickEdit();
    /// Asks first.
    void OnClickDelete();

private:
    Engine::Field<Engine::Button> DeleteButton{this, "DeleteButton", &GuildAuthorityListItem::OnClickDelete};
    Engine::Field<Engine::Button> EditButton{this, "EditButton", &GuildAuthorityListItem::OnClickEdit};
    Engine::Field<GuildLevelSwitcher> LevelSwitcher{this, "LevelSwitcher"};
    Engine::Field<SpriteSwitcher> SubIcon{this, "SubIcon"};
    Engine::Field<Engine::Text> PositionCount{this, "PositionCount"};  ///< the members who hold it

    GuildAuthority::Position _info;
};
