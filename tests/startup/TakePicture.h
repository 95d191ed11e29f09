#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/TestWorld.h"
#include "engine/device/Files.h"
#include "engine/render/Graphics.h"
#include "engine/render/GraphicsRecorder.h"
#include "engine/render/Picture.h"
#include "engine/template/Operations.h"
#include "opengl/Offscreen.h"
#include "render/post/PostEffectColorGrading.h"

/// Draws what a client shows at this moment into the folder that BOWSPRIT_TOUR names; nothing without one. Only this
/// frame is drawn.
inline void TakePicture(Engine::TestWorld& world, const std::string& name) {
    const char* const folder = std::getenv("BOWSPRIT_TOUR");
    if (!folder) return;
    auto& graphics = world.Service<Engine::Graphics>();
    Engine::DrawOffscreen(world);
    // The table of the colours was drawn when nothing could draw it.
    for (auto* const grading : world.GetScenes().FindAll<PostEffectColorGrading>())
        Engine::Operations::Call(*grading, "BindLut");
    world.Step(0);
    Engine::ReplaceFile(std::filesystem::path(folder) / (name + ".png"),
                        EncodePng(graphics.ReadScreen(), Engine::PngColors::WithoutAlpha));
    graphics.SetDevice(std::make_unique<Engine::GraphicsRecorder>());
}
