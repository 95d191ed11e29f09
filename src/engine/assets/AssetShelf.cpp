/*
 * Maps lower-case names to files, runs the suitable readers on them and remembers the results
 * weakly. A load by name goes through the matching files, then through their readers, and falls
 * back to a member of a collection. Readers get _find for the assets they refer to, which comes
 * back into Load and so may nest.
 */
#include "engine/assets/AssetShelf.h"

#include "engine/assets/AssetCollection.h"
#include "engine/assets/AssetNames.h"

namespace Engine {

AssetShelf::AssetShelf(std::vector<std::string> files, Names names, ReadFile read, FindElsewhere elsewhere)
    : _files(std::move(files)), _read(std::move(read)) {
    // Own files go before those elsewhere. The function holds this, so the shelf must stay at its
    // address.
    _find = [this, elsewhere = std::move(elsewhere)](std::string_view path, const AssetKind& kind) {
        const auto own = Load(path, kind);
        return own ? own : elsewhere(path, kind);
    };
    const auto enter = [this](auto nameOf) {
        for (std::size_t file = 0; file < _files.size(); ++file) {
            auto& found = _byName[LowerCase(nameOf(std::string_view(_files[file])))];
            // A path without a folder gives the same name twice, as whole path and as last part;
            // its file is entered once.
            if (std::ranges::find(found, file) == found.end()) found.push_back(file);
        }
    };
    // The closer a name is to the whole path, the earlier its file is tried.
    enter([](std::string_view path) { return path; });
    enter(&WithoutExtension);
    if (names == Names::Paths) return;
    enter(&FileNameOf);
    enter([](std::string_view path) { return WithoutExtension(FileNameOf(path)); });
}

std::span<const std::size_t> AssetShelf::Find(std::string_view name) const {
    const auto found = _byName.find(LowerCase(name));
    return found == _byName.end() ? std::span<const std::size_t>() : found->second;
}

std::shared_ptr<Asset> AssetShelf::Load(std::string_view name, const AssetKind& kind) {
    for (const std::size_t file : Find(name))
        if (auto asset = Load(file, kind)) return asset;
    // Reached only when no file gave the asset, so a file with a # in its own name wins.
    // "Models/Plants.model#Pine" loads the collection "Models/Plants.model" and asks it for
    // "Pine".
    const std::size_t mark = name.rfind('#');
    if (mark == name.npos) return nullptr;
    const auto collection =
        std::static_pointer_cast<AssetCollection>(Load(name.substr(0, mark), AssetKind::Of<AssetCollection>()));
    const auto member = collection ? collection->Find(name.substr(mark + 1)) : nullptr;
    return kind.accepts(member.get()) ? member : nullptr;
}

std::shared_ptr<Asset> AssetShelf::Load(std::size_t file, const AssetKind& kind) {
    // A reader that gives null or another kind lets the next one try, but a BrokenAsset ends the
    // search.
    for (const AssetReaders::Reader* reader : AssetReaders::For(_files[file], kind))
        if (auto asset = Read(file, *reader); kind.accepts(asset.get())) return asset;
    return nullptr;
}

std::shared_ptr<Asset> AssetShelf::Read(std::size_t file, const AssetReaders::Reader& reader) {
    // Nested loads may add entries while this reference is in use; a std::map leaves it valid. The
    // reader is part of the key, as two readers can make different assets from one file.
    Loaded& loaded = _loaded[{file, &reader}];
    if (auto asset = loaded.asset.lock()) return asset;
    const std::string& path = _files[file];
    // Still set only when this read led back to the same file and reader, which would otherwise
    // recurse without end.
    if (loaded.reading) throw BrokenAsset(path + " refers to itself");
    // Clears the flag on exceptions too, so that a broken file can be tried again.
    struct Reading {
        bool& flag;
        explicit Reading(bool& reading) : flag(reading) { flag = true; }
        ~Reading() { flag = false; }
    } const reading(loaded.reading);
    try {
        const std::string content = _read(file);
        auto asset = reader.read({path, content, _find});
        if (asset && asset->name.empty()) asset->name = WithoutExtension(FileNameOf(path));
        loaded.asset = asset;
        return asset;
    } catch (const BrokenAsset&) {
        throw;
    } catch (const std::exception& error) {
        const std::string fault = error.what();
        throw BrokenAsset(fault.starts_with(path) ? fault : path + ": " + fault);
    }
}

std::vector<std::shared_ptr<Asset>> AssetShelf::Living() const {
    std::vector<std::shared_ptr<Asset>> living;
    for (const auto& [key, loaded] : _loaded)
        if (auto asset = loaded.asset.lock()) living.push_back(std::move(asset));
    return living;
}

}  // namespace Engine
