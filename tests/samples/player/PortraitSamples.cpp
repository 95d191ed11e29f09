/*
 * Clones one model for each player portrait in the table, deals out the VIP frames in turn, and
 * gives the model itself the default system look last, so that no clone is made from it in that
 * state.
 */
#include "player/portraits/PlayerPortraitIconUI.h"
#include "samples/Sample.h"
#include "tables/growth/PlayerLevelSettings.h"

namespace Samples {

WINDOW_SAMPLE(Portraits, all) {
    using TableManager::PortraitSettings;
    stage.OpenLines(R"(
Dialog "Portraits" width=broad unclosable
  Cells name=heads cell=portrait columns=5
    Portrait name=head level size=portrait
)");
    const auto frames = PortraitSettings::GetAllVipFrames();
    std::size_t index = 0;
    for (const auto* const portrait : PortraitSettings::GetAllPlayerPortraits()) {
        auto& widget = *stage.Object("head").Clone(&stage.Object("heads")).Get<PlayerPortraitIconUI>();
        widget.Init(portrait->PortraitID, "", 3 * portrait->PortraitID, frames[index++ % frames.size()]->PortraitID);
    }
    stage.Object("head").Get<PlayerPortraitIconUI>()->ShowDefaultSystem();
}

}  // namespace Samples
