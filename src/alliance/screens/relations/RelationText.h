#pragma once

#include <cstdint>
#include <string>

enum class EGuildRelation : std::int32_t;

/// What a relation between alliances is called, and what it means. Both are keys in braces, and empty for eOwn.
struct RelationText {
    std::string name, description;

    static RelationText Of(EGuildRelation relation);
};
