/*
 * Builds a world in which a post manager captures a main camera, and lets tests read what a frame
 * orders from the graphics device. The constructor fixes the device first, then the events, then
 * the manager, and names the target camera last. Tests afterwards call Record, which runs one
 * frame and picks out the orders of the wanted type.
 */
#pragma once

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/render/Graphics.h"
#include "engine/render/GraphicsRecorder.h"
#include "engine/view/Camera.h"
#include "events/bus/EventSystemEntry.h"
#include "render/camera/CameraEventHandler.h"
#include "render/post/PostRenderManager.h"
#include "render/post/RenderSystem.h"

/// A world whose main camera is captured.
struct PostWorld : Engine::TestWorld {
    // The shader level and the screen size are set before the manager is initialized, as its
    // textures depend on them. The reference members below are already bound when this body runs.
    explicit PostWorld(int width = 64, int height = 32, int shaderLevel = 50) {
        Service<Engine::Device>().facts.shaderLevel = shaderLevel;
        Service<Engine::Device>().screen.Resize(width, height);
        EventSystemEntry::Instance()->Initialize();
        manager.Initialize(width, height);
        RenderSystem::ChangeMainCamera(&camera);
    }

    static Engine::Camera& MakeCamera() {
        auto& object = Engine::SceneObject::Create("Camera");
        object.Add<CameraEventHandler>();
        return object.Add<Engine::Camera>();
    }
    template <class T>
    static T& Make() {
        return Engine::SceneObject::Create("Object").Add<T>();
    }
    template <class T>
    std::shared_ptr<T> Load(const std::string& path) {
        return Engine::AssetAt<T>("Assets/PublicAssets/Env/" + path);
    }

    /// Runs a frame and answers its orders of one kind.
    template <class Order>
    std::vector<Order> Record() {
        // The cast is unchecked and relies on the test world using a recording device.
        auto& recorder = static_cast<Engine::GraphicsRecorder&>(graphics.Device());
        recorder.SetRecording(true);
        Step();
        std::vector<Order> orders;
        // The orders are copied out before recording is turned off, so the answer does not depend
        // on the recorder afterwards.
        for (const Engine::GraphicsOrder& order : recorder.Orders())
            if (const Order* const wanted = std::get_if<Order>(&order)) orders.push_back(*wanted);
        recorder.SetRecording(false);
        return orders;
    }

    Engine::Graphics& graphics = Service<Engine::Graphics>();
    PostRenderManager& manager = *PostRenderManager::Instance();
    Engine::Camera& camera = MakeCamera();
};

/// How far two vectors are apart, in the component in which they differ most.
inline float Gap(const Engine::Vector4& a, const Engine::Vector4& b) {
    // For (1, 2, 3, 4) and (1, 5, 3, 3) the differences are 0, 3, 0 and 1, which makes 3.
    return std::max({std::abs(a.x - b.x), std::abs(a.y - b.y), std::abs(a.z - b.z), std::abs(a.w - b.w)});
}
