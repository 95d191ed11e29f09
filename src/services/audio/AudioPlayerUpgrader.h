/*
 * Holds lists that relate sound players to audio events, along with the root and the switches for
 * the work on them. The one method clears the component's own player list.
 */
#pragma once

#include <string>

#include "engine/object/Transform.h"
#include "services/audio/AudioPlayerSoundEngine.h"

/// Tells the asset tools which sound players stand for which events. Idle in the game.
class AudioPlayerUpgrader : public Engine::Component {
public:
    using AudioPlayerSoundEngine = Utility::Audio::AudioPlayerSoundEngine;

    struct AudioEventMapItem : Engine::Record {
        Engine::Field<std::string> audioId{this, "audioId"};
        Engine::Field<Utility::Audio::AudioEventData> eventData{this, "eventData"};
        // Belongs to this one event; the component has a separate list of the same name.
        Engine::FieldList<AudioPlayerSoundEngine> soundEnginePlayers{this, "soundEnginePlayers"};
        Engine::FieldList<Engine::Component> referenceList{this, "referenceList"};
    };

    Engine::Field<Engine::Transform> root{this, "root", Engine::Unset::StaysEmpty};
    Engine::Field<bool> collapsePlayers{this, "collapsePlayers"};
    Engine::Field<bool> spawnPlayers{this, "spawnPlayers", true};
    Engine::FieldList<AudioPlayerSoundEngine> soundEnginePlayers{this, "soundEnginePlayers"};
    Engine::FieldList<AudioEventMapItem> eventMap{this, "eventMap"};
    Engine::FieldList<AudioPlayerSoundEngine> NoReferencedPlayer{this, "NoReferencedPlayer"};

    // Empties only the component's own list; the players listed in eventMap and NoReferencedPlayer
    // stay.
    void ClearAudioList() { soundEnginePlayers.Resize(0); }
};
