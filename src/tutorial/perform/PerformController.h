#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"

namespace TableManager {
class TeachSetting;
}

namespace Utility::Newbie {

class PerformGroup;

/// Plays one lesson at a time, with the player's input paused, and queues those that are asked for meanwhile.
class PerformController : public Engine::Component {
public:
    /// Of those who wait for the end of a lesson. Each is called once, also when the lesson fails or is refused later.
    using Callbacks = std::vector<Engine::Callback<void()>>;

    /// A lesson that runs or waits already is not played again; the callbacks then wait for that one.
    void PlayPerform(const TableManager::TeachSetting& teachSetting, Callbacks onPerformEnd = {});
    /// Breaks the lesson off, forgets the queue and gives the input back. No step is released and nobody is called: the
    /// callbacks go to the caller.
    Callbacks Dispose();

    bool IsBusy() const { return _current.has_value(); }
    /// -1 while none runs.
    int CurTeachId() const { return _current ? _current->teachId : -1; }
    /// Among those that wait.
    bool ContainsTeach(int teachId) const;
    /// Stays after Dispose, until the next lesson begins.
    const std::shared_ptr<PerformGroup>& CurPerformGroup() const { return _curPerformGroup; }

private:
    struct Request {
        int teachId;
        Callbacks onPerformEnd;
    };

    Engine::Routine Play(const TableManager::TeachSetting& teach);
    Engine::Routine PlayGroups(int performId);
    void Finish(const TableManager::TeachSetting& teach);
    Callbacks BreakOff();
    void CallBack(const Callbacks& callbacks);

    std::optional<Request> _current;
    std::deque<Request> _queue;
    std::shared_ptr<PerformGroup> _curPerformGroup;
    int _breakCount = 0;  ///< how often a lesson was broken off
};

}  // namespace Utility::Newbie
