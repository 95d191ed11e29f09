/*
 * Starts the sound engine, brings the game's packages and banks into it, and plays events either
 * on the audio manager's object or on sources lent by the load manager. Initialize has to come
 * before LoadPck, which fills the event map as its last step. A sound at a place stays in
 * _active3DAudioSources under its instance id from Play3DSound until Recycle takes it out. Recycle
 * is reached from a source's end report, from Stop3DSound, from StopAllSounds, and from the scan
 * in UpdateEngine by way of RecycleLater.
 */
#include "services/audio/SoundEngineLayer.h"

#include <system_error>

#include "app/settings/LoadConfigSaveData.h"
#include "core/log/Debug.h"
#include "engine/assets/TextAsset.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Sound.h"
#include "engine/device/StoredSettings.h"
#include "engine/object/Transform.h"
#include "engine/template/AssetFields.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/audio/AudioSourceRecordSoundEngine.h"

namespace Utility::Audio {

namespace fs = std::filesystem;
using CommonUtility::Debug;
using Log::LogTagEx;
using Resource::AssetBundleManager;
using Resource::LoadManager;

namespace {

// Exists for its initialisation alone, which lets a field of the abstract type be read from an
// asset as a SoundEngineLayer.
[[maybe_unused]] const bool registered =
    Engine::AssetReaders::Add<SoundEngineAbstractLayer>({".asset"}, &Engine::ReadFieldsAs<SoundEngineLayer>);

constexpr std::string_view PackageExtension = ".pck";
// A sound due to end at 10.0 may be noticed by the scan at 10.4 and is then given up at about
// 15.4, unless its end is reported earlier.
constexpr float ScanPeriod = 1, RecycleDelay = 5;  // seconds

Engine::SoundEngine& Device() {
    return Engine::Service<Engine::SoundEngine>();
}

void ReportBank(Engine::SoundResult result, std::uint32_t bank) {
    if (result != Engine::SoundResult::Success)
        Debug::LogErrorFormat("Async Load Bank Failed! Error:{0}", NameOf(result), LogTagEx::Audio);
    Debug::LogFormat("Loaded Bank ID {0}", bank, LogTagEx::Audio);
}

}  // namespace

// Start.

Engine::Routine SoundEngineLayer::Initialize() {
    Debug::LogFormat("SoundEngine.Initialize Start isInit:{0}", _initialized, LogTagEx::Audio);
    if (_initialized) co_return;
    // Without a manager there is no object to play on, and both PlayUISound and Play3DSound answer
    // 0.
    if (auto* const manager = AudioManagerSoundEngine::Instance()) {
        _audioManagerObject = manager->GetObject();
        _audioManagerObject->GetOrAdd<Engine::SoundSource>();
        _onEndOfEvent = {_audioManagerObject,
                         [this](AudioSourceRecordSoundEngine& ended, const auto&) { Recycle(ended.instanceId); }};
    }
    Debug::Log("SoundEngine.Load Init Bank", LogTagEx::Audio);
    co_await LoadBank(InitBanks);
    RegisterAudioSource();
    // Set only when all initial banks have reported, since SendEvent and UpdateEngine do nothing
    // before that.
    _initialized = true;
    Debug::Log("SoundEngine.Initialize End", LogTagEx::Audio);
}

// Loads the banks anew and returns when each one has reported, whether it succeeded or not.
Engine::Routine SoundEngineLayer::LoadBank(const std::vector<std::string>& banks) {
    if (banks.empty()) co_return;
    for (const std::string& bank : banks) Device().UnloadBank(bank);
    co_await Engine::NextFrame();
    // Shared with the callbacks, which have no owner: a report that comes after this routine is
    // gone still finds a counter to raise.
    const auto loadedBanks = std::make_shared<std::size_t>(0);
    for (const std::string& bank : banks)
        Device().LoadBank(bank, Engine::SoundEngine::BankLoaded::Unowned([loadedBanks](auto result, auto id) {
                              ReportBank(result, id);
                              // Failures count too; otherwise one missing bank would keep the loop
                              // below waiting forever.
                              ++*loadedBanks;
                          }));
    while (*loadedBanks < banks.size()) co_await Engine::NextFrame();
}

// Packages.

Engine::Routine SoundEngineLayer::LoadPck() {
    // Takes the packages one after another. PckList must not change meanwhile, because the
    // routines hold references to its entries across their waits.
    Debug::Log("SoundEngine.Load Pck", LogTagEx::Audio);
    if (Resource::LoadConfigSaveData::ActiveConfigData().UseAssetBundle()) {
        Debug::Log("SoundEngine.LoadAssetsBundleToLocal", LogTagEx::Audio);
        // CopyAndLoadPackage asks for the bundle's hash, so the manifest has to be there first.
        co_await Engine::Until([] { return AssetBundleManager::Instance()->IsManifestDownloaded(); });
        for (const auto& data : PckList) co_await CopyAndLoadPackage(*data);
    } else {
        for (const auto& data : PckList) co_await LoadPackage(*data);
    }
    Debug::Log("SoundEngine.RegenerateSoundEventMap", LogTagEx::Audio);
    // Until this has run, Play3DSound knows no event and falls back on the default duration.
    RegenerateSoundEventMap();
}

Engine::Routine SoundEngineLayer::LoadPackage(const PckData& data) {
    // The banks lie in the package, so they are tried only when it has been loaded.
    if (FilePackageLoader(data).IsDone()) co_await LoadBank(data.Banks);
}

/// The sound engine reads packages only from files, so those in bundles are copied when they are new or have changed.
Engine::Routine SoundEngineLayer::CopyAndLoadPackage(const PckData& data) {
    // With the file "Voice.pck" and a platform named X this gives
    // "Assets/PublicAssets/Sounds/X/Voice.pck"; the asset in the bundle is then
    // "Assets/PublicAssets/Sounds/X/Voice.bytes", and the copy is "Voice.pck" in the data folder.
    // A failure below gives up this package only, and LoadPck goes on with the next.
    const std::string assetPath = "Assets" + FilePackageLoader::SubRootWithPlatform() + "/" + data.FileName.Get();
    if (!assetPath.ends_with(PackageExtension)) {
        Debug::LogErrorFormat("not pck file !!!! fileNamePck: {0}", assetPath, LogTagEx::Audio);
        co_return;
    }
    const std::string bytesPath = assetPath.substr(0, assetPath.size() - PackageExtension.size()) + ".bytes";
    const std::string bundleName = Resource::PatchManager::Instance()->GetAssetBundleName(bytesPath);
    const auto bundle = AssetBundleManager::Instance()->GetAssetBundleInfo(bundleName);
    if (!bundle) {
        Debug::LogErrorFormat("pck file in unkown assetbundle, fileNamePck: {0}", assetPath, LogTagEx::Audio);
        co_return;
    }

    // Only the last part of the path is kept, so packages need file names that differ there.
    const fs::path localPath = Engine::Service<Engine::Folders>().data / fs::path(assetPath).filename();
    auto& copied = Engine::Service<Engine::StoredSettings>();
    const std::string version = bundle->Hash.Text();
    // Both are needed: the stored version may outlast a deleted file, and a file may come from an
    // older bundle.
    if (fs::exists(localPath) && copied.Text(assetPath) == version) {
        Debug::LogFormat("pck file do not change, fileNamePck: {0}", assetPath, LogTagEx::Audio);
    } else {
        const auto request = LoadManager::Instance()->LoadResource<Engine::TextAsset>(bytesPath);
        co_await request;
        const auto package = request->LoadedAsset();
        if (!package) {
            Debug::LogFormat("Load Asset Fail bytesFilePath:{0}", bytesPath, LogTagEx::Audio);
            co_return;
        }
        try {
            Engine::ReplaceFile(localPath, package->bytes);
        } catch (const std::system_error& error) {
            Debug::LogErrorFormat("Write pck file fail, localPckFilePath: {0}, Error:{1}", localPath.string(),
                                  error.what(), LogTagEx::Audio);
            co_return;
        }
        Debug::LogFormat("Write pck file to, localPckFilePath: {0}", localPath.string(), LogTagEx::Audio);
        // Noted only after the file is written, so that a failed write is tried again next time.
        copied.Set(assetPath, version);
    }
    co_await LoadPackage(data);
}

// Events.

void SoundEngineLayer::RegenerateSoundEventMap() {
    _soundbankeventMap.clear();
    // Points into soundbankevents, so the map has to be rebuilt when that list changes. Of two
    // events with the same id the later one wins.
    for (const auto& event : soundbankevents) _soundbankeventMap[event->ID.Get()] = &*event;
}

const SoundEngineLayer::AudioEventDataEx* SoundEngineLayer::GetEventData(std::uint32_t audioId) const {
    const auto event = _soundbankeventMap.find(audioId);
    return event == _soundbankeventMap.end() ? nullptr : event->second;
}

std::string SoundEngineLayer::GetAudioIDName(std::uint32_t audioId) const {
    const AudioEventDataEx* const event = GetEventData(audioId);
    return event ? Core::Format("{0}({1})", event->name.Get(), event->AudioId()) : std::to_string(audioId);
}

std::uint32_t SoundEngineLayer::PlayUISound(std::uint32_t audioId) {
    return _audioManagerObject ? Device().Post(audioId, *_audioManagerObject) : 0;
}

std::uint32_t SoundEngineLayer::SendEvent(std::uint32_t eventId) {
    return _initialized ? PlayUISound(eventId) : 0;
}

// Sounds at a place.

void SoundEngineLayer::RegisterAudioSource() {
    if (audioSourceHolder.Get())
        LoadManager::Instance()->AddPreloadedTemplate(AudioSourceReusableKey, audioSourceHolder,
                                                      Resource::KeepUntil::Unloaded);
}

std::int32_t SoundEngineLayer::Play3DSound(std::uint32_t audioId, Engine::SceneObject* targetObject, float duration,
                                           bool recycle, bool stopOnEnd) {
    if (!audioSourceHolder.Get() || !_audioManagerObject) return 0;
    RegisterAudioSource();  // the game drops all templates when it begins anew
    Engine::SceneObject* const instance =
        LoadManager::Instance()->InstantiateFromPreloadTemplate(AudioSourceReusableKey.Get());
    auto* const source = instance ? instance->Get<AudioSourceRecordSoundEngine>() : nullptr;
    if (!source) {
        // An instance without the source component goes back at once, and the caller gets 0 as if
        // there were no template.
        LoadManager::Instance()->Recycle(instance);
        return 0;
    }
    source->GetTransform().SetParent(&_audioManagerObject->GetTransform(), Engine::Keep::LocalPlacement);
    source->GetTransform().SetLocalScale(Engine::Vector3::One());

    // Counts up from 1, which leaves 0 free to mean that nothing was played.
    source->instanceId = _instanceGenId++;
    source->SetEventID(audioId);
    source->callbackEndOfEvent = _onEndOfEvent;
    source->RecycleOnEnd = recycle;
    source->StopOnEnd = stopOnEnd;
    source->Duration = duration;
    // Cleared on every loan, because the source may still carry the stop event of its previous
    // sound.
    source->StopID = 0;
    // The event's own values count only when the caller gives no duration. For a known event of 30
    // seconds started at 100, the end is set to 130 and its stop event is taken over. An unknown
    // event, or one without a duration, gets the default. If the caller names a duration, StopID
    // stays 0 and the sound is stopped through the emitter.
    if (duration <= 0) {
        const AudioEventDataEx* const event = GetEventData(audioId);
        const bool isKnown = event && event->duration > 0;
        duration = isKnown ? event->duration.Get() : AudioManagerSoundEngine::DEFAULT_DURATION;
        if (isKnown) source->StopID = event->stopID;
    }
    source->TimeStampOfEnd = source->GetRuntime().Time().now + duration;
    // The default itself is not above the limit, so a sound of unknown length is placed once and
    // does not follow.
    if (duration > AudioManagerSoundEngine::DEFAULT_DURATION) {
        source->SetTrackingObject(targetObject);
        source->Sync3DTransform(true);
    } else if (targetObject) {
        source->Sync3DTransform(targetObject->GetTransform());
    }
    // Only now, when the source is in its place and all that the end report needs is set.
    source->HandleEvent();
    _active3DAudioSources[source->instanceId] = source;
    return source->instanceId;
}

void SoundEngineLayer::Recycle(std::int32_t instanceId) {
    // The entry is removed before the source is handed back, so a further call for the same id
    // finds nothing and does nothing. An entry whose source no longer exists is dropped as well.
    const auto source = _active3DAudioSources.extract(instanceId);
    if (source && source.mapped()) LoadManager::Instance()->Recycle(source.mapped().Get());
}

// The sound may have been recycled by other means during the wait. As ids are not used again, the
// late call then finds no entry and cannot hit a newer sound.
Engine::Routine SoundEngineLayer::RecycleLater(std::int32_t instanceId) {
    co_await Engine::Seconds(RecycleDelay);
    Recycle(instanceId);
}

std::int32_t SoundEngineLayer::Stop3DSound(std::int32_t instanceId, bool forceStop) {
    const auto active = _active3DAudioSources.find(instanceId);
    if (active == _active3DAudioSources.end()) return -1;
    if (AudioSourceRecordSoundEngine* const source = active->second) {
        // At 100, a sound that ends at 130 is only marked, and the first scan after 130 stops it.
        // With force, or once the end has passed, it is stopped and recycled right here.
        if (!forceStop && source->GetRuntime().Time().now <= source->TimeStampOfEnd) {
            source->StopOnEnd = true;
            return instanceId;
        }
        source->Stop();
    }
    Recycle(instanceId);
    return instanceId;
}

void SoundEngineLayer::StopAll3DSounds() {
    // Only stops the sources; unlike StopAllSounds it does not empty the map itself.
    for (const auto& [instanceId, source] : _active3DAudioSources)
        if (source) source->Stop();
}

void SoundEngineLayer::StopAllSounds() {
    // The loop after this ends because each Recycle removes the entry it is called for; the last
    // step also reaches sounds that have no place.
    StopAll3DSounds();
    while (!_active3DAudioSources.empty()) Recycle(_active3DAudioSources.begin()->first);
    Device().StopAll();
}

void SoundEngineLayer::UpdateEngine(float deltaTime) {
    if (!_initialized) return;
    // Starts at 0, so the first frame that takes any time scans at once; at 0.02 seconds a frame
    // the next scan follows after about 50 frames.
    _nextScanCountdown -= deltaTime;
    if (_nextScanCountdown >= 0) return;
    _nextScanCountdown = ScanPeriod;
    for (const auto& [instanceId, source] : _active3DAudioSources) {
        if (!source || source->TimeStampOfEnd <= 0 || source->TimeStampOfEnd >= source->GetRuntime().Time().now)
            continue;
        if (source->StopOnEnd) source->Stop();
        // Cleared, so that the next scan does not do it again.
        if (std::exchange(source->RecycleOnEnd, false))
            AudioManagerSoundEngine::Instance()->StartRoutine(RecycleLater(instanceId));
    }
}

}  // namespace Utility::Audio
