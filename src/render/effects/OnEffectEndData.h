#pragma once

#include <string>
#include <utility>

#include "engine/template/Event.h"

namespace Utility::Effect {

/// Who hears that an effect's time is over, and the path that he is told.
class OnEffectEndData {
public:
    using EffectEndEvent = Engine::Event<std::string>;
    using Callback = Engine::Callback<void(const std::string& path)>;

    /// Without a callback, a short effect is not recycled at its end: it repeats.
    OnEffectEndData(Callback callback, std::string path)
        : _hasCallback(callback), _callback(std::move(callback)), _path(std::move(path)) {}
    /// For an event that the owner declares.
    OnEffectEndData(const Engine::Tracked& owner, EffectEndEvent& event, std::string path)
        : OnEffectEndData({&owner,
                           [&event](const std::string& ended) {
                               if (!event.Empty()) event.Raise(ended);
                           }},
                          std::move(path)) {}

    /// Answers whether it was made with a callback, even if its owner is gone by now.
    bool Invoke() const {
        _callback(_path);
        return _hasCallback;
    }

private:
    bool _hasCallback;
    Callback _callback;
    std::string _path;
};

}  // namespace Utility::Effect
