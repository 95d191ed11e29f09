#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "protocol/messages/Forward.h"
#include "world/alerts/AlertTypes.h"

class OnSpaceInfoChanged;
enum class ETroopType : std::int32_t;

/// The troops that the player's Information Centre sees coming, friendly ones too, and how much its level lets him know
/// of them. Without that building he sees none.
class AlertSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::AlertSystem;
    /// Stands for a hidden value.
    static constexpr const char* UNKNOWN = "??";

    using Packets = std::vector<std::shared_ptr<Wire::InformationCenterPacket>>;

    AlertSystem();

    /// Appends them; false when there are none.
    bool GetPacketsByType(ETroopType troopType, Packets& packets) const;
    /// False, and the state is left alone, while nobody is coming. Friends alone give true with None.
    bool HasAlertState(AlertState& state);

    eAlertValueMode GetAlertMode(eAlertType alertType) const;
    // What the player is shown of a value.
    std::string GetAlertValue(eAlertType alertType, int value) const;
    std::string GetAlertValue(eAlertType alertType, const std::string& content) const;

    /// Of what the player wants to be warned; null until the server has told it.
    const std::shared_ptr<const Wire::MSG_GS2CL_INFORMATION_CENTER_GET_SETTING_RESPONSE>& Setting() const {
        return _setting;
    }
    /// The setting changes when the server has taken it and was asked for it again.
    void RequestSetSetting(bool attackSign, bool scoutSign, bool assistSign, int attackRange, int scoutRange,
                           int assistRange);
    void RequestGetSetting();
    void RequestAlertStatus();

    /// Works out anew what the building's level reveals.
    void LoadDetectInfo();
    /// Replaces all. A list that comes before the buildings are known is dropped, since another is asked for then.
    void UpdateTroopInfo(const Packets& packets);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnTroopNotify(const Wire::MSG_GS2CL_INFORMATION_CENTER_TROOP_NOTIFY& notify);
    void OnGetTroopInfo(const Wire::MSG_GS2CL_INFORMATION_CENTER_GET_TROOP_RESPONSE& response);
    void OnGetSetting(const Wire::MSG_GS2CL_INFORMATION_CENTER_GET_SETTING_RESPONSE& response);
    void OnSetSetting(const Wire::MSG_GS2CL_INFORMATION_CENTER_SET_SETTING_RESPONSE& response);
    void OnSpaceInfoChanged(const ::OnSpaceInfoChanged& event);
    void OnSceneChanged();
    /// Tells everybody, and the player while he is in his port or on the map.
    void Alert();
    /// -1 without one.
    int InformationCenterLevel();

    Core::OrderedMap<int, Packets> _dicTroopInfo;  ///< by troop type, in the order in which the types first came
    std::map<eAlertType, eAlertValueMode> _dicAlertMode;
    std::shared_ptr<const Wire::MSG_GS2CL_INFORMATION_CENTER_GET_SETTING_RESPONSE> _setting;
    bool _hasSendedInitRequest = false;                                         ///< on this connection
    std::unique_ptr<Utility::Scene::ChangeSceneListener> _sceneChangeListener;  ///< while connected
};
