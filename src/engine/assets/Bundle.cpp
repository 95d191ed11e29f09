/*
 * Turns the bytes of a packed archive into assets that can be loaded by name, and makes such
 * archives. The constructor parts the manifest from the assets and gives the asset paths to a
 * shelf, which gets their content through a callback into the archive. Immediate and queued loads
 * both end at that shelf. A running load holds its own reference to the content, so unloading in
 * the midst of it only gives up the bundle's reference.
 */
#include "engine/assets/Bundle.h"

#include <nlohmann/json.hpp>

#include "engine/assets/Archive.h"
#include "engine/assets/AssetNames.h"
#include "engine/assets/AssetShelf.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Bundles.h"
#include "engine/loop/Runtime.h"

namespace Engine {

namespace {

constexpr std::string_view ManifestFile = "bundle.json";

}  // namespace

// Members are destroyed in reverse order: the shelf and the archive go before the bytes that they
// are built on.
struct Bundle::Content {
    Content(std::shared_ptr<const void> owner, std::string_view source) : bytes(std::move(owner)), archive(source) {}

    std::shared_ptr<const void> bytes;
    Archive archive;
    std::vector<std::size_t> positions;  ///< of the assets in the archive
    std::unique_ptr<AssetShelf> shelf;
};

Bundle::Bundle(Runtime& runtime, std::shared_ptr<const void> owner, std::string_view bytes)
    : _runtime(runtime), _content(std::make_shared<Content>(std::move(owner), bytes)) {
    std::vector<std::string> assets;
    std::optional<std::string> manifest;
    const auto files = _content->archive.Files();
    for (std::size_t i = 0; i < files.size(); ++i) {
        if (files[i] == ManifestFile) {
            manifest = _content->archive.Read(i);
        } else {
            assets.push_back(files[i]);
            _assetNames.push_back(LowerCase(files[i]));
            // Links an asset's index on the shelf to its index in the archive. With the files a,
            // bundle.json and b, the positions are 0 and 2, so asset 1 is read from entry 2.
            _content->positions.push_back(i);
        }
    }
    if (!manifest) throw std::runtime_error("The archive is no bundle: it has no manifest");
    const auto json = nlohmann::json::parse(*manifest);
    json.at("name").get_to(_name);
    json.at("dependencies").get_to(_dependencies);
    const auto hash = Hash128::Parse(json.at("hash").get<std::string>());
    if (!hash) throw std::runtime_error("The hash in the manifest of " + _name + " is none");
    _hash = *hash;

    // Holds a plain reference because the content owns the shelf that keeps this callback. A
    // shared pointer here would be a cycle, and the content would never be freed.
    const auto read = [&content = *_content](std::size_t asset) {
        return content.archive.Read(content.positions[asset]);
    };
    const auto elsewhere = [&runtime](std::string_view path, const AssetKind& kind) {
        auto asset = runtime.Service<Bundles>().FindAsset(path, kind);
        return asset ? asset : runtime.Service<Assets>().Find(path, kind);
    };
    _content->shelf = std::make_unique<AssetShelf>(std::move(assets), AssetShelf::Names::LastPartsToo, read, elsewhere);
}

Bundle::~Bundle() = default;

bool Bundle::Contains(std::string_view name) const {
    return _content && _content->shelf->Contains(name);
}

std::shared_ptr<Asset> Bundle::Find(std::string_view name, const AssetKind& kind) {
    const auto content = _content;  // a reader may unload the bundle
    return content ? content->shelf->Load(name, kind) : nullptr;
}

std::shared_ptr<Asset> Bundle::LoadOrLog(std::string_view name, const AssetKind& kind) {
    std::shared_ptr<Asset> asset;
    _runtime.Guard("loading an asset of " + _name, [&] { asset = Find(name, kind); });
    return asset;
}

std::shared_ptr<const AssetLoadState> Bundle::Start(std::string name, const AssetKind& kind) {
    // The job runs later, so it keeps the bundle alive and has its own copies of name and kind.
    return StartAssetLoad(_runtime, [self = shared_from_this(), name = std::move(name), kind](AssetLoadState& state) {
        state.assets = {self->Find(name, kind)};
    });
}

std::shared_ptr<const AssetLoadState> Bundle::StartAll(const AssetKind& kind) {
    return StartAssetLoad(_runtime, [self = shared_from_this(), kind](AssetLoadState& state) {
        const auto content = self->_content;
        // Unload empties the names, so the loop also ends when a reader unloads the bundle, and an
        // unloaded bundle never gets to its null content.
        for (std::size_t i = 0; i < self->_assetNames.size(); ++i) {
            // The entry is added before loading, so a broken asset leaves a null in its place and
            // the others still load.
            std::shared_ptr<Asset>& asset = state.assets.emplace_back();
            self->_runtime.Guard("loading an asset of " + self->_name, [&] { asset = content->shelf->Load(i, kind); });
        }
    });
}

void Bundle::Unload(LoadedAssets loaded) {
    // Moving the content out first marks the bundle as unloaded before any asset loses its
    // content. A second call finds nothing to do.
    const auto content = std::move(_content);
    _assetNames.clear();
    if (content && loaded == LoadedAssets::Unload)
        for (const auto& asset : content->shelf->Living()) asset->Unload();
}

PackedBundle PackBundle(const std::string& name, std::span<const std::pair<std::string, std::string>> files,
                        const std::vector<std::string>& dependencies) {
    std::vector<std::pair<std::string, std::string>> packed(files.begin(), files.end());
    // The hash covers the files without the manifest, since the manifest has to contain it. The
    // name and the dependencies therefore do not change it, while the checksum below covers the
    // finished archive.
    const Hash128 hash = Hash128::Of(Archive::Pack(packed));
    const nlohmann::json manifest{{"name", name}, {"hash", hash.Text()}, {"dependencies", dependencies}};
    packed.emplace_back(ManifestFile, manifest.dump());
    PackedBundle bundle{Archive::Pack(packed), hash, 0};
    bundle.checksum = ChecksumOf(bundle.bytes);
    return bundle;
}

}  // namespace Engine
