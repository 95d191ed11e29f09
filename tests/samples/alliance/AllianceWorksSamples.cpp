#include "alliance/research/GuildTechSystem.h"
#include "alliance/screens/research/GuildTechUI.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ObjectNamed.h"
#include "protocol/messages/Alliance.h"
#include "samples/Sample.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/items/Stock.h"

namespace Samples {

namespace {

using Standin::Player;

/// The player leads an alliance.
void LogInAsLeader(
    Stage& stage, void (*prepare)(Standin::Alliance& alliance) = [](Standin::Alliance&) {}) {
    stage.LogIn([prepare](Player& player) {
        Standin::Alliance& alliance = Standin::FoundAlliance(player, "Gulls", "GUL");
        prepare(alliance);
    });
}

GuildTechUI& ShowResearch(Stage& stage) {
    auto& page = *stage.OpenLines("Window \"{UI_Guild_MainUI4}\" icon=groups close=none\n  GuildTechUI grow")
                      .GetInChildren<GuildTechUI>();
    page.Init(nullptr);
    return page;
}

void AdvanceResearch(Standin::Alliance& alliance) {
    auto& research = alliance.Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>();
    research.majorTechId = 300004;
    for (const auto& [id, level, energy] : {std::tuple(300003, 5, 0), std::tuple(300004, 2, 1240)}) {
        const auto& tech = research.technologies.emplace_back(std::make_shared<Wire::GuildTechInfo>());
        tech->techId = id;
        tech->level = level;
        tech->energy = energy;
    }
}

}  // namespace

WINDOW_SAMPLE(GuildTrendUI, news) {
    LogInAsLeader(stage, [](Standin::Alliance& alliance) {
        for (int account = 78; account < 84; ++account) {
            Player& member = alliance.GetServer().PlayerOf(account);
            Standin::AdmitToAlliance(alliance, member);
        }
    });
    stage.Open(UIName::GuildTrendUI);
}

WINDOW_SAMPLE(GuildTrendUI, nothing) {
    stage.LogIn();
    stage.Open(UIName::GuildTrendUI);
}

WINDOW_SAMPLE(GuildTechUI, group) {
    LogInAsLeader(stage, &AdvanceResearch);
    ShowResearch(stage);
}

WINDOW_SAMPLE(GuildTechUI, donations) {
    LogInAsLeader(stage, &AdvanceResearch);
    ShowResearch(stage).OnItemClick(GetSubsystem<GuildTechSystem>()->GuildTech().Get(300005));
}

WINDOW_SAMPLE(GuildTechUI, complete) {
    LogInAsLeader(stage, &AdvanceResearch);
    ShowResearch(stage).OnItemClick(GetSubsystem<GuildTechSystem>()->GuildTech().Get(300003));
}

}  // namespace Samples
