/*
 * Looks up an event's id by its name at run time, from the same list that makes the constants of
 * EVENTS.
 */
#include "services/audio/SoundIds.h"

#include <string>
#include <unordered_map>

#include "engine/assets/AssetNames.h"

namespace SoundIds {

std::optional<std::uint32_t> EVENTS::Find(std::string_view name) {
    // Built once, at the first call; keys and the wanted name are both lowered.
    static const std::unordered_map<std::string, std::uint32_t> events{
#define SOUND_EVENT(name) {Engine::LowerCase(#name), name},
#include "services/audio/SoundEvents.def"
#undef SOUND_EVENT
    };
    const auto found = events.find(Engine::LowerCase(name));
    return found == events.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace SoundIds
