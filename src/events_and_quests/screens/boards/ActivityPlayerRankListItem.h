#pragma once

#include "engine/template/Field.h"
#include "events_and_quests/screens/boards/ActivityRankItemInfo.h"

class ColorSwitcher;
class PlayerPortraitIconUI;
class UITextHandler;
namespace Engine {
class Text;
}

/// A row of an activity's ranking. A tap may open the player's profile.
class ActivityPlayerRankListItem : public Engine::Component {
public:
    void SetData(const ActivityRankItemInfo& info);
    void OnClick();

private:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    Engine::Field<UITextHandler> Rank{this, "Rank"};
    Engine::Field<PlayerPortraitIconUI> PlayerPortrait{this, "PlayerPortrait"};
    Engine::Field<Engine::Text> GuildNameWithPlayer{this, "GuildNameWithPlayer"};
    Engine::Field<UITextHandler> Score{this, "Score"};
    // For the first three places, and a last colour for all others.
    Engine::Field<ColorSwitcher> BgColor{this, "BgColor", Optional};
    Engine::Field<ColorSwitcher> FgColor{this, "FgColor", Optional};

    ActivityRankItemInfo _info;
};
