#pragma once

#include "services/audio/AudioEventData.h"

/// The sounds that the game plays where nobody has configured others; a settings asset.
class AudioEventCollection : public Engine::Asset, public Engine::FieldOwner {
public:
    AudioEventCollection();

    Engine::Field<Utility::Audio::AudioEventData> UIButtonBuyItem{this, "UIButtonBuyItem"};
    Engine::Field<Utility::Audio::AudioEventData> BattleVictory{this, "BattleVictory"};
    Engine::Field<Utility::Audio::AudioEventData> BattleLose{this, "BattleLose"};
    Engine::Field<Utility::Audio::AudioEventData> MapResourceClick{this, "MapResourceClick"};

    /// That of the game settings. Whoever asks before the application is initialised fixes a new one for the whole run.
    static const AudioEventCollection& Default();
};
