#pragma once

#include <optional>

#include "engine/ui/Button.h"
#include "events_and_quests/screens/boards/ClientWonderRankInfo.h"

class ColorSwitcher;
class GuildFlagMixer;
class UITextHandler;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A row of a wonder's ranking: how far an alliance has built it. Its button leads there.
class WonderGuildRankListItem : public Engine::Component {
public:
    static constexpr int FirstRank = 1;

    void SetData(const ClientWonderRankInfo& info);
    void UpdateButtonView();
    void OnClick();

private:
    void ShowColors();

    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    Engine::Field<UITextHandler> Rank{this, "Rank"};
    Engine::Field<GuildFlagMixer> FlagMixer{this, "FlagMixer"};
    Engine::Field<Engine::Text> GuildName{this, "GuildName"};
    Engine::Field<Engine::Image> Progress{this, "Progress"};
    Engine::Field<UITextHandler> ProgressText{this, "ProgressText"};
    Engine::Field<Engine::Button> GotoButton{this, "GotoButton", &WonderGuildRankListItem::OnClick};
    // For the own alliance in the first place, in another one, and for all others.
    Engine::Field<ColorSwitcher> RankColor{this, "RankColor", Optional};
    Engine::Field<ColorSwitcher> GuildNameColor{this, "GuildNameColor", Optional};
    Engine::Field<ColorSwitcher> ProgressTextColor{this, "ProgressTextColor", Optional};
    Engine::Field<ColorSwitcher> ProgressColor{this, "ProgressColor", Optional};
    Engine::Field<ColorSwitcher> BgColor{this, "BgColor", Optional};
    Engine::Field<ColorSwitcher> FgColor{this, "FgColor", Optional};

    std::optional<ClientWonderRankInfo> _clientWonderRankInfo;
};
