/*
 * Gives every running Playback its time from one shared list. StartClock sets the mark from which
 * time counts and joins the list, RunFrame passes on the time since that mark, and StopClock only
 * lowers a flag, after which the next sweep drops the entry.
 */
#include "engine/motion/Playback.h"

#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"

namespace Engine {

ENGINE_COMPONENT(Playback);

/// The components that play, in the order in which they began.
class Playbacks {
public:
    explicit Playbacks(Runtime& runtime) : _runtime(runtime) {
        runtime.AddStep(Stage::Motion, [this] { RunFrame(); });
    }

    void Join(Playback& playback) {
        if (!std::exchange(playback._listed, true)) _list.push_back(Ref<Playback>::Lasting(&playback));
    }

private:
    void RunFrame() {
        const double now = _runtime.Time().now;
        // Playbacks that join during the loop wait for the next frame. The loop goes by index
        // because joining may move the list's storage.
        const std::size_t present = _list.size();
        for (std::size_t i = 0; i < present; ++i) {
            Playback* const playback = _list[i].Get();
            if (!playback || !playback->_running) continue;
            const auto seconds = float(now - playback->_toldUntil);
            // Moved on before Advance, which may itself restart the clock or fail; no time is then
            // told twice.
            playback->_toldUntil = now;
            _runtime.Guard("an animation", [&] { playback->Advance(seconds); });
        }
        // Removal waits until the loop is over so that its indices hold. Clearing _listed lets a
        // later start join again.
        std::erase_if(_list, [](const Ref<Playback>& playback) {
            if (playback && playback->_running) return false;
            if (playback) playback->_listed = false;
            return true;
        });
    }

    Runtime& _runtime;
    std::vector<Ref<Playback>> _list;
};

void Playback::StartClock() {
    _running = true;
    _toldUntil = GetRuntime().Time().now;
    GetRuntime().Service<Playbacks>().Join(*this);
}

void Playback::StopClock() {
    _running = false;
}

}  // namespace Engine
