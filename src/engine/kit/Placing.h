#pragma once

#include "engine/ui/Alignment.h"

namespace Engine::Kit {

class Theme;
struct Element;
struct Word;

/// Gives the element's object its Placement and its anchors, and a row, a column or cells their layout group.
void Place(const Element& element, const Theme& theme);

/// Reads center, left, topRight and the like.
Alignment AlignmentOf(const Word& word);

}  // namespace Engine::Kit
