/*
 * Turns a table row into the materials and seconds of a piece of work, and takes the payment for
 * finishing it at once.
 */
#include "tools/standin/rules/jobs/Work.h"

#include "protocol/messages/ErrorCodes.h"
#include "tables/base/ManufactureSettings.h"

namespace Standin {

Work WorkOf(Player& player, int manufactureId, int bonusAttribute) {
    const auto* const row = TableManager::ManufactureSettings::Get(manufactureId);
    return {MaterialsOf(manufactureId), row ? WorkSeconds(player, row->RequirementTime, bonusAttribute) : 0};
}

// The VIP way still costs the materials; only the time is free.
EErrorCode PayAtOnce(Player& player, const Work& work, bool isVipFree) {
    if (!isVipFree) return Pay(player, PriceAtOnce(player, work.materials, work.seconds));
    if (!IsFreeToFinish(player, work.seconds)) return EErrorCode::eEC_City_RemainingTimeIsNotFreeFinish;
    return Pay(player, work.materials);
}

}  // namespace Standin
