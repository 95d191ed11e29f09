/*
 * Sets up a test world with the event system started and the quality level at Good, and offers
 * ways to change the level and to read templates from JSON.
 */
#pragma once

#include "engine/TestWorld.h"
#include "engine/device/StoredSettings.h"
#include "engine/render/Graphics.h"
#include "engine/template/Template.h"
#include "events/bus/EventSystemEntry.h"
#include "services/settings/GameConfig.h"

struct EnvironmentWorld : Engine::TestWorld {
    EnvironmentWorld() {
        EventSystemEntry::Instance()->Initialize();
        SetLevel(GameConfig::QuilityLevel::Good);
    }

    void SetLevel(GameConfig::QuilityLevel level) {
        /* Store the level first, as Initialize takes no argument and is run again to pick it up. */
        Service<Engine::StoredSettings>().Set(GameConfig::CurrentQualityKey, int(level));
        GameConfig::Initialize();
    }
    std::shared_ptr<Engine::Template> Read(std::string_view json) {
        return Service<Engine::Templates>().Read(json, "test");
    }

    Engine::RenderSettings& settings = Service<Engine::Graphics>().settings;
};
