#include "battle/stage/setup/StageFleetSave.h"
#include "battle/stage/setup/StageFleetUI.h"
#include "samples/Sample.h"
#include "world/fleets/editors/CaptainCrew.h"

namespace {

StageFleetUI& OpenFleet(Samples::Stage& stage, int stageId, const std::array<int, 5>& captains) {
    stage.LogIn([](Standin::Player& player) { Standin::HireCrew(player, {4, 9, 12, 6, 2, 1, 20}); });
    const auto data = std::make_shared<StageFleetUIData>();
    const auto save = std::make_shared<StageFleetSave>();
    save->captains = captains;
    data->stageId = stageId;
    data->save = save;
    return stage.Open<StageFleetUI>(UIName::StageFleetUI, data);
}

}  // namespace

WINDOW_SAMPLE(StageFleetUI, empty) {
    OpenFleet(stage, 1, {});
}

WINDOW_SAMPLE(StageFleetUI, chosen) {
    OpenFleet(stage, 1, {}).AutoSelectCaptain();
}
