#pragma once

#include "engine/template/Field.h"

class Countdown;
class LanguageSwitcher;
namespace ProtocolDefine {
enum class EClientActivityStatus : std::int32_t;
}

/// The phase of an activity, what is left of it, and how often its ranking is renewed.
class ActivityStatusView : public Engine::Component {
public:
    Engine::Field<int> RefreshTime{this, "RefreshTime", 600};  ///< in seconds

    /// The end is a time of messages.
    void Set(ProtocolDefine::EClientActivityStatus status, int endTime);

    /// An activity that runs out is over at once, before the server says so.
    void OnFrame() override;

private:
    Engine::Field<LanguageSwitcher> TimeStatus{this, "TimeStatus"};
    Engine::Field<Countdown> RemainTime{this, "RemainTime"};
    Engine::Field<LanguageSwitcher> RefreshFrequency{this, "RefreshFrequency"};

    ProtocolDefine::EClientActivityStatus _status{};
};
