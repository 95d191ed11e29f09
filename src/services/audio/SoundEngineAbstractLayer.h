#pragma once

#include "engine/assets/Asset.h"
#include "services/audio/ISoundEngine.h"

namespace Utility::Audio {

/// A sound engine together with what the game has for it to play; a settings asset.
class SoundEngineAbstractLayer : public Engine::Asset, public ISoundEngine {
public:
    virtual bool IsInitialized() const = 0;
    /// Loads the sound packages. Only once, after the initialisation.
    virtual Engine::Routine LoadPck() = 0;
    /// Sounds of all kinds.
    virtual void StopAllSounds() = 0;
};

}  // namespace Utility::Audio
