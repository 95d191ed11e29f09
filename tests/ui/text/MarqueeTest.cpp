/*
 * Queues scrolling messages with the marquee manager and checks which texts cross the window, in
 * what order and for how long. Two helpers build a message and add it. The fixture sets the
 * server's clock, opens the window once to get hold of its text and closes it again, so that a
 * queued message has to bring it back. Tests then step the world and tell one run from the next by
 * the text's position alone.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Text.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ConnectionEvents.h"
#include "protocol/messages/HomeBase.h"
#include "resources/loading/LoadingWorld.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "ui/text/MarqueeManager.h"
#include "ui/text/MarqueeUI.h"
#include "ui/windows/WindowWorld.h"

namespace {

using Utility::UI::UIManager;
using Wire::ScrollingText;

void AddKey(const std::string& key) {
    ScrollingText message;
    message.type = ScrollingText::Type::STRING_TABLE;
    message.strngTable = std::make_shared<ScrollingText::StringTableType>();
    message.strngTable->key = key;
    MarqueeManager::Instance()->Add(std::make_shared<MarqueeMessageRequest>(message));
}

/// Plays from 1000 to 4600 s on the server's clock.
void AddText(const std::string& content, int period = 0, std::uint32_t id = 0) {
    ScrollingText message;
    message.type = ScrollingText::Type::PLAIN_TEXT;
    message.plainText = std::make_shared<ScrollingText::PlainTextType>();
    message.plainText->content = content;
    message.plainText->textId = id;
    message.plainText->startTimeOffset = 1000;
    message.plainText->endTimeOffset = 4600;
    message.plainText->period = period;
    MarqueeManager::Instance()->Add(std::make_shared<MarqueeMessageRequest>(message));
}

class MarqueeTest : public testing::Test {
protected:
    MarqueeTest() {
        // The clock stands at the start offset that AddText uses, 1000, so a plain text is due at
        // once.
        Utility::Time::TimeManager::Instance()->SetServerTime(Utility::Time::WireTimeStart + 1000, 0, false);
        auto& window = world.Open<MarqueeUI>(UIName::MarqueeUI, R"("_speed": 100)");
        area = window.GetTransform().Find("_canvasGo")->AsRect();
        // At 100 units per second a text needs (1000 + its width) / 100 seconds to cross, so more
        // than ten.
        area->SetSize({1000, 50});
        text = &window.GetTransform().Find("_viewGo")->GetObject().Add<Engine::Text>();
        // The pointers taken above stay in use after this, so the tests count on the closed
        // window's objects being the ones that are shown again.
        world.windows.DestroyUI(UIName::MarqueeUI);
    }

    bool IsShown() const { return world.windows.IsShow(UIName::MarqueeUI); }
    /// The texts that appear in the next seconds.
    std::vector<std::string> Played(double seconds) {
        std::vector<std::string> played;
        // A step moves a text by 50 units, a small part of one run, so no run begins and ends
        // between two looks.
        for (double passed = 0; passed < seconds; passed += 0.5) {
            // The position -10000 lies far to the left of a run, so a text that appears in a
            // closed window counts as new wherever it starts.
            const float before = IsShown() ? text->GetRect().AnchoredPosition().x : -10000;
            world.Step(0.5);
            // While a text runs its x only falls, so a rise means that another run has begun.
            const bool isAnother = text->GetRect().AnchoredPosition().x > before;
            if (IsShown() && isAnother) played.push_back(text->GetText());
        }
        return played;
    }

    Utility::UI::WindowWorld world;
    Engine::RectTransform* area = nullptr;
    Engine::Text* text = nullptr;
};

TEST_F(MarqueeTest, APlayersNameBringsNoMarkup) {
    ScrollingText message;
    message.type = ScrollingText::Type::STRING_TABLE;
    message.strngTable = std::make_shared<ScrollingText::StringTableType>();
    message.strngTable->parameters = {"<size=900>Eve", "{Map_Port}"};
    // The zero-width space behind the "<" keeps the name from being read as a size tag. The key in
    // braces holds no "<" and passes unchanged.
    EXPECT_THAT(MarqueeMessageRequest(message).Parameters, testing::ElementsAre("<\u200Bsize=900>Eve", "{Map_Port}"));
}

TEST_F(MarqueeTest, TextsOfTheGameGoFirstAndOneTakesThePlaceOfItsNamesake) {
    AddText("first");
    EXPECT_THAT(Played(1), testing::ElementsAre("first"));
    AddText("second", 0, 7);
    AddText("third");
    // Shares id 7 with "second", which never plays. The newer text queues behind "third" instead
    // of taking the old position.
    AddText("newer second", 0, 7);
    AddKey("of the game");
    AddKey("another");
    EXPECT_THAT(Played(100), testing::ElementsAre("of the game", "another", "third", "newer second"));
    EXPECT_FALSE(IsShown());
}

TEST_F(MarqueeTest, ATextCrossesTheAreaFromRightToLeft) {
    AddKey("Ahoy");
    world.Step(0.1);
    ASSERT_TRUE(IsShown());
    const float width = text->PreferredWidth();
    EXPECT_GT(width, 0);
    const float start = text->GetRect().AnchoredPosition().x;
    // The first step of 0.1 s may already have moved the text by 10 units, hence the tolerance.
    EXPECT_NEAR(start, 0, 10.01);
    world.Skip(1, 0.1);
    EXPECT_NEAR(text->GetRect().AnchoredPosition().x, start - 100, 0.1);
    // With the 1.1 s already run, this stops 0.4 s before the crossing ends. The next second goes
    // 0.6 s beyond it.
    world.Skip((1000 + width) / 100 - 1.5, 0.1);
    EXPECT_TRUE(IsShown());
    world.Skip(1, 0.1);
    EXPECT_FALSE(IsShown());
}

TEST_F(MarqueeTest, APeriodicTextComesBackWhileItsTimeLasts) {
    AddText("tide", 600);
    // Runs begin at 1000, 1600, 2200, 2800, 3400 and 4000: one in the first 600 s, one just after
    // and four in the rest. None begins at 4600, where the time ends.
    EXPECT_EQ(Played(600).size(), 1u);
    EXPECT_EQ(Played(30).size(), 1u);
    EXPECT_EQ(Played(6000).size(), 4u);
}

TEST_F(MarqueeTest, TheConnectionTakesItsTextsAlong) {
    AddText("first");
    AddText("second");
    EXPECT_EQ(Played(1).size(), 1u);
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
        OnConnectionStateChangeEvent::Allocate({}, {}, {}, {}));
    EXPECT_TRUE(Played(30).empty());
    EXPECT_FALSE(IsShown());
    AddText("again");
    EXPECT_THAT(Played(1), testing::ElementsAre("again"));
}

// Does without the fixture, because that needs a window that opens, while the template here is
// broken JSON.
TEST(MarqueeManagerTest, AWindowThatCannotBeLoadedMakesRoomForTheNextText) {
    Utility::Resource::LoadingWorld world;
    world.Write("UISceneTemplates/MarqueeUI.template", "{");
    Utility::Time::TimeManager::Instance()->SetServerTime(Utility::Time::WireTimeStart + 1000, 0, false);
    AddKey("first");
    AddKey("second");
    const auto failures = [&] {
        return std::ranges::count_if(world.complaints, [](const auto& text) {
            return text.ends_with("Loading Failed! UISceneTemplates/MarqueeUI.template");
        });
    };
    EXPECT_GE(world.StepsUntil([&] { return failures() == 2; }), 0);
    // Another second would reveal a retry as a third complaint.
    world.Skip(1);
    EXPECT_EQ(failures(), 2) << "each is tried once";
}

TEST_F(MarqueeTest, ATextThatIsClosedMakesRoomForTheNext) {
    AddText("first");
    AddText("second");
    EXPECT_THAT(Played(1), testing::ElementsAre("first"));
    world.windows.DestroyUI(UIName::MarqueeUI);
    EXPECT_THAT(Played(1), testing::ElementsAre("second"));
}

}  // namespace
