#pragma once

#include <cstdint>

#include "core/types/EnumNames.h"
#include "services/localisation/TextElementWrapper.h"

/// Shows an amount in the text widget on the same object, always in the same form:
///
///     gold->SetAmount(player.Gold);
///
/// Until it gets an amount it shows "0".
class AmountText : public Engine::Component {
public:
    NESTED_NAMED_ENUM(TextFormat,
                      None = 0,         // 1500, or 99+ where a most is set
                      WithCommas = 1,   // 1,500
                      Kmb = 2,          // 1.5K
                      Percentage = 3,   // 12.5 %, for 0.125
                      X = 4,            // x1,500
                      PostfixPlus = 5)  // 30+

    void SetAmount(std::int64_t amount);
    void SetAmount(std::int32_t amount) { SetAmount(std::int64_t(amount)); }
    /// For percentages; the other formats show it rounded down.
    void SetAmount(float amount);
    std::int64_t Amount() const { return _lastAmount; }
    /// "0", whatever the format.
    void Clear();
    /// "???"
    void SetToUnknown();

    TextFormat Format() const { return _format; }
    void SetFormat(TextFormat format);
    /// With this an amount above the most is shown as the most and a plus sign.
    bool ShowMaxIfOverMax() const { return _showMaxIfOverMax; }
    void SetShowMaxIfOverMax(bool show);
    void SetMaxAmount(std::int64_t maxAmount);

    Utility::UI::TextElementWrapper& Text();

    void OnStart() override;
    void OnDestroyed() override { textWrapper = nullptr; }

private:
    void InitTextWrapper();
    void Refresh();

    Engine::Field<TextFormat> _format{this, "_format", TextFormat::WithCommas};
    Engine::Field<std::int64_t> _maxAmount{this, "_maxAmount", -1};
    Engine::Field<bool> _showMaxIfOverMax{this, "_showMaxIfOverMax"};

    Utility::MemoryManagement::Counted<Utility::UI::TextElementWrapper> textWrapper;
    std::int64_t _lastAmount = -1;
    float _lastFloatAmount = -1;
    bool _clearWhenStart = true;
};
