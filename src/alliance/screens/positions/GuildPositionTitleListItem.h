#pragma once

#include "alliance/model/GuildAuthority.h"
#include "engine/template/Field.h"
#include "engine/ui/Button.h"

class LanguageSwitcher;

/// The heading of a level in the list of positions, where another one can be added to it.
class GuildPositionTitleListItem : public Engine::Component {
public:
    /// Any position of the level.
    void Set(const GuildAuthority::Position& info);
    void OnClickCreateButton();

private:
    Engine::Field<LanguageSwitcher> _level{this, "_level"};
    Engine::Field<Engine::Button> _createButton{this, "_createButton",
                                                &GuildPositionTitleListItem::OnClickCreateButton};

    GuildAuthority::Position _info;
};
