#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "core/types/DateTime.h"
#include "engine/template/Field.h"
#include "engine/ui/Text.h"
#include "ui/text/UITextHandler.h"

/// A text that counts down to a moment and then tells its owner.
class Countdown : public Engine::Component {
public:
    using EndFunc = Engine::Callback<void()>;

    Engine::Field<UITextHandler> targetText{this, "targetText", Engine::Unset::StaysEmpty};
    Engine::Field<std::string> prefixText{this, "prefixText"};  ///< a key, for those that show a line above the time

    /// In seconds since 2017, as messages have it. What is over already calls back at once and shows nothing.
    void SetEndTime(std::int64_t time, EndFunc endFunc = {});
    /// The same on the server's clock.
    void SetEndTime(const Core::DateTime& time, EndFunc endFunc = {});
    bool IsOver() const;

    /// Shows the time that is left.
    virtual void RefreshText();

    void OnFrame() override;

protected:
    /// What is left in whole seconds.
    std::int64_t RemainingSeconds() const;
    /// Writes it into a text and gives that the size that it needs.
    void ShowOn(Engine::SdfText* text, std::string_view linesAbove) const;

private:
    Core::DateTime _endTime;  ///< on the server's clock
    EndFunc _endFunc;
    std::int64_t _lastUpdateTime = std::numeric_limits<std::int64_t>::min();
};

/// Shows the time below a line of text.
class BuffCountdown : public Countdown {
public:
    Engine::Field<Engine::SdfText> Text{this, "Text", Engine::Unset::StaysEmpty};
    void RefreshText() override;
};

class MeshCountdown : public Countdown {
public:
    Engine::Field<Engine::SdfText> Text{this, "Text", Engine::Unset::StaysEmpty};
    void RefreshText() override;
};
