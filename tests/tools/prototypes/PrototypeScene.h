/*
 * Loads a scene into a started world and works it with mouse and keys aimed at places in the
 * world. Load comes first, because pointing needs the scene's main camera and Find needs its
 * objects.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/view/Cameras.h"
#include "ui/windows/WindowWorld.h"

/// A developers' scene with its mouse and keys.
class PrototypeScene : public testing::Test {
protected:
    ~PrototypeScene() override { EXPECT_THAT(world.complaints, testing::IsEmpty()); }

    // A failed assertion leaves only this method; the calling test goes on.
    void Load(const std::string& name) {
        const auto load = world.GetScenes().Load(name, Engine::LoadScene::Alone);
        for (int frame = 0; frame < 3; ++frame) world.Step();
        ASSERT_TRUE(load->done);
        ASSERT_EQ(load->error, "");
    }
    // The scene must hold a T, as the result is dereferenced unchecked.
    template <class T>
    T& Find() {
        return *world.GetScenes().FindFirst<T>();
    }
    /// Where the camera sees this place.
    void Point(const Engine::Vector3& place) {
        input.MouseMove(Engine::Vector2(world.Service<Engine::Cameras>().Main()->WorldToScreenPoint(place)));
    }
    // The seconds are how long the button is held; CrowdGroup, for one, ignores a long press.
    void Click(const Engine::Vector3& place, double seconds = 0.1) {
        Point(place);
        input.MouseDown(Engine::PointerButton::Left);
        world.Skip(seconds);
        input.MouseUp(Engine::PointerButton::Left);
        world.Step();
    }
    void PressSpace() {
        input.KeyDown(Engine::Key::Space);
        world.Step();
        // The release gets a frame of its own, so that the next call is a new press.
        input.KeyUp(Engine::Key::Space);
        world.Step();
    }

    Utility::UI::StartedWorld world;
    Engine::Input& input = world.Service<Engine::Input>();
};
