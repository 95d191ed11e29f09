#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/AssetReaders.h"
#include "engine/assets/Hash128.h"

namespace Engine {

class Bundle;
class Runtime;
class WebTransfer;

/// Which bundle to fetch, and from where.
struct BundleSource {
    /// A web address (http or https) or the path of a local file.
    std::string address;
    /// The checksum of the file; 0 takes whatever comes.
    std::uint32_t checksum = 0;
};

enum class FetchResult {
    Running,
    Success,
    NetworkError,  ///< no whole answer from the server
    HttpError,     ///< the server answered with an error
    BadContent,    ///< what came is not the bundle: a wrong checksum, a broken archive, a file that cannot be read or
                   ///< written
    Cancelled,
};

/// A bundle on its way; `co_await` it or ask IsDone. It ends in a later frame than the one in which it was asked for.
class BundleFetch {
public:
    bool IsDone() const { return _result != FetchResult::Running; }
    FetchResult Result() const { return _result; }
    /// For people; empty unless something went wrong.
    const std::string& Error() const { return _error; }
    /// Null until the fetch succeeds.
    const std::shared_ptr<Bundle>& Get() const { return _bundle; }

    std::uint64_t ReceivedBytes() const;
    /// From 0 to 1.
    float Progress() const;
    void Cancel();

private:
    friend class Bundles;
    void Finish(FetchResult result, std::string error);

    std::shared_ptr<WebTransfer> _transfer;
    FetchResult _result = FetchResult::Running;
    std::string _error;
    std::shared_ptr<Bundle> _bundle;
};

/// Opens bundles from files, memory, the cache and the web, and knows those that are loaded.
class Bundles {
public:
    explicit Bundles(Runtime& runtime) : _runtime(runtime) {}

    // Inside the call. Throw std::runtime_error when it is no whole bundle or does not fit the checksum.
    std::shared_ptr<Bundle> OpenFile(const std::filesystem::path& path, std::uint32_t checksum = 0);
    std::shared_ptr<Bundle> OpenMemory(std::string bytes, std::uint32_t checksum = 0);

    /// Fetches the bundle anew and keeps it only in memory.
    std::shared_ptr<BundleFetch> Fetch(BundleSource source);
    /// Takes this version from the BundleCache. When the cache lacks it, or what it holds is broken, the source is
    /// used, and what comes from the web is kept in the cache once it is whole and fits the checksum.
    std::shared_ptr<BundleFetch> FetchCached(BundleSource source, std::string name, const Hash128& hash);

    /// In the order of loading.
    std::vector<std::shared_ptr<Bundle>> Loaded() const;
    /// From the first loaded bundle that has it, or null; throws BrokenAsset.
    std::shared_ptr<Asset> FindAsset(std::string_view path, const AssetKind& kind) const;

private:
    struct Version {
        std::string name;
        Hash128 hash;
    };

    std::shared_ptr<Bundle> Open(std::shared_ptr<const void> owner, std::string_view bytes, std::uint32_t checksum);
    std::shared_ptr<BundleFetch> Start(BundleSource source, std::optional<Version> version);
    void Continue(const std::shared_ptr<BundleFetch>& fetch, const BundleSource& source,
                  const std::optional<Version>& version);
    std::shared_ptr<Bundle> OpenCached(const Version& version, std::uint32_t checksum);
    void Download(const std::shared_ptr<BundleFetch>& fetch, const BundleSource& source,
                  const std::optional<Version>& version);

    Runtime& _runtime;
    std::vector<std::weak_ptr<Bundle>> _loaded;
};

}  // namespace Engine
