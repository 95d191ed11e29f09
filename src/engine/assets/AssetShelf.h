#pragma once

#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/assets/AssetReaders.h"

namespace Engine {

/// The assets of one place, a bundle or the built-in content: finds them by name and hands out the same object as long
/// as somebody holds it.
class AssetShelf {
public:
    /// Reads the file at this position of the list; throws when it cannot.
    using ReadFile = std::function<std::string(std::size_t file)>;
    /// Finds an asset outside this shelf, or null.
    using FindElsewhere = std::function<std::shared_ptr<Asset>(std::string_view path, const AssetKind& kind)>;

    /// How a file may be named: by its path, or by the last part of it as well. The extension may always be left out,
    /// and the case of letters does not matter.
    enum class Names { Paths, LastPartsToo };

    AssetShelf(std::vector<std::string> files, Names names, ReadFile read, FindElsewhere elsewhere);

    std::span<const std::string> Files() const { return _files; }

    /// Null when there is no such file, or nothing of this kind in it; throws BrokenAsset.
    std::shared_ptr<Asset> Load(std::string_view name, const AssetKind& kind);
    std::shared_ptr<Asset> Load(std::size_t file, const AssetKind& kind);
    bool Contains(std::string_view name) const { return !Find(name).empty(); }

    /// The assets that somebody still holds.
    std::vector<std::shared_ptr<Asset>> Living() const;

private:
    struct Loaded {
        std::weak_ptr<Asset> asset;
        bool reading = false;
    };

    std::span<const std::size_t> Find(std::string_view name) const;
    std::shared_ptr<Asset> Read(std::size_t file, const AssetReaders::Reader& reader);

    std::vector<std::string> _files;
    ReadFile _read;
    std::function<std::shared_ptr<Asset>(std::string_view path, const AssetKind& kind)> _find;
    std::unordered_map<std::string, std::vector<std::size_t>> _byName;
    std::map<std::pair<std::size_t, const AssetReaders::Reader*>, Loaded> _loaded;
};

}  // namespace Engine
