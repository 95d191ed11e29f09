/*
 * Turns a number into text in the chosen format and writes it to the text widget on the same
 * object. The setters store the amount twice, as a whole number and as a float; Refresh takes the
 * float for percentages and the whole number for the other formats. A setter that changes nothing
 * returns early and leaves the text alone. Text() creates the wrapper on first use, so an amount
 * can be set before OnStart.
 */
#include "ui/numbers/AmountText.h"

#include <cmath>

#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(AmountText);

void AmountText::OnStart() {
    HOTFIX(OnStart);
    InitTextWrapper();
    // An amount set before the start has lowered the flag, so "0" doesn't overwrite it.
    if (_clearWhenStart) Clear();
}

void AmountText::SetAmount(std::int64_t amount) {
    HOTFIX(SetAmount, amount);
    // The whole number can't tell 2.5 from 2. After SetAmount(2.5f) a call with 2 must go through,
    // or a percentage would stay at 250 % in place of 200 %.
    const bool hadDecimals = std::floor(_lastFloatAmount) != _lastFloatAmount;
    if (amount == _lastAmount && !hadDecimals) return;
    _lastAmount = amount;
    _lastFloatAmount = float(amount);
    _clearWhenStart = false;
    Refresh();
}

void AmountText::SetAmount(float amount) {
    HOTFIX(SetAmount, amount);
    if (std::abs(amount - _lastFloatAmount) < 0.00001f) return;
    // Rounds down for negative amounts too: -0.5 becomes -1.
    _lastAmount = std::int64_t(std::floor(amount));
    _lastFloatAmount = amount;
    _clearWhenStart = false;
    Refresh();
}

void AmountText::Clear() {
    HOTFIX(Clear);
    _lastAmount = 0;
    _lastFloatAmount = -1;  // a share of nothing still shows as "0 %"
    _clearWhenStart = false;
    Text().SetText("0");
}

void AmountText::SetToUnknown() {
    HOTFIX(SetToUnknown);
    _lastAmount = -1;
    _lastFloatAmount = -1;
    _clearWhenStart = false;
    Text().SetText("???");
}

void AmountText::SetFormat(TextFormat format) {
    HOTFIX(SetFormat, format);
    if (_format.Change(format)) Refresh();
}

void AmountText::SetShowMaxIfOverMax(bool show) {
    HOTFIX(SetShowMaxIfOverMax, show);
    if (_showMaxIfOverMax.Change(show)) Refresh();
}

void AmountText::SetMaxAmount(std::int64_t maxAmount) {
    HOTFIX(SetMaxAmount, maxAmount);
    if (_maxAmount.Change(maxAmount)) Refresh();
}

Utility::UI::TextElementWrapper& AmountText::Text() {
    if (!textWrapper) InitTextWrapper();
    return *textWrapper;
}

void AmountText::InitTextWrapper() {
    HOTFIX(InitTextWrapper);
    auto* const text = Get<Engine::TextGraphic>();
    // Keeps a wrapper that Text() has already made, so references handed out earlier still point
    // to the one in use.
    if (textWrapper)
        textWrapper->UpdateHandle(text);
    else
        textWrapper = Utility::UI::TextElementWrapper::Allocate(text);
}

void AmountText::Refresh() {
    HOTFIX(Refresh);
    switch (_format) {
        case TextFormat::None:
            // No other format looks at the most. An amount equal to it gets no plus sign.
            if (_showMaxIfOverMax && _lastAmount > _maxAmount)
                Text().SetText(Core::Format("{0}+", _maxAmount.Get()));
            else
                Text().SetText(std::to_string(_lastAmount));
            break;
        case TextFormat::WithCommas:
            Text().SetText(Core::Format("{0:#,0}", _lastAmount));
            break;
        case TextFormat::Kmb:
            Text().SetText(ORVUtility::ConvertToKmb(_lastAmount));
            break;
        case TextFormat::Percentage:
            Text().SetText(Core::Format("{0:0.##} %", _lastFloatAmount * 100));
            break;
        case TextFormat::X:
            Text().SetText(Core::Format("x{0:#,0}", _lastAmount));
            break;
        case TextFormat::PostfixPlus:
            Text().SetText(Core::Format("{0}+", _lastAmount));
            break;
    }
}
