#pragma once

#include <cstdint>
#include <string>

#include "engine/object/Callback.h"

class LocalPmCmdEvent;

/// Limits how long players may play on a day who are not known to be adults. It warns each hour and ends the game after
/// three hours and a few minutes.
class OrvFatigueSystem : public Engine::Tracked {
public:
    static constexpr int ONE_HOUR = 3600;             // seconds
    static constexpr int LIMIT_FATIGUE_TIME = 10980;  // seconds

    /// Counts from the seconds that the server knows of and those since the login.
    void InitFatigueSystem(std::int32_t onlinePassTime);
    /// Ends the counting. A message that is on the screen stays.
    void Clear();

private:
    void ScheduleNext();
    void CancelTimer();
    void ScheduleIn(std::int64_t seconds, void (OrvFatigueSystem::*callback)());

    void OnPassOneHour();
    void OnPassTwoHour();
    void OnPassThreeHour();
    void Warn(const std::string& content, std::int64_t secondsToNext, void (OrvFatigueSystem::*next)());
    void OnFatigueTimeOut();
    void DoDisconnect();
    static void LeaveTheGame();

    /// Whether the player is still not known to be an adult.
    bool ReCheckVerification() const;
    /// In place of the last message, if that is still there.
    void ShowMsgBox(const std::string& content, bool isCritical, bool isFront, const Engine::Callback<void()>& doNext);

    void ReceievePassDay();
    void ReceieveLocalPmCmdEvent(const LocalPmCmdEvent& event);

    std::int32_t _serverRecordOnlineTime = 0;  ///< seconds
    std::int32_t _scheduleId = -1;             ///< of the timer under way
};
