#pragma once

#include "alliance/system/GuildSystem.h"
#include "app/commands/PmCmdEvent.h"
#include "base/model/PortClient.h"
#include "protocol/messages/Alliance.h"
#include "tools/standin/OwnClient.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "ui/hints/HintManager.h"

namespace Standin {

/// The player at home and a mate of his with a client of his own. Hints are dropped.
class AllianceClient : public PortClient {
protected:
    static constexpr std::uint64_t MateAccount = 78;

    AllianceClient() {
        HintManager::Instance()->lockShow = true;
        mate.bus->RegisterListener<PmCmdEvent>([this] { ++_echoes; });
        world.AddStep(Engine::Stage::Clocks, [this] { mate.Update(); });
    }

    static GuildSystem& Guild() { return Get<GuildSystem>(); }
    GuildSystem& MateGuild() const { return mate.Get<GuildSystem>(); }
    Player& MateOnServer() { return server.PlayerOf(MateAccount); }

    void LogInBoth() {
        LogIn();
        mate.Login(LoginOf(MateAccount));
        SettleBoth();
    }
    /// The player leads it, and the mate has the lowest position.
    Alliance& LogInAsAlliance() {
        Alliance& alliance = FoundAlliance(OnServer(), "Gulls", "GUL");
        AdmitToAlliance(alliance, MateOnServer());
        LogInBoth();
        return alliance;
    }
    /// Answers come in order, so the mate has heard all once he has the echo of one more command.
    void SettleBoth() {
        for (int round = 0; round < 3; ++round) {
            ASSERT_TRUE(world.PumpUntil([this] { return mate.IsAllSystemReady(); }));
            const int echoes = _echoes;
            mate.Get<PmSystem>().ProcessCommand("pm addattr diamond 1");
            ASSERT_TRUE(world.PumpUntil([&] { return _echoes > echoes; }));
            Settle();
        }
    }
    /// Like Record, on the mate's bus.
    template <class Event>
    const std::vector<int>& RecordOfMate(std::function<int(Event&)> read = [](Event&) { return 0; }) {
        const auto list = std::make_shared<std::vector<int>>();
        mate.bus->RegisterListener<Event>([list, read](Event& event) { list->push_back(read(event)); });
        return *list;
    }

    OwnClient mate{MakeSubsystems()};

private:
    int _echoes = 0;
};

}  // namespace Standin
