#pragma once

#include <string>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

/// A list of texts, kept as an asset.
class StringContainer : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::FieldList<std::string> cachedStrings{this, "cachedStrings"};
};
