#pragma once

namespace Utility::UI {
class UIRootHandler;
}

/// Leads the player to a building and opens its window there. `open` is the building window that he is in, which turns
/// to the other building, or null; from other scenes the change to the home port comes first.
void GoToBuildingWindow(int buildingId, Utility::UI::UIRootHandler* open);
