#pragma once

#include <string>

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class HelpStateItem;
class SpriteSwitcher;

namespace Engine {
class Text;
}

/// A job that somebody wants help with.
class SelfHelpItem : public Engine::Component {
public:
    void SetData(const Wire::GuildHelpSchedule& help);
    /// Empty for jobs other than building and research.
    static std::string TextOf(const Wire::GuildHelpSchedule& help);

private:
    Engine::Field<::HelpStateItem> HelpStateItem{this, "HelpStateItem"};
    Engine::Field<Engine::Text> HelpItemText{this, "HelpItemText"};
    Engine::Field<SpriteSwitcher> TypeIcon{this, "TypeIcon"};
};
