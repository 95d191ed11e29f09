#pragma once

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/object/SceneObject.h"
#include "engine/object/ShortLived.h"
#include "engine/template/Template.h"
#include "services/audio/AudioEventData.h"
#include "services/audio/FilePackageLoader.h"
#include "services/audio/SoundEngineAbstractLayer.h"

namespace Engine {
struct SoundEnd;
}

namespace Utility::Audio {

class AudioSourceRecordSoundEngine;

/// The device's sound engine and the game's sound project: its banks, packages and known events.
class SoundEngineLayer : public SoundEngineAbstractLayer, public Engine::FieldOwner {
public:
    struct AudioEventDataEx : AudioEventData {
        Engine::Field<std::string> name{this, "name"};
        Engine::Field<std::uint32_t> stopID{this, "stopID"};  ///< the event that stops this one; 0 for none
    };
    using EventMap = std::unordered_map<std::uint32_t, const AudioEventDataEx*>;

    /// The name under which the load manager lends sources.
    Engine::Field<std::string> AudioSourceReusableKey{this, "AudioSourceReusableKey",
                                                      "AudioSourceReusableSoundEngine.template"};
    /// Carries an AudioSourceRecordSoundEngine. Without it nothing sounds at a place.
    Engine::Field<std::shared_ptr<Engine::Template>> audioSourceHolder{this, "audioSourceHolder"};
    /// Loaded first; the game waits for them.
    Engine::Field<std::vector<std::string>> InitBanks{this, "InitBanks"};
    Engine::FieldList<PckData> PckList{this, "PckList"};
    Engine::FieldList<AudioEventDataEx> soundbankevents{this, "soundbankevents"};

    Engine::Routine Initialize() override;
    bool IsInitialized() const override { return _initialized; }
    Engine::Routine LoadPck() override;

    std::uint32_t PlayUISound(std::uint32_t audioId) override;
    std::uint32_t SendEvent(std::uint32_t eventId) override;

    std::int32_t Play3DSound(std::uint32_t audioId, Engine::SceneObject* targetObject, float duration, bool recycle,
                             bool stopOnEnd) override;
    std::int32_t Stop3DSound(std::int32_t instanceId, bool forceStop) override;
    void StopAll3DSounds() override;
    void StopAllSounds() override;
    void UpdateEngine(float deltaTime) override;

    /// The known events by their ids; empty until the packages are loaded.
    const EventMap& SoundEventMap() const { return _soundbankeventMap; }
    const AudioEventDataEx* GetEventData(std::uint32_t audioId) const override;
    /// For people: "BM(412)", or just the id of an unknown event.
    std::string GetAudioIDName(std::uint32_t audioId) const;

private:
    static Engine::Routine LoadBank(const std::vector<std::string>& banks);
    static Engine::Routine LoadPackage(const PckData& data);
    static Engine::Routine CopyAndLoadPackage(const PckData& data);
    void RegenerateSoundEventMap();

    void RegisterAudioSource();
    void Recycle(std::int32_t instanceId);
    Engine::Routine RecycleLater(std::int32_t instanceId);

    bool _initialized = false;
    Engine::Ref<Engine::SceneObject> _audioManagerObject;  ///< on which everything sounds that has no place
    EventMap _soundbankeventMap;

    std::int32_t _instanceGenId = 1;
    std::pmr::map<std::int32_t, Engine::Ref<AudioSourceRecordSoundEngine>> _active3DAudioSources{
        &Engine::ShortLivedMemory()};
    /// Installed on each source.
    Engine::Callback<void(AudioSourceRecordSoundEngine& source, const Engine::SoundEnd& end)> _onEndOfEvent;
    float _nextScanCountdown = 0;  ///< in seconds
};

}  // namespace Utility::Audio
