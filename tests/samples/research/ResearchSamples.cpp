/*
 * Opens the windows for techs and talents at chosen stages of learning. The tech samples set the
 * learnt levels at login and the laboratory level by command, may start a research, and then open
 * a window, in that order. The talent samples share one player, with fixed talents and 12 points,
 * and differ in what is clicked in the tree.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "research/screens/talents/TalentTreeUI.h"
#include "research/tech/TechInitData.h"
#include "research/tech/TechSystem.h"
#include "samples/Sample.h"
#include "tables/growth/TalentSettings.h"
#include "tables/growth/TechSettings.h"
#include "tools/standin/Player.h"

namespace {

// The level ids in the samples begin with these tech ids: 10010103, for instance, begins with
// 100101, which is Farming.
constexpr int Economy = 1, Ships = 3, Farming = 100101, Furnaces = 100102;

void LogInWithTechs(Samples::Stage& stage, int laboratoryLevel, const std::vector<int>& levelIds) {
    // Takes the level ids by reference, so the callback has to run before this function returns.
    // They replace the whole list of the player, and an empty list leaves no tech learnt.
    stage.LogIn(
        [&](Standin::Player& player) { player.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = levelIds; });
    stage.Command("pm setcitybuildinglevel 4 " + std::to_string(laboratoryLevel));
}

void Research(Samples::Stage& stage, int techId) {
    GetSubsystem<TechSystem>()->UpgradeTech(techId);
    // The upgrade is a request, so it is given time to be answered before a window is opened on
    // its result.
    stage.Settle();
}

void OpenTech(Samples::Stage& stage, int techId) {
    stage.Open(UIName::TechUpgradeUI,
               std::make_shared<TechUpgradeInitData>(TableManager::TechSettings::Get(techId), false));
}

TalentTreeUI& OpenTalents(Samples::Stage& stage) {
    stage.LogIn([](Standin::Player& player) {
        // Replaces all talents the player would otherwise have; the points are kept apart, under a
        // name.
        player.Kept<Wire::MSG_GS2CL_TALENT_INFO_RESPONSE>().talentLevelId = {102, 203, 301, 501};
        player.Number("talent points") = 12;
    });
    return stage.Open<TalentTreeUI>(UIName::TalentUI);
}

void OpenTalent(Samples::Stage& stage, int talentId) {
    // The talent is dereferenced at once, so its id must be in the table.
    OpenTalents(stage).OnClickItem(*TableManager::TalentSettings::Get(talentId));
}

}  // namespace

WINDOW_SAMPLE(TechUI, idle) {
    stage.LogIn();
    stage.Open(UIName::TechUI);
}

WINDOW_SAMPLE(TechUI, researching) {
    LogInWithTechs(stage, 3, {10010102});
    Research(stage, Furnaces);
    stage.Open(UIName::TechUI);
}

WINDOW_SAMPLE(TechTreeUI, usual) {
    LogInWithTechs(stage, 2, {10010103, 10010201, 10010302});
    Research(stage, Furnaces);
    stage.Open(UIName::TechTreeUI, std::make_shared<TechTreeInitData>(Economy, nullptr));
}

WINDOW_SAMPLE(TechTreeUI, full) {
    LogInWithTechs(stage, 2, {10041102, 10041201, 10042101});
    stage.Open(UIName::TechTreeUI, std::make_shared<TechTreeInitData>(Ships, nullptr));
}

WINDOW_SAMPLE(TechUpgradeUI, ready) {
    LogInWithTechs(stage, 3, {10010102, 10010201});
    OpenTech(stage, Furnaces);
}

WINDOW_SAMPLE(TechUpgradeUI, lacking) {
    LogInWithTechs(stage, 1, {});
    // Farming is sent for research first, so the window for Furnaces opens on a player with
    // another research requested and no levels given at login.
    Research(stage, Farming);
    OpenTech(stage, Furnaces);
}

WINDOW_SAMPLE(TechUpgradeUI, researching) {
    LogInWithTechs(stage, 3, {10010102, 10010201});
    // This research is the only difference from the sample ready.
    Research(stage, Furnaces);
    OpenTech(stage, Furnaces);
}

WINDOW_SAMPLE(TechUpgradeUI, highestLevel) {
    LogInWithTechs(stage, 3, {10010103});
    OpenTech(stage, Farming);
}

WINDOW_SAMPLE(TalentUI, tree) {
    OpenTalents(stage);
}

WINDOW_SAMPLE(TalentUI, learning) {
    OpenTalent(stage, 1);
}

WINDOW_SAMPLE(TalentUI, locked) {
    OpenTalent(stage, 10);
}

WINDOW_SAMPLE(TalentUI, highestLevel) {
    OpenTalent(stage, 2);
}

WINDOW_SAMPLE(TalentUI, resetting) {
    OpenTalents(stage).OnClickResetTalent();
}
