#pragma once

#include <filesystem>
#include <span>
#include <string>

#include "tools/pictures/Studio.h"

/// Writes the pictures of the scenery into a folder, a chapter at a time.
class Album {
public:
    struct Chapter {
        std::string_view name, content;
        void (Album::*write)();
    };
    static std::span<const Chapter> Chapters();

    /// The level is that of all pictures which do not compare levels.
    Album(Engine::Runtime& runtime, std::filesystem::path folder, GameConfig::QuilityLevel level);

    /// Of a model or another template, by its path in the content: an effect as a strip over time, anything else as one
    /// picture.
    void WriteTemplate(const std::string& path);

private:
    void WriteShows();
    void WriteLevels();
    void WriteSceneTypes();
    void WritePasses();
    void WriteShips();
    void WriteEffects();

    /// Draws a scene that has its own camera, once its smoke and its wakes have grown.
    void WriteShow(const std::string& name, const std::string& path, EnvionmentSceneType scene,
                   GameConfig::QuilityLevel level);
    /// Nine moments of an effect, row by row. One with a trail travels, and a lasting one of battles gets a ship.
    void WriteStrip(const std::string& path);
    void Write(const std::string& name, const Engine::Texture& picture) const;

    Engine::Runtime& _runtime;
    Studio _studio;
    std::filesystem::path _folder;
    GameConfig::QuilityLevel _level;
};
