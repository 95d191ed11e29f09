/*
 * Gives tests of the port's windows a player who sees, reads and presses widgets by name. Entering
 * the port comes first; after that, actions such as Press, Agree and SetStock change something and
 * then play a short while, so that the next check sees the result. The readers take the state as
 * it is and wait for nothing. Stock and running jobs are changed on the server, and the client
 * learns of it during the time played.
 */
#pragma once

#include "base/scene/buildings/PortScene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/MessageIds.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "ui/TestWidget.h"
#include "ui/hints/HintItem.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/messages/MessageBoxManager.h"

/// A player in his port who works with the widgets of its windows.
class ScreenClient : public PortScene {
protected:
    static constexpr int HeadquartersSpace = 1, FarmSpace = 31;
    static constexpr int Food = 21, Metal = 22, Oil = 23, Uranium = 24, Gold = Standin::GoldItem;

    void SetUp() override {
        ASSERT_NO_FATAL_FAILURE(Enter());
        // Complaints from entering the port are dropped, so a test that expects none is judged by
        // its own steps.
        world.complaints.clear();
    }

    static Engine::SceneObject& Window(UIName name) { return Windows().GetUI(name)->GetObject(); }
    Engine::SceneObject& Await(UIName name) {
        // A fatal assertion cannot be used in a function that returns a value, so a window that
        // fails to appear within two seconds is recorded and the test goes on.
        EXPECT_TRUE(PlayUntil([name] { return Windows().IsShow(name); }, 2));
        PlayFor(0.2);
        return Window(name);
    }

    static bool IsSeen(const Engine::SceneObject& root, std::string_view name) {
        return Find<Engine::Transform>(root, name).GetObject().IsActive();
    }
    static bool IsUsable(const Engine::SceneObject& root, std::string_view name) {
        return IsSeen(root, name) && Find<Engine::Selectable>(root, name).IsInteractable();
    }
    static std::string TextOf(const Engine::SceneObject& root, std::string_view name) {
        return Find<Engine::TextGraphic>(root, name).GetText();
    }
    void Press(const Engine::SceneObject& root, std::string_view name) {
        // A press on a hidden or disabled button fails here, but the assertion ends only this
        // method and not the test that called it.
        ASSERT_TRUE(IsUsable(root, name)) << name;
        Find<Engine::Button>(root, name).Press();
        PlayFor(0.3);
    }
    /// The rows in sight, from the top.
    template <class Row>
    static std::vector<Engine::SceneObject*> RowsOf(const Engine::SceneObject& root) {
        std::vector<Engine::SceneObject*> rows;
        for (Row* const row : root.GetAllInChildren<Row>()) rows.push_back(&row->GetObject());
        // The greatest y is the top of the screen, hence the descending order. The sort is not
        // stable, so rows at equal height have no fixed order.
        std::ranges::sort(rows, std::greater(), [](const auto* row) { return row->GetTransform().Position().y; });
        return rows;
    }
    static std::vector<std::string> TextsOf(const std::vector<Engine::SceneObject*>& rows, std::string_view name) {
        std::vector<std::string> texts;
        for (const auto* const row : rows) texts.push_back(TextOf(*row, name));
        return texts;
    }

    static bool IsAsked() { return Utility::MessageBoxManager::Instance()->IsShowing(); }
    void Agree() {
        // The question may still be on its way, so time is played before looking for it, and again
        // afterwards for the answer to take effect.
        PlayFor(0.6);
        ASSERT_TRUE(IsAsked());
        Press(Window(UIName::MessageBox), "_positiveButtonGo");
        PlayFor(0.6);
    }
    std::string LastHint() {
        const auto hints = world.GetScenes().FindAll<HintItem>();
        return hints.empty() ? "" : hints.back()->HintText().Text();
    }

    /// Leaves the player with exactly so much.
    void SetStock(const Standin::Goods& goods) {
        for (const auto& [itemId, amount] : goods) {
            // With 1500 held and 999 wanted the surplus is 501, which is paid away; with 200 held
            // it is -799, and 799 are given. Items not named keep their amount.
            const std::int64_t surplus = Standin::StockOf(OnServer(), itemId) - amount;
            if (surplus > 0) std::ignore = Standin::Pay(OnServer(), {{itemId, surplus}});
            if (surplus < 0) Standin::Give(OnServer(), {{itemId, -surplus}});
        }
        PlayFor(0.6);
    }
    static int FreeTime() { return Get<PlayerSystem>().FreeSpeedUpTime().Value(); }
    // Empty when the builders are idle. The pointer shares ownership, so *BuildersJob() stays
    // valid through a call even if the job ends during it.
    static std::shared_ptr<ScheduleInfoBind> BuildersJob() {
        return Get<BuildingSystem>().CurrentWorkingInfo().ScheduleInfo;
    }
    static int LevelOn(int spaceId) { return Get<BuildingSystem>().GetBuildingInfo(spaceId)->AdditionalInfo; }
    /// Half an hour's work, from level 2 to 3.
    void StartFarmUpgrade() {
        SetLevel(HeadquartersSpace, 4);
        SetLevel(FarmSpace, 2);
        BuildRequestResult result{};
        ASSERT_TRUE(Get<BuildingSystem>().SendUpgradeBuilding(FarmSpace, result));
        PlayFor(0.3);
    }
    /// The server shortens the job.
    void LeaveOf(const ScheduleInfoBind& job, std::int64_t seconds) {
        // Takes off the difference: with 1800 seconds left and 20 wanted, 1780 go. The job must
        // have more than that left.
        Standin::SpeedUpJob(OnServer(), job.UId, job.RemainingTime() - seconds);
        PlayFor(0.1);
    }
    void WaitOut(const ScheduleInfoBind& job) {
        // The last second runs out by itself, and the 2.5 seconds played leave room for the news
        // to arrive.
        LeaveOf(job, 1);
        PlayFor(2.5);
    }
};
