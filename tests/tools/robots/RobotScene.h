#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/GameApp.h"
#include "core/types/Format.h"
#include "engine/TestWorld.h"
#include "engine/object/Scene.h"
#include "protocol/codec/Codec.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "tables/ContentTables.h"
#include "tables/constants/ParameterSettings.h"
#include "tools/robots/core/RobotBehavior.h"
#include "tools/robots/core/RobotUnit.h"
#include "tools/robots/panel/RobotSettings.h"
#include "tools/robots/panel/RobotTestRoot.h"
#include "tools/standin/Settle.h"

/// The robots' scene with all switches off, and a stand-in server that is stepped in each frame.
class RobotScene : public testing::Test {
protected:
    static constexpr int FirstAccount = 1000;

    void SetUp() override {
        world.AddStep(Engine::Stage::Clocks, [this] { server.Step(); });
        // An encoded and decoded copy is kept, which stays valid whatever becomes of the request
        // after the call. The error code is ignored, so refused requests are recorded too.
        server.onResult = [this](const Protocol::Object& request, EErrorCode) {
            if (&request.Type() != &Wire::MSG_CL2GS_SERVER_TIME_REQUEST::Schema)
                requests.push_back(Protocol::Decode(request.Type(), Protocol::Encode(request)));
        };
        world.GetScenes().Load(RobotTestRoot::SceneName, Engine::LoadScene::Alone);
        ASSERT_TRUE(world.PumpUntil([] { return GameApp::IsInitialized(); }))
            << testing::PrintToString(world.complaints);
        world.Skip(0.1);
        RobotConfig config;
        // Only the login part is replaced; the other members keep the defaults of a new
        // RobotConfig. The port is asked from the server, as it is not fixed here.
        static_cast<RobotLoginSetting&>(config) = {
            "127.0.0.1", std::to_string(server.PortNumber()), 0, 1, 1, FirstAccount, 1};
        Settings().ImportData(config);
    }

    RobotTestRoot& Root() { return *world.GetScenes().FindFirst<RobotTestRoot>(); }
    RobotSettings& Settings() { return *Root().settings; }
    template <class Control>
    Control& Find(std::string_view name) {
        return *world.GetScenes().FindObject(name)->Get<Control>();
    }
    RobotUnit& Robot(std::size_t index = 0) { return *Root().targets().at(index); }
    template <class System>
    System& Get(std::size_t index = 0) {
        // The robot must have a manager by now, as the pointer is followed unchecked.
        return SubsystemOf<System>(*Robot(index).Manager());
    }
    // Index and account match only while accounts rise by one, as after LogIn: index 1 is account
    // 1001.
    Standin::Player& OnServer(int index = 0) { return server.PlayerOf(std::uint64_t(FirstAccount + index)); }

    /// A batch, of which all are in and have heard all answers.
    void LogIn(std::size_t count = 1) {
        Find<Engine::InputField>("countInput").SetText(std::to_string(count));
        Find<Engine::Button>("createButton").Press();
        // The total is compared, so robots left over from an earlier batch must be gone before the
        // next LogIn, or this waits in vain.
        ASSERT_TRUE(world.PumpUntil([&] {
            return Root().targets().size() == count && std::ranges::all_of(Root().targets(), &RobotUnit::connected);
        })) << testing::PrintToString(world.complaints);
        Settle();
    }
    /// Twice round, since one robot's request may make another ask.
    void Settle() {
        for (int round = 0; round < 2; ++round)
            for (std::size_t index = 0; index < Root().targets().size(); ++index)
                Standin::Settle(world, server, [&] { return Robot(index).Manager(); });
    }
    /// By the clock, since a busy machine needs more time to settle.
    void Pass(double seconds) {
        const auto end = world.GetClock().SinceStart() + std::chrono::duration<double>(seconds);
        // The time is checked before a step, so the wait may overshoot by 0.25 seconds and
        // whatever Settle takes.
        while (world.GetClock().SinceStart() < end) {
            world.Step(0.25);
            server.Wait(std::chrono::milliseconds(2));
            Settle();
        }
    }
    void Command(const std::string& line) {
        Root().OnPmCommand(line);
        Settle();
    }
    /// One attempt of the module for a robot; the server has heard of it.
    template <class Module>
    bool Attempt(float passedTime = 0, std::size_t index = 0) {
        // Being a member, the context outlives this call; the next attempt overwrites it.
        context = {.manager = Robot(index).Manager(),
                   .setting = &Settings(),
                   .passedTime = passedTime,
                   .pSetting = &TableManager::ParameterSettings::SingleSetting()};
        requests.clear();
        const bool hasActed = Module::Allocate()->InitModule(context);
        Settle();
        return hasActed;
    }
    /// Of this type, since the last attempt began.
    template <class Request>
    std::vector<const Request*> Sent() const {
        // The pointers belong to the recorded requests and dangle once the next attempt clears
        // them.
        std::vector<const Request*> found;
        for (const auto& request : requests)
            if (const auto* const match = dynamic_cast<const Request*>(request.get())) found.push_back(match);
        return found;
    }

    // Members are destroyed from the bottom up: the world, whose steps call the server, must go
    // before the server, and the tables go last.
    TableManager::ContentTables tables;
    std::vector<std::shared_ptr<Protocol::Object>> requests;
    RobotModuleConfig context;
    Standin::Server server{{}};
    Engine::TestWorld world;
};
