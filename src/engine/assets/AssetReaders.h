#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/assets/Asset.h"

namespace Engine {

/// A file that should hold an asset does not. The message names the file.
class BrokenAsset : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The class of assets that a load asks for.
struct AssetKind {
    std::type_index type;
    bool (*accepts)(const Asset* asset);

    template <class T>
    static AssetKind Of() {
        return {typeid(T), [](const Asset* asset) { return dynamic_cast<const T*>(asset) != nullptr; }};
    }
};

/// What a reader makes an asset from.
struct AssetFile {
    std::string_view path;
    std::string_view content;  ///< gone when the reader returns

    /// Another asset that this one refers to: from the same place, else from a loaded bundle or the built-in content.
    /// Null when there is none; throws BrokenAsset.
    template <class T>
    std::shared_ptr<T> Load(std::string_view other) const {
        return std::dynamic_pointer_cast<T>(find(other, AssetKind::Of<T>()));
    }
    const std::function<std::shared_ptr<Asset>(std::string_view path, const AssetKind& kind)>& find;
};

/// The readers of all file types. They describe code, so they live as long as the process; main thread only.
///
///     [[maybe_unused]] const bool readsPictures = AssetReaders::Add<Texture>({".png", ".jpg"}, &ReadPicture);
class AssetReaders {
public:
    /// Throws when the content is not what the file type promises.
    using Read = std::shared_ptr<Asset> (*)(const AssetFile& file);

    /// T is the class that the reader makes, or a base of it when the file decides. A file type may have several
    /// readers: the one for exactly the class asked for goes first, then the order of adding holds.
    template <class T>
    static bool Add(std::initializer_list<std::string_view> extensions, Read read) {
        for (const std::string_view extension : extensions) Add({std::string(extension), typeid(T), read});
        return true;
    }

    /// Makes what no file holds: an asset that acts as one from a file would, or null.
    using MakeMissing = std::shared_ptr<Asset> (*)(std::string_view path);
    template <class T>
    static bool AddStandIn(MakeMissing make) {
        StandIns().emplace(typeid(T), make);
        return true;
    }
    static std::shared_ptr<Asset> StandIn(std::string_view path, const AssetKind& kind);

    struct Reader {
        std::string extension;  ///< in lower case with its dot; empty for any file
        std::type_index type;
        Read read;
    };
    /// The readers that may make this kind of asset from the file, the best first.
    static std::vector<const Reader*> For(std::string_view path, const AssetKind& kind);

private:
    static void Add(Reader reader);
    static std::unordered_map<std::type_index, MakeMissing>& StandIns();
};

}  // namespace Engine
