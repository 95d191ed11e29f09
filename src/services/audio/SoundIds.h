/*
 * Turns the names of the sound project into constants that the compiler computes, grouped in
 * structs by the kind of object. SOUND_OBJECT makes the constant's name and the hashed text from
 * one word, so the two cannot drift apart; it is undefined at the end of the header. The events
 * come from a list that is included here and again for the lookup by name.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/device/Sound.h"

// The objects of the sound project by name. An object's id follows from its name alone.

#define SOUND_OBJECT(name) static constexpr std::uint32_t name = Engine::SoundIdOf(#name)

namespace SoundIds {

struct EVENTS {
// Defined just for this include; the lookup table gives the same macro another meaning.
#define SOUND_EVENT(name) SOUND_OBJECT(name);
#include "services/audio/SoundEvents.def"
#undef SOUND_EVENT

    /// The event that a table names, in any case of letters.
    static std::optional<std::uint32_t> Find(std::string_view name);
};

struct BANKS {
    // Stands for a constant INIT with the value SoundIdOf("INIT").
    SOUND_OBJECT(INIT);
    SOUND_OBJECT(CITY_DOCK_BM);
    SOUND_OBJECT(FIRSTBANK);
    SOUND_OBJECT(GENERAL);
    SOUND_OBJECT(GUIDE);
    SOUND_OBJECT(MUSIC);
    SOUND_OBJECT(PVP_PVE);
    SOUND_OBJECT(VOICE_CAPTAIN);
    SOUND_OBJECT(VOICE_DIALOG);
};

struct BUSSES {
    SOUND_OBJECT(BM);
    SOUND_OBJECT(CUTSCENE);
    SOUND_OBJECT(DOCK_SFX);
    SOUND_OBJECT(MASTER);
    // Written out, because a name with spaces cannot be an identifier.
    static constexpr std::uint32_t MASTER_AUDIO_BUS = Engine::SoundIdOf("Master Audio Bus");
    // Equal in value to BANKS::MUSIC, as the id depends on the name alone; the struct tells which
    // kind is meant.
    SOUND_OBJECT(MUSIC);
    SOUND_OBJECT(MUSIC_BM);
    SOUND_OBJECT(MUSIC_CITY);
    SOUND_OBJECT(MUSIC_LOOP);
    SOUND_OBJECT(MUSIC_PVP);
    SOUND_OBJECT(NEWBIE_MOV);
    SOUND_OBJECT(PVE);
    SOUND_OBJECT(PVE_SKILL);
    SOUND_OBJECT(SFX);
    SOUND_OBJECT(UI_BATTLE_VICTORY);
    SOUND_OBJECT(VOICE);
    SOUND_OBJECT(VOICE_CAPTAIN);
    SOUND_OBJECT(VOICE_DIALOG);
    SOUND_OBJECT(WAIT);
};

struct GAME_PARAMETERS {
    SOUND_OBJECT(DOCK);
    SOUND_OBJECT(PVE_SKILL);
    SOUND_OBJECT(SS_AIR_FEAR);
    SOUND_OBJECT(SS_AIR_FREEFALL);
    SOUND_OBJECT(SS_AIR_FURY);
    SOUND_OBJECT(SS_AIR_MONTH);
    SOUND_OBJECT(SS_AIR_PRESENCE);
    SOUND_OBJECT(SS_AIR_RPM);
    SOUND_OBJECT(SS_AIR_SIZE);
    SOUND_OBJECT(SS_AIR_STORM);
    SOUND_OBJECT(SS_AIR_TIMEOFDAY);
    SOUND_OBJECT(SS_AIR_TURBULENCE);
};

struct STATES {
    struct BGM {
        // Written out, since the constant is called GROUP but the id must come from the group's
        // own name.
        static constexpr std::uint32_t GROUP = Engine::SoundIdOf("BGM");
        struct STATE {
            SOUND_OBJECT(BM);
            SOUND_OBJECT(CITY);
            SOUND_OBJECT(DOCK);
            SOUND_OBJECT(LOGIN);
            SOUND_OBJECT(LOOP);
            SOUND_OBJECT(PVP);
            SOUND_OBJECT(UI_BATTLE_LOSE);
            SOUND_OBJECT(UI_BATTLE_VICTORY);
            SOUND_OBJECT(UI_LOADING_SILENCE);
            SOUND_OBJECT(UI_NEWBIE00);
        };
    };
};

struct SWITCHES {
    struct MAINCHARACTER_VOICE {
        static constexpr std::uint32_t GROUP = Engine::SoundIdOf("MAINCHARACTER_VOICE");
        struct SWITCH {
            // The spelling is part of the id: correcting a name here would yield another number.
            SOUND_OBJECT(SWITCHMANVOICE);
            SOUND_OBJECT(SWITCHWOMENVOICE);
        };
    };
};

struct AUDIO_DEVICES {
    SOUND_OBJECT(COMMUNICATION);
    SOUND_OBJECT(NO_OUTPUT);
    SOUND_OBJECT(SYSTEM);
};

}  // namespace SoundIds

#undef SOUND_OBJECT
