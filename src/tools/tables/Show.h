#pragma once

#include <string_view>

#include "tools/tables/Texts.h"

/// Prints the loaded rows of a kind: "items", "ships" or "research". False for any other.
bool ShowRows(std::string_view kind, const Texts& texts);
