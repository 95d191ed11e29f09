/*
 * Shows the bookmark list full and empty, and the window that creates a bookmark. The full list is
 * made by real requests to the player system, which have to settle before the window opens.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "samples/Sample.h"
#include "world/map/BookmarkCreateUiInitData.h"

namespace Samples {

WINDOW_SAMPLE(BookmarkUI, all) {
    stage.LogIn();
    int x = 100;
    // The first pair is spelled out so that the compiler can work out the element type; the braces
    // after it follow suit.
    for (const auto& [title, type] : {std::pair("[NOR] Wilhelmina", BookmarkType::Enemy),
                                      {"Rich fishing ground Lv. 3", BookmarkType::Favorite},
                                      {"The old lighthouse", BookmarkType::Favorite},
                                      {"[GUL] Tern", BookmarkType::Friend}}) {
        const auto bookmark = std::make_shared<Wire::BookmarkPacket>();
        bookmark->title = title;
        bookmark->type = int(type);
        bookmark->kingdomId = 1;
        // Moves x on and stores it in one go: 187, 274, 361, 448. As x and y add up to 1199, y
        // runs 1012, 925, 838, 751.
        bookmark->positionX = x += 87;
        bookmark->positionY = 1199 - x;
        GetSubsystem<PlayerSystem>()->RequestAddBookmark(bookmark);
    }
    stage.Settle();
    stage.Open(UIName::BookmarkUI);
}

WINDOW_SAMPLE(BookmarkUI, none) {
    stage.LogIn();
    stage.Open(UIName::BookmarkUI);
}

WINDOW_SAMPLE(BookmarkCreateUI, place) {
    const auto data = std::make_shared<BookmarkCreateUiInitData>();
    data->k = 1;
    data->x = 512;
    data->y = 1034;
    data->type = int(BookmarkType::Friend);
    data->name = "[GUL] Tern";
    stage.Open(UIName::BookmarkCreateUI, data);
}

}  // namespace Samples
