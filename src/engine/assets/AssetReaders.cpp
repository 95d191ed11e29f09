#include "engine/assets/AssetReaders.h"

#include <algorithm>

#include "engine/assets/AssetNames.h"
#include "engine/assets/TextAsset.h"

namespace Engine {

namespace {

// Created at the first call, because readers are added while globals are still being initialised,
// in no fixed order between source files. The unique_ptrs keep a Reader's address the same when
// the table grows.
std::vector<std::unique_ptr<AssetReaders::Reader>>& Table() {
    static std::vector<std::unique_ptr<AssetReaders::Reader>> table;
    return table;
}

std::shared_ptr<Asset> ReadBytes(const AssetFile& file) {
    const auto asset = std::make_shared<TextAsset>();
    asset->bytes = file.content;
    return asset;
}

[[maybe_unused]] const bool readsTexts = AssetReaders::Add<TextAsset>({""}, &ReadBytes);

}  // namespace

void AssetReaders::Add(Reader reader) {
    Table().push_back(std::make_unique<Reader>(std::move(reader)));
}

std::unordered_map<std::type_index, AssetReaders::MakeMissing>& AssetReaders::StandIns() {
    static std::unordered_map<std::type_index, MakeMissing> makers;
    return makers;
}

std::shared_ptr<Asset> AssetReaders::StandIn(std::string_view path, const AssetKind& kind) {
    const auto make = StandIns().find(kind.type);
    return make == StandIns().end() ? nullptr : make->second(path);
}

std::vector<const AssetReaders::Reader*> AssetReaders::For(std::string_view path, const AssetKind& kind) {
    const std::string extension = LowerCase(ExtensionOf(path));
    std::vector<const Reader*> readers;
    for (const auto& reader : Table())
        if (reader->extension.empty() || reader->extension == extension) readers.push_back(reader.get());
    // The exact class outweighs the extension: asked for a TextAsset, a ".png" file goes to
    // ReadBytes with (true, false) before a picture reader with (false, true).
    std::ranges::stable_sort(readers, std::greater(), [&kind](const Reader* reader) {
        return std::pair(reader->type == kind.type, !reader->extension.empty());
    });
    return readers;
}

}  // namespace Engine
