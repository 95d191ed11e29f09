#pragma once

enum class UIName : int;

// Write the record of the tile that a window shows to the log, field by field; nothing when the window is not shown.
void DumpGuildBuilding(UIName window);
void DumpCapital(UIName window);
