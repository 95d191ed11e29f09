#pragma once

#include "core/text/ORVUtility.h"

/// A place in an activity with phases: "-" for none, and "2500+" from there on.
inline std::string ShownRank(int rank) {
    return ORVUtility::RankString(rank, 2500);
}
