#pragma once

#include <filesystem>
#include <optional>

#include "engine/template/Value.h"

namespace GridMap {

/// A designer's lists as XML files. Records go in and out as the values of their declared fields (ReadRecord,
/// WriteRecord): groups, lists, texts, numbers and truths. Anything else, and a file that cannot be read or written,
/// throws.
class GridMapXml {
public:
    /// Creates or replaces the file.
    static void ToXml(const std::filesystem::path& path, const Engine::Value& source);
    /// In a GridMapXmlContainer.
    static void ToXml(const std::filesystem::path& path, const Engine::Value::List& array);
    /// What such a container holds; none when there is no file.
    static std::optional<Engine::Value::List> FromXml(const std::filesystem::path& path);
};

}  // namespace GridMap
