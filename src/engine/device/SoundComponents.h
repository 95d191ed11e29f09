#pragma once

#include "engine/assets/Asset.h"
#include "engine/device/Sound.h"
#include "engine/template/Event.h"

namespace Engine {

/// An object of the sound project that data refers to by asset: an event, for example.
class SoundProjectObject : public Asset {
public:
    enum class Type { Event, Bank, Switch, State, Parameter };

    Type type = Type::Event;
    std::uint32_t id = 0;
};

/// Makes its object known to the sound engine: what is posted on the object sounds at its place.
class SoundSource : public Component {};

/// The ears. Its transform is where the player hears from.
class SoundListener : public Component {
public:
    /// The one in use, or null: the first that is active.
    static SoundListener* Current(Runtime& runtime);
};

/// Posts one event on its object, on request.
class SoundEmitter : public Component {
public:
    using Requires = Companions<SoundSource>;

    Field<std::uint32_t> eventId{this, "eventId"};
    /// Its id goes before eventId, unless it is 0.
    Field<std::shared_ptr<SoundProjectObject>> eventObject{this, "eventObject"};
    /// Raised when a sound that Post started is over or was stopped.
    Event<const SoundEnd&> onEndOfEvent{this, "onEndOfEvent"};

    PlayingId Post();
    /// Stops everything that Post started, without a fade.
    void Stop();
    /// Of the latest Post, 0 once that sound is over.
    PlayingId Playing() const { return _playing.empty() ? 0 : _playing.back(); }

private:
    std::vector<PlayingId> _playing;
    SoundEngine::Ended _onEnded;
};

}  // namespace Engine
