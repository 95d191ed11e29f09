/*
 * Times masking one random text by both methods of a trie that holds 10,000 random keywords. The
 * seed is fixed, so each run gets the same words and the same text.
 */
#include <benchmark/benchmark.h>

#include <random>

#include "core/text/Trie.h"

namespace {

/// Letters like those of the keyword tables: half of them Latin, half Chinese.
std::string RandomText(std::mt19937& random, int length) {
    std::string text;
    for (int i = 0; i < length; ++i) {
        if (random() % 2 == 0) {
            text += char('a' + random() % 26);
        } else {
            // Letters from 0x4E00 up to 0x59B7 all take three bytes in UTF-8; 0x4E00 itself
            // becomes E4 B8 80.
            const unsigned letter = 0x4E00 + random() % 3000;
            text += {char(0xE0 | letter >> 12), char(0x80 | (letter >> 6 & 0x3F)), char(0x80 | (letter & 0x3F))};
        }
    }
    return text;
}

void MaskWith10000Keywords(benchmark::State& state) {
    std::mt19937 random(1);
    Trie trie;
    // Keywords have 2 to 6 letters.
    for (int i = 0; i < 10'000; ++i) trie.AddWord(RandomText(random, 2 + int(random() % 5)));
    const std::string text = RandomText(random, int(state.range(0)));
    for (auto _ : state) {
        benchmark::DoNotOptimize(trie.PreciseProcess(text));
        benchmark::DoNotOptimize(trie.Process(text));
    }
}
BENCHMARK(MaskWith10000Keywords)->Arg(200)->Unit(benchmark::kMicrosecond);

}  // namespace
