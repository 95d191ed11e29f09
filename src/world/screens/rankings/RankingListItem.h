#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/template/Field.h"
#include "protocol/messages/Store.h"
#include "ui/switches/ColorConfig.h"

class AmountText;
class GuildFlagMixer;
class PlayerPortraitIconUI;
class RankingUI;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A row of the rankings: a player, an alliance, or the player's own place.
class RankingListItem : public Engine::Component {
public:
    using PlayerInfo = std::shared_ptr<Wire::MSG_GS2CL_LOAD_PLAYER_RANK_BOARD_RESPONSE::RankInfo>;
    using GuildInfo = std::shared_ptr<Wire::MSG_GS2CL_LOAD_GUILD_RANK_BOARD_RESPONSE::RankInfo>;

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<RankingUI> rankingUi{this, "rankingUi", Optional};
    Engine::Field<Engine::Image> colorBg{this, "colorBg", Optional};
    Engine::Field<Engine::Image> colorFb{this, "colorFb", Optional};
    Engine::Field<AmountText> ranking{this, "ranking"};
    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Field<AmountText> amountText{this, "amountText"};
    Engine::Field<GuildFlagMixer> guildFlag{this, "guildFlag"};
    Engine::Field<PlayerPortraitIconUI> playerPortrait{this, "playerPortrait"};
    // For the first three places, and a last one for all others.
    Engine::Field<std::shared_ptr<ColorConfig>> bgColor{this, "bgColor"};
    Engine::Field<std::shared_ptr<ColorConfig>> fgColor{this, "fgColor"};

    void SetPlayerInfo(int index, ENormalRankBoardType type, const PlayerInfo& info);
    void SetGuildInfo(int index, ENormalRankBoardType type, const GuildInfo& info);
    // The own place: 0 for none.
    void SetSelfRankInfo(int index, ENormalRankBoardType type, std::int64_t selfScore);
    void SetSelfGuildRankInfo(int selfRank, ENormalRankBoardType type, std::int64_t selfScore);

    /// Opens the profile, or the alliance's window.
    void OnDetailClick();

private:
    void ShowPlace(int index);
    void ShowOwnPlace(int rank, std::int64_t score);
    void ShowAs(bool isPlayer);

    bool _isPlayer = false;
    // Neither for the own place.
    PlayerInfo _playerRankingInfo;
    GuildInfo _guildRankingInfo;
};
