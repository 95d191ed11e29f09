/*
 * Logs failed lookups; the format is known only at run time, hence RuntimeFormat.
 */
#include "tables/RowReference.h"

#include "core/log/Debug.h"

namespace TableManager {

void LogMissing(std::string_view text, int id, const CommonUtility::LogTag& tag) {
    CommonUtility::Debug::LogErrorFormat(Core::RuntimeFormat{text}, id, tag);
}

}  // namespace TableManager
