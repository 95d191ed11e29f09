/*
 * Holds values without any logic: pairs of a font and its replacement, beside switches, a
 * threshold and folders. Each field is handed its owner and its own name as text.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/template/Field.h"
#include "engine/ui/Text.h"

/// How the asset tools replace fonts; a settings asset.
class FontReplacerSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    struct FontPair : Engine::Record {
        // Ownership of the fonts is shared, so one font can stand in several pairs.
        Engine::Field<std::shared_ptr<Engine::Font>> match{this, "match"};
        Engine::Field<std::shared_ptr<Engine::Font>> replace{this, "replace"};
    };

    Engine::Field<bool> fixHeight{this, "fixHeight", true};
    Engine::Field<bool> fixWidth{this, "fixWidth", true};
    Engine::Field<float> fixThreshold{this, "fixThreshold", 5};
    Engine::Field<bool> removeEmptyLines{this, "removeEmptyLines", true};
    Engine::Field<std::shared_ptr<Engine::Font>> fixRectFont{this, "fixRectFont"};
    Engine::FieldList<FontPair> pairs{this, "pairs"};
    Engine::Field<std::vector<std::string>> pathfilter{this, "pathfilter"};  ///< the folders of the assets
};
