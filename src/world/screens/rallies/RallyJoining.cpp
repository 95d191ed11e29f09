/*
 * Holds the two steps of joining a rally. The first looks the rally up and accepts it only while
 * it is preparing; the second checks for room and troops before it opens the fleet window.
 */
#include "world/screens/rallies/RallyJoining.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "items/MessageBoxUtility.h"
#include "protocol/messages/Alliance.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetInitData.h"
#include "world/rallies/RallyItemInfo.h"
#include "world/rallies/RallySystem.h"

std::shared_ptr<Wire::RallyInfo> FindGatheringRally(int id) {
    const auto* const rallies = GetSubsystem<RallySystem>();
    auto rally = rallies ? rallies->RallySet().GetRallyData(id) : nullptr;
    if (rally && rally->status == EGuildRallyStatus::eRALLY_PREPARE) return rally;
    // A rally that has moved on and one that cannot be found get different hints.
    HintManager::PushHintMessage(rally ? "{Message_100048}" : "{Message_100064}");
    return nullptr;
}

void ChooseFleetForRally(const RallyItemInfo& rally, int x, int y) {
    const Wire::RallyInfo& record = *rally.RallyInfo;
    // With a limit of 50000 and 48500 troops there is room for 1500. A full rally gives 0 or less
    // and ends in the message box.
    const int room = record.maxArmySize - rally.GetTroopCount();
    if (room < 1) {
        auto isFull = MessageBoxRequest::CreateSingleButton("{Message_100017}", "{Message_100018}",
                                                            MessageBoxRequest::ConfirmStringKey, nullptr);
        isFull.HasPositiveButton = isFull.HasCancelButton = true;
        MessageBoxManager::Instance()->Show(isFull);
    } else if (MessageBoxUtility::CheckTroopCountEnoughAndAlert()) {
        // The window receives both the whole limit and the room that is left.
        UIManager::Instance()->Show(UIName::FleetUI, std::make_shared<Utility::UI::FleetJoinRallyInitData>(
                                                         record.id, x, y, record.maxArmySize, room));
    }
}
