#pragma once

#include <string>

/// Opens a page of the maker in the game. The format is one of the page links in the SDK's configuration; it gets the
/// SDK's id of the game in the current language and the key of the player's session. An empty one opens nothing.
void OpenPageLink(const std::string& format);
