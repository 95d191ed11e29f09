/*
 * Gives tests a world in which flags can be made, drawn over a few frames and read back from the
 * shared texture.
 */
#pragma once

#include "alliance/flags/FlagManager.h"
#include "engine/TestWorld.h"
#include "engine/render/Picture.h"
#include "events/bus/EventSystemEntry.h"
#include "protocol/messages/Records.h"
#include "tables/ContentTables.h"

/// The game's own pictures of flags, loaded once Settle has run.
struct FlagWorld : TableManager::ContentTables, Engine::TestWorld {
    // The bases are constructed first, so the tables and the world exist before the event system
    // starts.
    FlagWorld() { EventSystemEntry::Instance(); }

    static FlagManager& Flags() { return *FlagManager::Instance(); }
    static std::shared_ptr<Wire::GuildFlag> Flag(int guildId, int hue, int shape = 201, int logo = 301) {
        const auto flag = std::make_shared<Wire::GuildFlag>();
        flag->packGuildId = guildId;
        flag->flagShape = shape;
        flag->flagPattern = logo;
        flag->flagColor = hue;
        return flag;
    }
    static const Engine::Texture& Atlas() { return *Flags().SharedMaterial()->GetTexture("_MainTex"); }
    static Engine::Texture SlotAt(Engine::Vector2 offset) {
        // Offsets are fractions of a texture 1024 pixels wide, so 0.125 becomes pixel 128, the
        // start of the second slot.
        return Engine::Crop(Atlas(), int(offset.x * 1024), int(offset.y * 1024), 128, 128);
    }
    void Settle() {
        // The manager is created before the first frame, so that it can use all ten to load its
        // pictures.
        Flags();
        for (int frame = 0; frame < 10; ++frame) Step();
    }
};
