/*
 * Reads the rows of a language's table into a map from key to text.
 */
#include "services/localisation/LanguageSource.h"

#include "tables/TableFile.h"

namespace Localization {

ENGINE_COMPONENT(LanguageSource);

Terms LanguageSource::ReadTerms() const {
    if (!texts.Get()) throw std::runtime_error("The language source of " + language.Get() + " has no texts");
    Terms terms;
    Tavrin::Table::TableFile rows{std::string(texts->get()->Text())};
    // The last row of a repeated key wins: A with 1 and then A with 2 gives 2.
    for (const Tavrin::Table::TableRow& row : rows)
        terms.insert_or_assign(std::string(row.Get("Key")), std::string(row.Get("Text")));
    return terms;
}

}  // namespace Localization
