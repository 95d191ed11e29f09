/*
 * Compares a plain method call with one that passes a hook for scripts, first with nothing in its
 * place and then replaced by a script function. Both methods do the same sum, so the differences
 * come from the hook.
 */
#include <benchmark/benchmark.h>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/script/ScriptEngine.h"

namespace Engine {
namespace {

struct Gauge : Tracked {
    // Without the attribute the call could be folded into the loop, and there would be no call
    // left to compare.
    [[gnu::noinline]] int Plain(int amount) { return total += amount; }
    [[gnu::noinline]] int Add(int amount) {
        HOTFIX(Add, amount);
        return total += amount;
    }
    int total = 0;
};

void CallWithoutHook(benchmark::State& state) {
    Gauge gauge;
    for (auto _ : state) benchmark::DoNotOptimize(gauge.Plain(1));
}
BENCHMARK(CallWithoutHook);

void CallUnreplaced(benchmark::State& state) {
    Gauge gauge;
    for (auto _ : state) benchmark::DoNotOptimize(gauge.Add(1));
}
BENCHMARK(CallUnreplaced);

void CallReplacedBy(benchmark::State& state, const char* function) {
    Runtime runtime(Clock::Mode::Stepped);
    // The function's source text is pasted in as the last argument of the script's Replace call.
    runtime.Service<ScriptEngine>().Run(std::string("Replace('Gauge', 'Add', ") + function + ")", "benchmark");
    Gauge gauge;
    for (int calls = 0; auto _ : state) {
        benchmark::DoNotOptimize(gauge.Add(1));
        // A frame runs after every 1,000 calls, and its time is shared among them.
        if (++calls % 1000 == 0) runtime.RunFrame();
    }
}
BENCHMARK_CAPTURE(CallReplacedBy, Function, "function(original, self, amount) return amount end");
BENCHMARK_CAPTURE(CallReplacedBy, FunctionWithOriginal,
                  "function(original, self, amount) return original(self, amount) end");

}  // namespace
}  // namespace Engine
