#pragma once

#include "app/subsystems/TestSubsystems.h"
#include "items/ItemWindowClient.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/world/Target.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/MapNotices.h"
#include "world/map/TileTapInitData.h"
#include "world/sync/WorldMapSystem.h"

namespace Standin {

/// A player who opens the windows of places on the map. Ann lives there too.
class TileWindowsClient : public ItemWindowClient {
protected:
    void SetUp() override {
        ProfileOf(Ann()).Name = "Ann";
        ItemWindowClient::SetUp();
        Map().SetViewPort(500, 700);
    }

    Player& Ann() { return server.PlayerOf(78); }
    static std::string SelfName() { return Get<PlayerSystem>().PlayerName().Value(); }
    static MapInfo& Map() { return Get<WorldMapSystem>().WorldMapInfo(); }

    /// Answers its id.
    int FoundOwnAlliance() {
        FoundAlliance(OnServer(), "Gulls", "GUL");
        Reconnect();
        Map().SetViewPort(500, 700);
        return AllianceIdOf(OnServer());
    }
    /// With the label of the thing on the map, which does not matter here.
    const Engine::SceneObject& OpenTile(UIName window, TileInfo* tile) {
        const auto tapped = std::make_shared<TileTapInitData>();
        tapped->tappedTileInfo = tile;
        return Open(window, tapped);
    }
    /// A window that this test only wants to see opened, or that is not built yet.
    Utility::UI::UIRootHandler& StandIn(UIName name) {
        const std::string lines = Core::Format("Screen +UIRootHandler UIRootHandler.UIKey=\"{0}\"", name);
        auto& window =
            *world.Service<Engine::Templates>().Read(lines, "test")->Instantiate().Get<Utility::UI::UIRootHandler>();
        window.DestroyUI();
        return window;
    }
    /// A troop of the player, with destroyers.
    static auto TroopAt(const TileInfo& place, ETroopType type, ETroopStatus status, int ships) {
        const auto troop = std::make_shared<Wire::TroopInfo>();
        troop->id = 5;
        troop->type = int(type);
        troop->status = int(status);
        troop->destination = MapNotices::Point(place.X(), place.Y(), place.AreaObjId);
        troop->member = std::make_shared<Wire::TroopMemberInfo>();
        auto& stack = *troop->member->fleet.emplace_back(std::make_shared<Wire::ShipInfo>());
        stack.nShipId = 201;
        stack.nCount = ships;
        return troop;
    }
    /// Has a troop of the player arrive there, and answers what he sends about his troops when he does this.
    static std::vector<EMsgType> OrdersTo(ETroopType type, const TileInfo& place, const std::function<void()>& act) {
        auto& fleets = Get<FleetSystem>();
        fleets.TroopGroupInst().UpdateTroop(5, *TroopAt(place, type, ETroopStatus::eARRIVED, 1));
        Subsystems::TestManager outbox;
        fleets.SetUsedSystem(&outbox);
        act();
        fleets.SetUsedSystem(nullptr);
        return outbox.sent;
    }
    static bool IsShown(UIName name) { return AllWindows().IsSettingExist(name) && AllWindows().IsShow(name); }
    static bool IsSeen(const Engine::SceneObject& root, std::string_view name) {
        return Find<Engine::Transform>(root, name).GetObject().IsActive();
    }
    /// The texts of the buttons that the player sees, except those with a symbol alone.
    std::vector<std::string> Buttons(const Engine::SceneObject& window) {
        world.Step(0.1);
        std::vector<std::string> texts;
        for (const auto* const button : window.GetAllInChildren<Engine::Button>())
            if (const auto* const text = button->GetObject().template GetInChildren<Engine::Text>())
                texts.push_back(text->GetText());
        return texts;
    }
    void TapText(const Engine::SceneObject& window, std::string_view text) {
        for (auto* const button : window.GetAllInChildren<Engine::Button>()) {
            const auto* const label = button->GetObject().GetInChildren<Engine::Text>();
            if (!label || label->GetText() != text) continue;
            button->Press();
            return Settle();
        }
        ADD_FAILURE() << "there is no button " << text;
    }
};

}  // namespace Standin
