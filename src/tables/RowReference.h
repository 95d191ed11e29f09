#pragma once

#include <atomic>
#include <string_view>

#include "core/log/LogTag.h"
#include "tables/RowGroups.h"

namespace TableManager {

/// Logs the text as an error, with the id for {0}.
void LogMissing(std::string_view text, int id, const CommonUtility::LogTag& tag);

/// What a row looks up in another table, on first use, and keeps once found: a row or a list of rows. It is a field of
/// the row that holds the id:
///
///     const IconResourcesSetting* PatchViewBGSetting::IconResouce() const {
///         return _icon.Find(IconResourcesSettings::Get, IconID, "IconResources Id({0}) not exist in
///         IconResources.xlsx");
///     }
///
/// What is missing is not remembered: each use looks again, and logs the text, if one is given, with the id. A reload
/// of either table changes nothing about what was found. Any thread may ask.
template <class Found>
class Reference {
public:
    Found Find(Found (*get)(int id), int id, std::string_view missing = {},
               const CommonUtility::LogTag& tag = CommonUtility::LogTag::Designer) const {
        if (Found kept = _kept.load()) return kept;
        Found found = get(id);
        if (found)
            _kept.store(found);
        else if (!missing.empty())
            LogMissing(missing, id, tag);
        return found;
    }

private:
    mutable std::atomic<Found> _kept{};
};

template <class Row>
using RowReference = Reference<const Row*>;
template <class Row>
using RowListReference = Reference<RowList<Row>>;

}  // namespace TableManager
