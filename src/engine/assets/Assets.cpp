#include "engine/assets/Assets.h"

#include <filesystem>

#include "engine/assets/AssetShelf.h"
#include "engine/assets/Bundles.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/loop/LoadQueue.h"
#include "engine/loop/Runtime.h"

namespace Engine {

namespace fs = std::filesystem;

Assets::Assets(Runtime& runtime) : _runtime(runtime) {}
Assets::~Assets() = default;

AssetShelf& Assets::Shelf() {
    if (_shelf) return *_shelf;
    const fs::path content = _runtime.Service<Folders>().content;
    std::vector<std::string> files;
    std::error_code error;
    for (fs::recursive_directory_iterator entry(content, fs::directory_options::follow_directory_symlink, error), end;
         !error && entry != end; entry.increment(error))
        if (entry->is_regular_file(error)) files.push_back(entry->path().lexically_relative(content).generic_string());
    // The shelf is still built from the files found so far, and later calls do not list the folder
    // again.
    if (error)
        _runtime.GetLog().Write(LogLevel::Error,
                                "Cannot read the content in " + content.string() + ": " + error.message());
    std::ranges::sort(files);
    // Runs only during loads, when _shelf is already set, and takes the path from there because
    // files is moved away below.
    const auto read = [this, content](std::size_t file) { return ReadFile(content / _shelf->Files()[file]); };
    const auto elsewhere = [this](std::string_view path, const AssetKind& kind) {
        return _runtime.Service<Bundles>().FindAsset(path, kind);
    };
    _shelf = std::make_unique<AssetShelf>(std::move(files), AssetShelf::Names::Paths, read, elsewhere);
    return *_shelf;
}

std::span<const std::string> Assets::Files() {
    return Shelf().Files();
}

bool Assets::Contains(std::string_view path) {
    return Shelf().Contains(path);
}

std::shared_ptr<Asset> Assets::Find(std::string_view path, const AssetKind& kind) {
    if (auto asset = Shelf().Load(path, kind)) return asset;
    const auto known = _standIns.find({std::string(path), kind.type});
    if (known != _standIns.end())
        if (auto asset = known->second.lock()) return asset;
    auto made = AssetReaders::StandIn(path, kind);
    if (made) _standIns.insert_or_assign({std::string(path), kind.type}, made);
    return made;
}

std::shared_ptr<Asset> Assets::LoadOrLog(std::string_view path, const AssetKind& kind) {
    std::shared_ptr<Asset> asset;
    _runtime.Guard("loading an asset", [&] { asset = Find(path, kind); });
    return asset;
}

std::shared_ptr<const AssetLoadState> Assets::Start(std::string path, const AssetKind& kind) {
    // Path and kind are captured by value because the work runs after this call has returned.
    return StartAssetLoad(
        _runtime, [this, path = std::move(path), kind](AssetLoadState& state) { state.assets = {Find(path, kind)}; });
}

}  // namespace Engine
