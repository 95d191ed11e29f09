/*
 * Shows one reinforcement as the sender's name and a total power, and passes button clicks on as
 * events that carry this name. InitView must have stored a packet first, as both clicks do nothing
 * without one.
 */
#include "world/screens/troops/ReinforceEachItemView.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"

ENGINE_COMPONENT(ReinforceEachItemView);

void ReinforceEachItemView::InitView(std::shared_ptr<Wire::ReinforcementPacket> troop) {
    HOTFIX(InitView, troop);
    _data = std::move(troop);
    if (!_data) return;
    const Wire::Army army = _data->army ? *_data->army : Wire::Army();
    // An empty name is logged with the player's id, then shown as it is. The second log entry
    // tells that the army's own copy is empty too.
    if (_data->playerName.empty()) {
        const std::string id = std::to_string(army.u64PlayerId.Value());
        Debug::LogError("string.IsNullOrEmpty(playerName) " + id);
        if (army.playerName.empty()) Debug::LogError("string.IsNullOrEmpty(army.playerName) " + id);
    }
    displayNameText.Raise(Core::AsWritten(_data->playerName));
    // Powers of 1500 and 2500 read as 4,000, and an army without fleets as 0.
    std::int64_t power = 0;
    for (const auto& ships : army.fleets) power += ships->shipPower;
    displayPowerText.Raise(Core::Format("{0:#,0}", power));
}

void ReinforceEachItemView::OnDetialClick() {
    HOTFIX(OnDetialClick);
    if (_data) onDetialClick.Raise(_data->playerName);
}

void ReinforceEachItemView::OnSendBackClick() {
    HOTFIX(OnSendBackClick);
    if (_data) onSendBackClick.Raise(_data->playerName);
}
