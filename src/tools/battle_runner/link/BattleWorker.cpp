/*
 * Hands battles to one computing thread and collects the results, with both lists under one lock.
 * Add queues an input, Work computes the front one while the lock is released, and TakeFinished
 * empties the list of results.
 */
#include "tools/battle_runner/link/BattleWorker.h"

namespace BattleRunnerModule {

BattleWorker::BattleWorker(std::function<Output(const ExecuteBundleInput&)> compute)
    : _compute(std::move(compute)), _thread([this] { Work(); }) {}

BattleWorker::~BattleWorker() {
    {
        const std::lock_guard guard(_lock);
        _isEnding = true;
    }
    _changed.notify_all();
    _thread.join();
}

void BattleWorker::Add(Input battle) {
    const std::lock_guard guard(_lock);
    _waiting.push_back(std::move(battle));
    _changed.notify_all();
}

std::vector<BattleWorker::Battle> BattleWorker::TakeFinished() {
    const std::lock_guard guard(_lock);
    return std::exchange(_finished, {});
}

std::size_t BattleWorker::OpenBattles() const {
    const std::lock_guard guard(_lock);
    return _waiting.size() + _finished.size();
}

void BattleWorker::Work() {
    for (std::unique_lock lock(_lock);;) {
        _changed.wait(lock, [this] { return _isEnding || !_waiting.empty(); });
        if (_isEnding) return;
        const Input input = _waiting.front();
        lock.unlock();
        Output output = _compute(*input);
        lock.lock();
        // The input stays at the front while it is computed, so OpenBattles counts it throughout;
        // it changes lists under one hold of the lock.
        _waiting.pop_front();
        _finished.push_back({input, std::move(output)});
    }
}

}  // namespace BattleRunnerModule
