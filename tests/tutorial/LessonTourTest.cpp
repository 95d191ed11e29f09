// The content's lessons in the home port, played by a finger that does what they ask for.

#include "base/scene/areas/AreaController.h"
#include "base/screens/hud/PortScreen.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/InputField.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Store.h"
#include "services/input/InputManager.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/captains/Crew.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/hooks/NewbieBehaviour.h"
#include "tutorial/perform/PerformController.h"
#include "tutorial/perform/clip/CaptureClipController.h"
#include "tutorial/perform/clip/CaptureClipTools.h"

namespace Standin {
namespace {

using testing::Each;
using testing::HasSubstr;
using testing::Not;

class LessonTourTest : public PortScreen {
protected:
    /// Does what the lesson asks for, to its end. Answers what it has pointed at.
    std::vector<std::string> Follow(const std::function<bool()>& start) {
        std::vector<std::string> path;
        NewbieManager& lessons = *NewbieManager::Instance();
        lessons.lockShow = false;
        EXPECT_TRUE(start());
        const auto isOver = [&] { return !lessons.PerformController().IsBusy(); };
        for (int step = 0; step < 60 && !isOver(); ++step) {
            PlayUntil([&] { return isOver() || IsAskedFor(); }, 30);
            PlayFor(0.6);  // until windows have come in
            if (auto* const target = lessons.ClipController()->TouchTarget()) {
                path.push_back(target->GetObject().Get<NewbieBehaviour>()->pluginName());
                TapAtPoint(PlaceOf(*target));
            } else if (!isOver()) {
                Answer();
            }
        }
        EXPECT_TRUE(isOver()) << "it waits among" << ShownWindows();
        lessons.lockShow = true;
        EXPECT_FALSE(IsShown(UIName::NewbieMaskUI));
        EXPECT_TRUE(PlayUntil([] { return !IsPaused(); })) << "beyond what its last tap has begun";
        EXPECT_THAT(std::exchange(world.complaints, {}), Each(Not(HasSubstr("has failed"))));
        return path;
    }
    /// The "Show me" of a quest.
    std::vector<std::string> Go(int quest) {
        return Follow([quest] { return NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::Quest, quest); });
    }
    static bool IsPaused() {
        return Utility::Input::InputManager::Instance()
            ->GetObject()
            .GetInChildren<Engine::GraphicRaycaster>(Engine::Inactive::Include)
            ->IsEnabled();
    }

private:
    static constexpr std::array Questions{UIName::NewbieMaskUI, UIName::PerformPictureUI, UIName::SelectRoleUI,
                                          UIName::PlayerChangeNameUI};

    static bool IsAskedFor() {
        return NewbieManager::Instance()->ClipController()->TouchTarget() || std::ranges::any_of(Questions, &IsShown);
    }
    void Answer() {
        if (IsShown(UIName::PerformPictureUI)) {
            Tap(UIName::PerformPictureUI, Named(UIName::PerformPictureUI, "next").IsActive() ? "next" : "closeBtnGo");
        } else if (IsShown(UIName::SelectRoleUI)) {
            Tap("Confirm", &Window(UIName::SelectRoleUI));
        } else if (IsShown(UIName::PlayerChangeNameUI)) {
            Named(UIName::PlayerChangeNameUI, "NameInput").Get<Engine::InputField>()->SetText("Gulliver");
            PlayFor(0.2);
            Tap(UIName::PlayerChangeNameUI, "UseItemButton");
        } else if (IsShown(UIName::NewbieMaskUI)) {
            TapAtPoint({500, 250});
        }
    }
    void TapAtPoint(Engine::Vector2 point) {
        auto& input = world.Service<Engine::Input>();
        input.TouchDown(0, point);
        world.Step();
        input.TouchUp(0, point);
        PlayFor(0.4);
    }
    Engine::Vector2 PlaceOf(Engine::Transform& target) {
        if (Engine::RectTransform* const rect = target.AsRect())
            return Engine::Canvas::Of(*rect)->ToScreen(CaptureClipTools::GetGraphicCenter(*rect));
        return OnScreen(target.GetObject().Get<BuildingSpace>()->touchRange->GetTransform().Position());
    }
};

TEST_F(LessonTourTest, ANewPlayerIsWelcomedOnceAndTakesHisFirstReward) {
    constexpr int FirstQuest = 6000101;
    Enter();
    const auto arrive = [] {
        return NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::Scene, int(SceneType::MainScene));
    };
    EXPECT_THAT(Follow(arrive), testing::ElementsAre("Main_Chapter", "Quest_Claim"));
    EXPECT_EQ(Get<PlayerSystem>().PlayerName().Value(), "Gulliver");
    EXPECT_EQ(Get<NewbieSystem>().NewbieQuests().GetQuest(FirstQuest)->state, int(ENewbieQuestFinishState::eAwarded));
    LeaveWindows();
    NewbieManager::Instance()->lockShow = false;
    EXPECT_FALSE(arrive());
}

TEST_F(LessonTourTest, EachQuestShowsTheWayToWhatItNeeds) {
    struct Way {
        int quest;
        const char *first, *last;
        std::vector<const char*> before = {};
    };
    const auto follow = [this](std::initializer_list<Way> ways) {
        for (const Way& way : ways) {
            for (const char* const command : way.before) Command(command);
            PlayUntil([] { return !Utility::Scene::SceneManager::Instance()->IsChangingScene(); });
            if (!IsIn(SceneType::MainScene)) GoTo(SceneType::MainScene);
            LeaveWindows();
            const auto path = Go(6000000 + way.quest);
            EXPECT_EQ(path.empty() ? "" : path.front(), way.first) << way.quest;
            EXPECT_EQ(path.empty() ? "" : path.back(), way.last) << way.quest << testing::PrintToString(path);
        }
        LeaveWindows();
    };
    Enter();
    follow({{101, "Space_1", "Building_Work"},
            {102, "Space_3", "Building_Work"},
            {102, "Space_26", "Building_Work", {"pm setcitybuildinglevel 3 1"}},
            {103, "Space_21", "Ship_Work"},
            {201, "Space_21", "Building_Work"},
            {202, "Main_Captains", "Captain_01"}});
    follow({{202, "Space_3", "Stage_Fight"},
            {301, "Space_31", "Building_Work"},
            {401, "Space_4", "Building_Work"},
            {402, "Space_1", "Building_Work"},
            {403, "Space_4", "Tech_Work", {"pm setcitybuildinglevel 4 1"}},
            {404, "Space_5", "Building_Work"},
            {501, "", ""},
            {601, "Space_8", "Building_Work"},
            {602, "Space_4", "Tech_Work", {"pm setcitybuildinglevel 4 2"}},
            {603, "Space_8", "Gate_Tower"},
            {604, "Main_Alliance", "Main_Alliance"},
            {701, "Space_21", "Ship_Work"},
            {702, "Main_NewArea", "Main_NewArea", {"pm setcitybuildinglevel 1 2"}}});
    TapAt(Entry().AreaController()->areaSettings[0]->unlockAnim->GetTransform().Position());
    ASSERT_TRUE(PlayUntil([] { return Get<BuildingSystem>().IsAreaUnlocked(2); }));
    PlayFor(3);
    follow({{702, "Space_21", "Building_Work", {"pm setcitybuildinglevel 21 1"}},
            {702, "Space_28", "Building_Work", {"pm setcitybuildinglevel 21 2"}},
            {703, "Space_4", "Tech_Work"},
            {704, "Space_21", "Ship_Weapon"},
            {801, "Main_Alliance", "Main_Alliance"},
            {901, "Space_25", "Building_Work"},
            {902, "Space_25", "Part_Craft", {"pm setcitybuildinglevel 25 1"}},
            {903, "Space_25", "BuildingButton_92"},
            {904, "", ""},
            {1001, "Space_26", "Tower_Build", {"pm setcitybuildinglevel 26 1"}},
            {1002, "Space_26", "Tower_Stone"}});
    FoundAlliance(OnServer(), "Gulls", "GUL");
    server.Cut(OnServer());
    PlayFor(6);
    follow({{604, "Main_Alliance", "Alliance_Gifts"}, {802, "Main_Alliance", "Alliance_HelpAll"}});
}

}  // namespace
}  // namespace Standin
