// The workers and their policy.

#include "player/system/AttributeType.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using Bureau = Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE;

constexpr int WorkersAttribute = 9100;

/// Reads what the other families have added.
void AddPolicyBonus(Player& player, Attributes& sum) {
    using namespace AttributeType;
    const auto raise = [&sum](std::initializer_list<int> attributes, float perWorker, int generalBonus) {
        const double workers = sum[WorkersAttribute];
        if (workers < 1) return;
        for (const int attribute : attributes) sum.Add(attribute, float(workers * perWorker + sum[generalBonus]));
    };
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    switch (player.Kept<Bureau>().worksPolicy.As<WorkingPolicy>()) {
        case WorkingPolicy::CityBuilding:
            return raise({WorkBonusBuilding, WorkBonusPowerTowerProducing}, constants.WorkerBoost_1, WorkBonus);
        case WorkingPolicy::Research:
            return raise({WorkBonusRearching}, constants.WorkerBoost_2, WorkBonus);
        case WorkingPolicy::Millitary:
            return raise({WorkBonusShipProducing, WorkBonusShipUpgrading}, constants.WorkerBoost_3, WorkBonus);
        case WorkingPolicy::Repair:
            return raise({WorkBonusShipFixing}, constants.WorkerBoost_4, WorkBonus);
        case WorkingPolicy::Economy:
            return raise({FoodRevenueBonus, MetalRevenueBonus, OilRevenueBonus, UraniumRevenueBonus},
                         constants.WorkerBoost_5, ResourceRevenueBonus);
        default:
            return;
    }
}

EErrorCode LoadBureau(Player& player, const Wire::MSG_CL2GS_LOAD_WORKS_BUREAU_REQUEST&, Bureau& response) {
    response.worksPolicy = player.Kept<Bureau>().worksPolicy;
    response.workerCount = std::int32_t(Attributes(player)[WorkersAttribute]);
    return EErrorCode::eEC_Success;
}

EErrorCode SetPolicy(Player& player, const Wire::MSG_CL2GS_ALLOCATE_WORKS_BUREAU_REQUEST& request,
                     Wire::MSG_GS2CL_ALLOCATE_WORKS_BUREAU_RESPONSE& response) {
    if (request.worksPolicy < 0 || request.worksPolicy > int(WorkingPolicy::Economy))
        return EErrorCode::eEC_WorksBureau_NoWorkingType;
    response.worksPolicy = player.Kept<Bureau>().worksPolicy = request.worksPolicy;
    return EErrorCode::eEC_Success;
}

}  // namespace

SERVER_RULES(WorksBureau) {
    // Reads what the other families have added: it comes after them, since its name does.
    rules.abilities.emplace_back(EAbilitySource::eCITY, &AddPolicyBonus);
    rules.On(&LoadBureau);
    rules.On(&SetPolicy);
}

}  // namespace Standin
