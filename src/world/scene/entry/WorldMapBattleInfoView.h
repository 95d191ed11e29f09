#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/template/Field.h"
#include "ui/binding/InvokeEvents.h"

namespace ProtocolDefine {
struct GuildFlag;
}
class GuildFlagMixer;
class PlayerPortraitIconUI;

/// A bar with what is left of the two sides of a battle.
class WorldMapBattleInfoView : public Engine::Component {
public:
    enum class TextFormat { Kmb, Comma };
    using Flag = std::shared_ptr<const ProtocolDefine::GuildFlag>;

    /// How long the numbers run to new ones, for all bars.
    static inline int MAX_BATTLE_TIME = 5;
    static constexpr float speed = 2;  ///< how much of that passes in a second

    /// Whose battle it is: each side's flag, or without one its player's portrait.
    void InitView(const std::string& attackerName, const std::string& defenderName, const Flag& attackerFlag,
                  const Flag& defenderFlag);
    /// In whose eyes the sides have their colours.
    void ColorFor(bool isPlayerDefending);
    /// The first numbers are seen at once; to later ones those before run evenly.
    void InitView(std::int64_t attackerTotalFleet, std::int64_t defenderTotalFleet);
    /// Shows these numbers now.
    void UpdateValue(std::int64_t attacker, std::int64_t defender);
    /// Ends with its object.
    void DoRelease();

    void OnFrame() override;

private:
    std::string Written(std::int64_t value) const;

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    BoolInvokeEvent IsPlayerDefending{this, "IsPlayerDefending"};
    FloatInvokeEvent NowValue{this, "NowValue"};  ///< the defender's share
    StringInvokeEvent AttackerValue{this, "AttackerValue"};
    StringInvokeEvent DefenderValue{this, "DefenderValue"};
    Engine::Field<PlayerPortraitIconUI> AttackerIcon{this, "AttackerIcon", Optional};
    Engine::Field<PlayerPortraitIconUI> DefenderIcon{this, "DefenderIcon", Optional};
    Engine::Field<GuildFlagMixer> AttackerFlag{this, "AttackerFlag", Optional};
    Engine::Field<GuildFlagMixer> DefenderFlag{this, "DefenderFlag", Optional};
    Engine::Field<TextFormat> TextFormatType{this, "TextFormatType"};

    bool _firstValue = false;  ///< there have been numbers
    // Where the numbers run, and from where.
    std::int64_t _newAttackerValue = 0, _newDefenderValue = 0;
    std::int64_t _lastAttackerValue = 0, _lastDefenderValue = 0;
    float _timer = 0;  ///< since they began to run, as MAX_BATTLE_TIME counts
};
