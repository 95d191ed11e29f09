#pragma once

#include "engine/ui/Toggle.h"
#include "events/component/BaseComponent.h"
#include "services/audio/AudioPlayerSoundEngine.h"

/// A row of toggles of which exactly one is on.
class CommonToggleView : public BaseComponent {
public:
    using Requires = Engine::Companions<Engine::ToggleGroup>;

    Engine::FieldList<Engine::Toggle> usedToggles{this, "usedToggles"};
    /// Its first sound is that of the player's choice.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Engine::Unset::StaysEmpty};

    /// Takes the index of the toggle that was turned on, by the player or by code.
    Engine::Callback<void(int)> onToggleChange;

    /// Turns a toggle on; the first one when there is no such toggle.
    void InitToggleData(int idx);
    void SetToggleActive(int idx, bool active);
    /// Shows the whole view, or hides it when it is shown.
    void Switch();

    void OnCreated() override;

private:
    void OnToggleChange(int idx);

    bool isInitFinish = false;
};
