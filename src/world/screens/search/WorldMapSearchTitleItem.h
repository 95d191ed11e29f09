#pragma once

#include <string>

#include "engine/template/Field.h"

class LanguageSwitcher;

/// A heading between the results of a search.
class WorldMapSearchTitleItem : public Engine::Component {
public:
    void SetTitle(const std::string& key);

private:
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
};
