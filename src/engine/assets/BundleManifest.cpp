/*
 * Reads and writes the JSON list of a group of bundles and works out what each of them depends on.
 * The reader registers itself for its file extension during static initialization and fills the
 * manifest through Add, which keeps the map and the ordered list of names in step. ToJson writes
 * the same keys that the reader expects.
 */
#include "engine/assets/BundleManifest.h"

#include <nlohmann/json.hpp>

#include "engine/assets/AssetReaders.h"

namespace Engine {

void BundleManifest::Add(std::string name, Entry entry) {
    // The name is copied into the map because the message and the list still need it. A duplicate
    // throws before the list grows.
    if (!_entries.emplace(name, std::move(entry)).second)
        throw std::runtime_error("The bundle " + name + " is listed twice");
    _names.push_back(std::move(name));
}

Hash128 BundleManifest::HashOf(std::string_view name) const {
    const auto found = _entries.find(name);
    return found == _entries.end() ? Hash128() : found->second.hash;
}

std::vector<std::string> BundleManifest::DependenciesOf(std::string_view name) const {
    std::vector<std::string> all;
    // Starting with the bundle itself keeps it out of the result and lets cycles end. The views
    // point to the argument and to strings in the map, not into the growing result.
    std::set<std::string_view> met{name};
    const auto collect = [&](std::string_view bundle) {
        const auto found = _entries.find(bundle);
        if (found == _entries.end()) return;
        for (const std::string& dependency : found->second.dependencies)
            if (met.insert(dependency).second) all.push_back(dependency);
    };
    collect(name);
    // The result doubles as the queue. If a needs b and c, and b needs d and a, it grows from b, c
    // to b, c, d. The copy keeps the name valid while collect enlarges the vector.
    for (std::size_t i = 0; i < all.size(); ++i) collect(std::string(all[i]));
    return all;
}

std::string BundleManifest::ToJson() const {
    auto bundles = nlohmann::json::array();
    // The map is sorted by name, so only this list can restore the order of the file.
    for (const std::string& name : _names) {
        const Entry& entry = _entries.at(name);
        bundles.push_back({{"name", name}, {"hash", entry.hash.Text()}, {"dependencies", entry.dependencies}});
    }
    return nlohmann::json{{"bundles", bundles}}.dump();
}

namespace {

std::shared_ptr<Asset> ReadManifest(const AssetFile& file) {
    auto manifest = std::make_shared<BundleManifest>();
    const auto json = nlohmann::json::parse(file.content);
    for (const auto& bundle : json.at("bundles")) {
        const auto name = bundle.at("name").get<std::string>();
        const auto hash = Hash128::Parse(bundle.at("hash").get<std::string>());
        if (!hash) throw std::runtime_error("The hash of " + name + " is none");
        manifest->Add(name, {*hash, bundle.at("dependencies").get<std::vector<std::string>>()});
    }
    return manifest;
}

[[maybe_unused]] const bool readsManifests = AssetReaders::Add<BundleManifest>({".manifest"}, &ReadManifest);

}  // namespace
}  // namespace Engine
