#pragma once

#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "ui/windows/WindowWorld.h"
#include "world/fleets/TwoFleets.h"
#include "world/rallies/BattleRecords.h"

namespace Standin {

/// Ann and Bob are allies, and Ann looks at their battles.
class RallyScreen : public TwoFleets {
protected:
    void SetUp() override {
        TwoFleets::SetUp();
        Ally();
        const char* const json = R"({"components": {"Canvas": {}, "NotingWindow": {"UIKey": "FleetUI"}}})";
        world.Service<Engine::Templates>().Read(json, "test")->Instantiate();
        CloseFleetWindow();
    }

    static RallySystem& Rallies() { return Get<RallySystem>(); }

    /// A part of the kit on a screen of its own.
    template <class T>
    T& Make(const std::string& part) {
        const std::string lines = "Window \"\" close=none\n  " + part + " grow";
        Engine::SceneObject& screen = world.Service<Engine::Templates>().Read(lines, "test")->Instantiate();
        world.Step(0.1);
        return *screen.GetInChildren<T>(Engine::Inactive::Include);
    }
    /// The texts of the buttons that can be seen, except those with a symbol alone.
    std::vector<std::string> Buttons(const Engine::Component& view) {
        world.Step(0.1);
        std::vector<std::string> texts;
        for (const auto* const button : view.GetObject().GetAllInChildren<Engine::Button>())
            if (const auto* const text = button->GetObject().GetInChildren<Engine::Text>())
                texts.push_back(text->GetText());
        return texts;
    }
    /// Against Cid, for five minutes. Answers its id.
    int Call(RallySystem& leader) {
        leader.RequestCreateRally(300, FleetOf({{Battleship, 10}}).ToTroopMemberInfo(), CapitalOf(Cid()).Point());
        SettleBoth();
        return leader.RallySet().GetCanJoinAttackRallyData()->id;
    }

    /// On the server and the screen.
    void Pass(int seconds) {
        server.Jump(std::chrono::seconds(seconds));
        SettleBoth();
        Utility::Time::TimeManager::Instance()->SetServerTime(Ann().Now() + Utility::Time::WireTimeStart, 0, false);
        for (int step = 0; step < 10; ++step) world.Step(0.1);
    }

    static Utility::UI::UIManager& AllWindows() { return *Utility::UI::UIManager::Instance(); }
    static void CloseFleetWindow() { AllWindows().Hide(UIName::FleetUI); }
    /// What the fleet window was opened with; null while it is closed.
    template <class T>
    T* FleetOrder() {
        SettleBoth();
        if (!AllWindows().IsShow(UIName::FleetUI)) return nullptr;
        return Engine::DataAs<T>(AllWindows().GetUI(UIName::FleetUI)->InitData());
    }
};

}  // namespace Standin
