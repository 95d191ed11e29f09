#pragma once

#include <cstdint>
#include <string>

#include "engine/template/Field.h"
#include "ui/binding/InvokeEvents.h"

/// A bar with what is left of the two sides of a battle.
class WorldMapBattleInfoView : public Engine::Component {
public:
    enum class TextFormat { Kmb, Comma };

    static inline int MAX_BATTLE_TIME = 5;  ///< how long the numbers take to reach a new value

    void UpdateValue(std::int64_t attacker, std::int64_t defender);

private:
    std::string Written(std::int64_t value) const;

    FloatInvokeEvent NowValue{this, "NowValue"};  ///< the defender's share
    StringInvokeEvent AttackerValue{this, "AttackerValue"};
    StringInvokeEvent DefenderValue{this, "DefenderValue"};
    Engine::Field<TextFormat> TextFormatType{this, "TextFormatType"};
};
