#pragma once

#include <set>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "captains/CaptainGroup.h"
#include "captains/Medal.h"
#include "events/properties/SubscribableField.h"

class LocalPmCmdEvent;
class PmCmdEvent;

/// The player's captains and medals. Both change only with the server's notices, never with a request or its answer.
/// The skills that serve the whole port are kept in the player's attributes.
class CaptainSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::CaptainSystem;

    CaptainSystem();

    const CaptainGroup& CaptainGroupInst() const { return _captains; }
    const MedalGroup& MedalGroupInst() const { return _medals; }
    /// Null for one who is not hired.
    std::shared_ptr<Captain> GetCaptain(int captainID) const;
    /// Null when the player never had any.
    std::shared_ptr<Medal> GetMedal(int captainID) const;
    /// Of all together.
    int CaptainPower() const;
    /// True also for one who is not hired.
    bool IsCaptainUsing(int captainID) const;
    /// The player has asked to hire him, and the server has neither refused nor sent him yet.
    bool IsHiring(int captainID) const { return _hired.contains(captainID); }
    /// He has reached the limit of his rank, and the player has the items. False at the last rank.
    bool IsCaptainRankUp(const Captain& captain);
    bool IsCaptainRankUpItem(const Captain& captain);
    /// Counts for the badge those whom the player has the medals to hire or to raise in quality.
    void RefreshCaptainHintCount();

    // Conditions of quests. The progress stops at the count.
    bool CheckCaptainQuality(int quality, int count, int& progress) const;
    bool CheckCaptainCount(int count, int& progress) const;

    // Requests, which the events of the same names make too. Nothing is checked here.
    void Hire(int captainID);
    /// Raises the quality.
    void Upgrade(int captainID);
    void RankUp(int captainID);
    /// Draws a candidate for the fifth skill.
    void RandomSkill(int captainID);
    /// Makes the candidate the fifth skill.
    void ReplaceSkill(int captainID);
    void AddExp(int captainID, int itemID, int amount);

protected:
    /// A refused load is asked for again.
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

    // The player's attributes. The index chooses among an ability's five values.
    void AddCaptainsAbility();
    void RemoveCaptainsAbility();
    void AddCaptainAbility(const Captain& captain);
    void RemoveCaptainAbility(const Captain& captain);
    void AddCaptainAbility(int skillID, int index);
    void RemoveCaptainAbility(int skillID, int index);

private:
    template <class Request>
    void RequestFor(int captainID);
    /// What an answer grants comes as a notice; only a refusal is news.
    template <class Response>
    void OnAnswer(const Response& response);
    template <class Event>
    void ListenFor(void (CaptainSystem::*request)(int captainID));

    void OnLoad(const Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE& response);
    void OnRecvNotifyCaptainMessage(const Wire::MSG_GS2CL_MODIFY_CAPTAIN_NOTIFY& notify);
    void OnMedalNotify(const Wire::MSG_GS2CL_MODIFY_MEDAL_NOTIFY& notify);
    void OnLocalPmCommand(const LocalPmCmdEvent& event);
    void OnPmCommand(const PmCmdEvent& event);

    CaptainGroup _captains;
    MedalGroup _medals;
    CommonUtility::EventSystem::SubscribableField<int> _captainHintCount;
    // Of this connection.
    bool _sendLoadCaptain = false;
    bool _LoadedCaptain = false;
    std::set<int> _hired;    ///< those who are still to come
    int _lastRequested = 0;  ///< the captain of the last request, for a refusal that names none
};
