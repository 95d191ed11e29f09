/*
 * Declares a component made up only of data fields, with no methods of its own: a sound engine
 * layer, scene roots, path filters and pairs of events.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "services/audio/AudioEventData.h"
#include "services/audio/SoundEngineAbstractLayer.h"

/// Tells the asset tools which sounds of which templates to replace. Idle in the game.
class AudioPlayerToolbox : public Engine::Component {
public:
    // One replacement, held as two whole event records and not as bare ids.
    struct AudioIDReplacement : Engine::Record {
        Engine::Field<Utility::Audio::AudioEventData> from{this, "from"};
        Engine::Field<Utility::Audio::AudioEventData> to{this, "to"};
    };

    Engine::Field<std::shared_ptr<Utility::Audio::SoundEngineAbstractLayer>> soundEngine{this, "soundEngine"};
    Engine::Field<bool> UseTemplatePath{this, "UseTemplatePath"};
    Engine::FieldList<Engine::SceneObject> propsRoots{this, "propsRoots"};
    Engine::Field<std::vector<std::string>> TemplatePathFilter{this, "TemplatePathFilter"};
    Engine::FieldList<AudioIDReplacement> IDReplacements{this, "IDReplacements"};
};
