#pragma once

#include "app/commands/PmCmdEvent.h"
#include "items/PromptedClient.h"
#include "social/Records.h"
#include "tools/standin/OwnClient.h"
#include "tools/standin/rules/alliance/Alliances.h"

namespace Standin {

using Social::Each;
using Social::Parsed;

/// Ann plays on the process's client and sees hints; Bob has a client of his own. Cid is away.
class TwoWriters : public PromptedClient {
protected:
    void SetUp() override {
        ProfileOf(Ann()).Name = "Ann";
        ProfileOf(Bob()).Name = "Bob";
        ProfileOf(Cid()).Name = "Cid";
        ASSERT_NO_FATAL_FAILURE(PromptedClient::SetUp());
        bob.bus->RegisterListener<PmCmdEvent>([this] { ++_echoes; });
        world.AddStep(Engine::Stage::Clocks, [this] { bob.Update(); });
        bob.Login(LoginOf(Account + 1));
        SettleBoth();
        Complaints();
        NewHint();
    }

    Player& Ann() { return OnServer(); }
    Player& Bob() { return server.PlayerOf(Account + 1); }
    Player& Cid() { return server.PlayerOf(Account + 2); }

    /// Answers come in order, so Bob has heard all once he has the echo of one more order.
    void SettleBoth() {
        for (int round = 0; round < 2; ++round) {
            Settle();
            ASSERT_TRUE(world.PumpUntil([this] { return bob.IsAllSystemReady(); }));
            const int heard = _echoes;
            bob.Get<PmSystem>().ProcessCommand("pm addattr diamond 1");
            ASSERT_TRUE(world.PumpUntil([&] { return _echoes > heard; }));
        }
        Settle();
    }
    template <class Event, class... Values>
    void AnnAsks(Values... values) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(Event::Allocate(values...));
        SettleBoth();
    }
    template <class Event, class... Values>
    void BobAsks(Values... values) {
        bob.bus->SendEvent(Event::Allocate(values...));
        SettleBoth();
    }
    /// Both connections break, and both clients come back.
    void CutBoth() {
        StayAWhile();
        const int connections = bob.connectionCount;
        server.Cut(Bob());
        Reconnect();
        EXPECT_TRUE(world.PumpUntil([&] { return bob.connectionCount > connections; }));
        SettleBoth();
    }
    /// Ann leads it, Bob is a plain member, and both have logged in since.
    int Ally() {
        Alliance& alliance = FoundAlliance(Ann(), "Gulls", "GUL");
        AdmitToAlliance(alliance, Bob());
        CutBoth();
        return alliance.Id();
    }
    /// Since the last call; empty without any.
    std::string NewHint() {
        const std::string hint = LastHint();
        HintManager::PushHintMessage("");
        return hint;
    }

    OwnClient bob{MakeSubsystems()};

private:
    int _echoes = 0;
};

}  // namespace Standin
