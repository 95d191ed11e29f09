/*
 * Opens bundles from files, memory, the cache or the web and remembers them by weak references, so
 * being listed keeps none alive. All ways of opening meet in Open, which compares the checksum
 * before the archive is read. A fetch waits in the load queue, then tries the cache if a version
 * was given, and then its source. Failures to open what was fetched become the result of the fetch
 * instead of reaching the caller as exceptions.
 */
#include "engine/assets/Bundles.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/loop/LoadQueue.h"
#include "engine/loop/Runtime.h"

namespace Engine {

namespace fs = std::filesystem;

namespace {

// Whatever lacks "://" is taken as a local path, such as "packs/ui.bundle".
bool IsWebAddress(std::string_view address) {
    return address.find("://") != std::string_view::npos;
}

FetchResult ResultOf(WebResult result) {
    switch (result) {
        case WebResult::Running:
            return FetchResult::Running;
        case WebResult::Success:
            return FetchResult::Success;
        case WebResult::NetworkError:
            return FetchResult::NetworkError;
        case WebResult::HttpError:
            return FetchResult::HttpError;
        case WebResult::FileError:
            return FetchResult::BadContent;
        case WebResult::Cancelled:
            return FetchResult::Cancelled;
    }
    // Reached only by a value that is none of the enumerators. Without a default case, compilers
    // can warn when a new one is not handled.
    return FetchResult::BadContent;
}

}  // namespace

std::uint64_t BundleFetch::ReceivedBytes() const {
    return _transfer ? _transfer->ReceivedBytes() : 0;
}

// A bundle from the cache or a local file has no transfer, so its progress jumps from 0 to 1.
float BundleFetch::Progress() const {
    if (_result == FetchResult::Success) return 1;
    return _transfer ? _transfer->Progress() : 0;
}

void BundleFetch::Cancel() {
    if (IsDone()) return;
    if (_transfer) _transfer->Cancel();
    // Also ends a fetch that is still queued and has no transfer yet. Its job then finds it done
    // and does nothing.
    Finish(FetchResult::Cancelled, "Cancelled");
}

void BundleFetch::Finish(FetchResult result, std::string error) {
    _result = result;
    _error = std::move(error);
    // The check of a download may have opened the bundle before the transfer ended otherwise, so
    // it is dropped here.
    if (result != FetchResult::Success) _bundle = nullptr;
}

std::shared_ptr<Bundle> Bundles::Open(std::shared_ptr<const void> owner, std::string_view bytes,
                                      std::uint32_t checksum) {
    if (checksum != 0 && ChecksumOf(bytes) != checksum)
        throw std::runtime_error("The bundle does not fit its checksum");
    // The constructor is private, so std::make_shared cannot call it.
    const std::shared_ptr<Bundle> bundle(new Bundle(_runtime, std::move(owner), bytes));
    // Clearing out dead references at each opening keeps the list from growing without end, and
    // the rest stay in order of loading.
    std::erase_if(_loaded, [](const auto& loaded) { return loaded.expired(); });
    _loaded.push_back(bundle);
    return bundle;
}

std::shared_ptr<Bundle> Bundles::OpenFile(const fs::path& path, std::uint32_t checksum) {
    const auto file = std::make_shared<const MappedFile>(path);
    // The bytes are a view into the mapping, so the mapping goes along as their owner.
    return Open(file, file->Bytes(), checksum);
}

std::shared_ptr<Bundle> Bundles::OpenMemory(std::string bytes, std::uint32_t checksum) {
    // The string moves to its final place before a view of it is taken. A short string may hold
    // its characters inside itself, and a view taken earlier would point to the old one.
    const auto owner = std::make_shared<const std::string>(std::move(bytes));
    return Open(owner, *owner, checksum);
}

std::shared_ptr<BundleFetch> Bundles::Fetch(BundleSource source) {
    return Start(std::move(source), {});
}

std::shared_ptr<BundleFetch> Bundles::FetchCached(BundleSource source, std::string name, const Hash128& hash) {
    return Start(std::move(source), Version{std::move(name), hash});
}

std::shared_ptr<BundleFetch> Bundles::Start(BundleSource source, std::optional<Version> version) {
    const auto fetch = std::make_shared<BundleFetch>();
    _runtime.Service<LoadQueue>().Add([this, fetch, source = std::move(source), version = std::move(version)] {
        if (!fetch->IsDone()) Continue(fetch, source, version);
    });
    return fetch;
}

void Bundles::Continue(const std::shared_ptr<BundleFetch>& fetch, const BundleSource& source,
                       const std::optional<Version>& version) {
    if (version) fetch->_bundle = OpenCached(*version, source.checksum);
    // A cached copy that is missing or broken leaves the bundle null, and the source takes over.
    if (!fetch->_bundle && IsWebAddress(source.address)) {
        Download(fetch, source, version);
        return;
    }
    try {
        // A local file is opened where it lies and is not copied into the cache, even if a version
        // was given.
        if (!fetch->_bundle) fetch->_bundle = OpenFile(source.address, source.checksum);
        fetch->Finish(FetchResult::Success, {});
    } catch (const std::exception& error) {
        fetch->Finish(FetchResult::BadContent, error.what());
    }
}

std::shared_ptr<Bundle> Bundles::OpenCached(const Version& version, std::uint32_t checksum) {
    auto& cache = _runtime.Service<BundleCache>();
    // Goes on to the next copy when one does not open. The broken one is removed first, unless it
    // lies in a shipped folder, and only a copy that has opened counts as used.
    for (const fs::path& file : cache.Find(version.name, version.hash)) {
        try {
            auto bundle = OpenFile(file, checksum);
            cache.NoteUse(file);
            return bundle;
        } catch (const std::exception& error) {
            _runtime.GetLog().Write(LogLevel::Warning,
                                    "The cached bundle " + version.name + " is broken: " + error.what());
            cache.RemoveFile(file);
        }
    }
    return nullptr;
}

void Bundles::Download(const std::shared_ptr<BundleFetch>& fetch, const BundleSource& source,
                       const std::optional<Version>& version) {
    auto& cache = _runtime.Service<BundleCache>();
    const fs::path file = version ? cache.NewFile(version->name, version->hash) : fs::path();
    WebRequest request{.url = source.address, .file = file};
    // Tells a failure to write from a bad file. With a version it starts false and turns true once
    // the check sees the arrived file. A FileError before that starts one more download without a
    // version, where the flag is true from the start, so there is no third. Both callbacks need
    // the same flag, hence the shared pointer.
    const auto isOnDisk = std::make_shared<bool>(!version);
    if (version) {
        request.check = [this, fetch, checksum = source.checksum, isOnDisk](const fs::path& arrived) {
            *isOnDisk = true;
            fetch->_bundle = OpenFile(arrived, checksum);
        };
    }
    fetch->_transfer = _runtime.Service<Web>().Send(std::move(request));
    fetch->_transfer->onDone =
        Callback<void(WebTransfer&)>::Unowned([this, fetch, &cache, source, file, isOnDisk](WebTransfer& transfer) {
            // What the disk cannot keep serves from memory.
            if (transfer.Result() == WebResult::FileError && !*isOnDisk) return Download(fetch, source, {});
            FetchResult result = ResultOf(transfer.Result());
            std::string error = transfer.Error();
            try {
                // This has to come before the next step: a bundle that is already there was opened
                // from the cache file, while one opened from memory has no file to date.
                if (result == FetchResult::Success && fetch->_bundle) cache.NoteUse(file);
                if (result == FetchResult::Success && !fetch->_bundle)
                    fetch->_bundle = OpenMemory(transfer.Body(), source.checksum);
            } catch (const std::exception& failure) {
                result = FetchResult::BadContent;
                error = failure.what();
            }
            fetch->Finish(result, std::move(error));
        });
}

std::vector<std::shared_ptr<Bundle>> Bundles::Loaded() const {
    std::vector<std::shared_ptr<Bundle>> bundles;
    // Bundles that somebody still holds after unloading them are left out.
    for (const auto& loaded : _loaded)
        if (auto bundle = loaded.lock(); bundle && !bundle->IsUnloaded()) bundles.push_back(std::move(bundle));
    return bundles;
}

std::shared_ptr<Asset> Bundles::FindAsset(std::string_view path, const AssetKind& kind) const {
    // Goes through a list of its own, which keeps the bundles alive and stays unchanged if a
    // reader opens or unloads one during the search.
    for (const auto& bundle : Loaded())
        if (auto asset = bundle->Find(path, kind)) return asset;
    return nullptr;
}

}  // namespace Engine
