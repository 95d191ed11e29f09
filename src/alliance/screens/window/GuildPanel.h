/*
 * Declares a panel that joins an alliance's list item with its bulletin.
 */
#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class GuildInfo;
class GuildListItem;

namespace Engine {
class Text;
}

/// The player's own alliance.
class GuildPanel : public Engine::Component {
public:
    void Show(const std::shared_ptr<const ::GuildInfo>& info);
    void Hide();

private:
    // Hides the class of the same name inside this one, hence the :: in Show.
    Engine::Field<GuildListItem> GuildInfo{this, "GuildInfo"};
    Engine::Field<Engine::Text> Bulletin{this, "Bulletin"};
};
