/*
 * Opens a workshop scene in a test world and offers the steps a test needs: to wait, to let time
 * pass, to tap a place and to find a component. The constructor sets up content, screen, input,
 * events and texts before it opens the scene, because the scene may use them as soon as it loads.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/view/Cameras.h"
#include "events/bus/EventSystemEntry.h"
#include "services/localisation/LocalizationManager.h"
#include "startup/APPEntry.h"
#include "tables/TestTables.h"
#include "tools/workshop/LinkAllBut.h"

/// The scenes of the workshop, as its program opens them.
class DeveloperScene : public TableManager::TestTables, public Engine::TestWorld {
public:
    /// The content may lack a file, or have another text in its place.
    explicit DeveloperScene(const std::string& scene, const std::filesystem::path& missing = {},
                            const std::string& instead = {}) {
        if (!missing.empty()) {
            // A reference, so the assignment below redirects the service itself. The links must be
            // made first, while it still names the real content.
            std::filesystem::path& content = Service<Engine::Folders>().content;
            LinkAllBut(missing, content, folder.path / "content");
            content = folder.path / "content";
            // The missing file was not linked, so this writes a new file in the copy and does not
            // reach the real one through a link.
            if (!instead.empty()) folder.Write(("content" / missing).string(), instead);
        }
        Service<Engine::Device>().screen.Resize(1280, 720);
        Service<Engine::Input>();
        EventSystemEntry::Instance()->Initialize();
        Localization::LocalizationManager::LoadCustomResource("English", {});
        GetScenes().Define("Nothing", [](Engine::Scene&) {});
        Open(scene);
    }

    void Open(const std::string& scene) {
        const auto load = GetScenes().Load(scene, Engine::LoadScene::Alone);
        // The load is carried out in this frame, and its error can be read only afterwards.
        Step();
        ASSERT_EQ(load->error, "");
        APPEntry::Initialize();
    }
    void Leave() {
        GetScenes().Load("Nothing", Engine::LoadScene::Alone);
        Step();
        Step();
    }
    bool Until(const std::function<bool()>& isOver, double seconds = 60) {
        // Counts game time, not real time: 60 seconds are about 1,200 frames of 0.05.
        for (double waited = 0; waited < seconds && !isOver(); waited += 0.05) Step(0.05);
        return isOver();
    }
    void Pass(double seconds) { Skip(seconds, 0.05); }
    /// Touches the screen where the camera shows this place.
    void Tap(const Engine::Vector3& place) {
        const Engine::Vector2 point(Service<Engine::Cameras>().Main()->WorldToScreenPoint(place));
        auto& input = Service<Engine::Input>();
        input.TouchDown(0, point);
        // Down and up fall into separate frames, so that the input sees a touch begin and end.
        Step(0.02);
        input.TouchUp(0, point);
        Step(0.02);
    }
    template <class T>
    T& The() {
        if (T* const found = GetScenes().FindFirst<T>()) return *found;
        throw std::runtime_error("The scene has none");
    }
};
