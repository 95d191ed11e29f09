#pragma once

#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <span>
#include <string>

#include "core/types/Format.h"
#include "engine/device/Files.h"

inline void Require(bool condition) {
    if (!condition) std::abort();
}

inline std::string_view AsText(const std::uint8_t* data, std::size_t size) {
    return {reinterpret_cast<const char*>(data), size};
}

/// Puts sound inputs to start from into the folder of the corpus, if the command line names one.
inline void SowCorpus(std::span<char*> arguments, std::span<const std::string> seeds) {
    for (const std::filesystem::path folder : arguments.subspan(1)) {
        if (!is_directory(folder)) continue;
        for (std::size_t index = 0; index < seeds.size(); ++index)
            Engine::ReplaceFile(folder / Core::Format("seed-{0}", index), seeds[index]);
    }
}
