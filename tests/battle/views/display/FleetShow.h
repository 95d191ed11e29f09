/*
 * Sets up ships of the display AI for tests: Add creates a ship's mind and joins it to a Ship that
 * stores the positions and directions it is given and writes sinking, firing and burning into a
 * shared journal. Sail then drives all minds in frames of a thirtieth of a second. The hit time of
 * shots can be set by the test.
 */
#pragma once

#include <algorithm>
#include <deque>
#include <string>
#include <vector>

#include "battle/views/display/ShiAIManager.h"
#include "engine/TestWorld.h"

namespace AISystem {

/// Ships of the show on an empty sea, with a journal of what is seen of them.
struct FleetShow : Engine::TestWorld {
    struct Ship : IDisplay, Engine::Tracked {
        FleetShow& show;
        std::string name;
        ShipAI* mind = nullptr;
        Engine::Vector2 position, direction{0, 1};
        float height = 1;
        bool isGone = false;

        Ship(FleetShow& itsShow, std::string itsName) : show(itsShow), name(std::move(itsName)) {}

        void SetPosition(Engine::Vector2 there) override { position = there; }
        void SetDirection(Engine::Vector2 ahead) override { direction = ahead; }
        void Broken() override {
            isGone = true;
            show.Note(name + " sinks");
        }
        void SetHeightRatio(float ratio) override { height = ratio; }
        // The returned time is how long the shot takes to hit.
        float StartWeapon(ShipAI& targetAI) override {
            show.Note(name + " fires at " + show.ShipOf(targetAI).name);
            return show.hitTime;
        }
        void SetBurnEffectState(bool) override { show.Note(name + " burns"); }
    };

    struct Sea : IRVOParameter, Engine::Tracked {
        float GetNeighborDistance() const override { return 600; }
        int GetMaxNeighbors() const override { return 10; }
        float GetTimeHorizon() const override { return 10; }
    };

    FleetShow() {
        // The parameters are in place before the manager is initialized.
        ShipAI::RVOParameterInterface() = sea;
        minds.Initialize();
    }

    Ship& Add(std::string name, ShipAIInitData data) {
        // A deque does not move its elements when it grows at the end, so the pointer given to the
        // mind and the returned reference stay valid.
        Ship& ship = ships.emplace_back(*this, std::move(name));
        ship.mind = minds.CreateShipAI(data);
        ship.mind->DisplayInterface = &ship;
        // The mind was created before it had a display, so the starting place and direction are
        // copied by hand.
        ship.position = data.Position;
        ship.direction = data.Direction;
        return ship;
    }
    Ship& ShipOf(const ShipAI& mind) {
        // There is no check for a miss, so the mind must belong to a ship added here.
        return *std::ranges::find_if(ships, [&](const Ship& ship) { return ship.mind == &mind; });
    }

    void Sail(double seconds) {
        // Half a frame is taken off so that rounding in the sum cannot add or lose an update: one
        // second from zero gives exactly 30.
        for (const double end = now + seconds - FrameTime / 2; now < end; now += FrameTime) minds.Update(FrameTime);
    }
    void Note(const std::string& line) { journal.push_back(line); }

    static constexpr float FrameTime = 1.0f / 30;
    Sea sea;
    std::deque<Ship> ships;
    std::vector<std::string> journal;
    float hitTime = 1;  ///< of every shot, in seconds
    double now = 0;
    ShiAIManager& minds = ShiAIManager::Instance();
};

}  // namespace AISystem
