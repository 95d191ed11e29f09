/*
 * Logs the player in as the founder of "Gulls", after creating the natives, so that low ids such
 * as 1 to 3 in the samples mean other alliances and not his own.
 */
#include "samples/alliance/Leader.h"

#include "tools/standin/Server.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Samples {

void LogInAsLeader(Stage& stage, const std::function<void(Standin::Alliance& own)>& prepare) {
    stage.LogIn([&prepare](Standin::Player& player) {
        Standin::Kingdom::Of(player).Natives();  // their alliances have the first ids
        Standin::Alliance& gulls = Standin::FoundAlliance(player, "Gulls", "GUL");
        if (prepare) prepare(gulls);
    });
}

}  // namespace Samples
