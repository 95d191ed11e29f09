/*
 * Measures one trip of an event through the bus, from its allocation to its delivery to 1, 8 or
 * 100 listeners. The driver does nothing when asked to start processing, so each pass runs the
 * queue itself with ExecuteProcess.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/Allocations.h"
#include "engine/loop/Runtime.h"
#include "events/bus/EventSystem.h"

namespace CommonUtility::EventSystem {
namespace {

class Tick : public EventBase<Tick> {
public:
    int Number = 0;
    static Counted<Tick> Allocate(int number) {
        auto event = EventBase::Allocate();
        event->Number = number;
        return event;
    }
};

struct Counter : Engine::Tracked {
    std::int64_t sum = 0;
    void OnTick(const Tick& tick) { sum += tick.Number; }
};

struct Driver : IEventExecuteEntry {
    void StartProcessEvent() override {}
};

void QueueAndDeliver(benchmark::State& state) {
    const Engine::Runtime runtime;
    const auto bus = EventSystem::Allocate();
    Driver driver;
    bus->SetExecuteEntry(&driver);
    std::vector<Counter> counters(std::size_t(state.range(0)));
    // The bus is given the address of each counter, so the vector must have its final size by now;
    // growing it later would move the counters.
    for (Counter& counter : counters) bus->RegisterListenerWithObject(&Counter::OnTick, &counter);
    const auto deliver = [&] {
        bus->SendEvent(Tick::Allocate(1));
        bus->ExecuteProcess();
    };
    // One delivery ahead of the count and the loop keeps first-use work out of both.
    deliver();
    const CountAllocations count(state);
    for (auto _ : state) deliver();
    benchmark::DoNotOptimize(counters);
}
BENCHMARK(QueueAndDeliver)->Arg(1)->Arg(8)->Arg(100);

}  // namespace
}  // namespace CommonUtility::EventSystem
