#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "services/audio/AudioEventData.h"

/// Keeps one sound of battle going on the world map, however many battles want it. It stands on the object of the
/// scene's entry, above whatever shows a battle.
class WorldMapAudioManager : public BaseComponent {
public:
    Engine::Field<Utility::Audio::AudioEventData> battleAudioId{this, "battleAudioId"};
    Engine::Field<Utility::Audio::AudioEventData> stopBattleEvent{this, "stopBattleEvent"};

    // One call of each for each battle.
    void PlayBattleSound();
    void StopBattleSound();

private:
    void Post(const Utility::Audio::AudioEventData& event);

    int _count = 0;  ///< battles that want it
};
