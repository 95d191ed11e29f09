#pragma once

#include <string>

#include "core/types/OrderedMap.h"
#include "engine/assets/TextAsset.h"
#include "engine/template/Field.h"

namespace Localization {

/// Texts by their keys.
using Terms = Core::OrderedMap<std::string, std::string>;

/// Brings the texts of one language; stands on the template that is the language's resource.
class LanguageSource : public Engine::Component {
public:
    Engine::Field<std::string> language{this, "language"};  ///< as it is named in the table of languages
    /// A table with the columns Key and Text.
    Engine::Field<std::shared_ptr<Engine::TextAsset>> texts{this, "texts"};

    /// Throws when the table is missing or broken.
    Terms ReadTerms() const;
};

}  // namespace Localization
