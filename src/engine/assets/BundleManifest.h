#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/assets/Hash128.h"

namespace Engine {

/// What a group of bundles tells of its members. Stands in a bundle of its own, as a ".manifest" file in JSON:
/// `{"bundles": [{"name": "ui.assetbundle", "hash": "32 digits", "dependencies": ["fonts.assetbundle"]}]}`.
class BundleManifest : public Asset {
public:
    struct Entry {
        Hash128 hash;
        std::vector<std::string> dependencies;  ///< the direct ones
    };

    /// Throws std::runtime_error when a name comes twice.
    void Add(std::string name, Entry entry);

    /// In the order of the file.
    const std::vector<std::string>& Names() const { return _names; }
    /// All zero for an unknown name.
    Hash128 HashOf(std::string_view name) const;
    /// Direct and indirect ones, each once, in the order in which they are met; without the bundle itself.
    std::vector<std::string> DependenciesOf(std::string_view name) const;

    /// The file's form.
    std::string ToJson() const;

private:
    std::vector<std::string> _names;
    std::map<std::string, Entry, std::less<>> _entries;
};

}  // namespace Engine
