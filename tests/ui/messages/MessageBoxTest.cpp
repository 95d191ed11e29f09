/*
 * Drives the queue of message boxes through a real window world and notes what becomes of each
 * box. Box builds a request whose callbacks write lines such as "First yes" into notes, Press
 * works the buttons of the ordinary box, and Shown reads the text on the screen. The order of the
 * notes matters as much as their content, since it tells whether a callback ran before or after
 * the next box appeared. The last test does without the fixture, because it needs a queue whose
 * view is not loaded yet.
 */
#include "ui/messages/MessageBox.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Text.h"
#include "services/audio/SoundIds.h"
#include "services/audio/SoundWorld.h"
#include "ui/TestWidget.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/WindowWorld.h"

namespace Utility {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The sounds of the buttons.
const std::string Yes = std::to_string(SoundIds::EVENTS::UI_GENERAL), No = std::to_string(SoundIds::EVENTS::UI_BACK);

class MessageBoxTest : public testing::Test {
protected:
    MessageBoxTest() {
        world.StartSound();
        queue.LoadMessageBox();
        world.PumpUntil([this] { return world.windows.IsSettingExist(UIName::MessageBox); });
        world.Step();
    }

    /// A box that notes what becomes of it.
    MessageBoxRequest Box(const std::string& name) {
        auto request = MessageBoxRequest::CreateDefault();
        // Name and text are the same, so what Shown returns can be compared with the name given to
        // the queue.
        request.Name = request.ContentText = name;
        const auto note = [this, name](const char* what) {
            // The callback outlives this call, so it copies the name. The pointer what may be kept
            // because it is given string literals.
            return MessageBoxRequest::Callback::Unowned([this, name, what](const MessageBoxRequest& shown) {
                notes.push_back(name + what + (shown.CheckBoxState ? " ticked" : ""));
            });
        };
        request.SetOnPositiveClick(note(" yes"));
        request.SetOnNegativeClick(note(" no"));
        request.SetOnCancelClick(note(" cancel"));
        request.SetOnAutoDismiss(note(" late"));
        request.OnMessageBoxShow = note(" shown");
        request.OnMessageBoxPause = note(" paused");
        return request;
    }
    // Leaves notes empty, so the next expectation covers just what happened since.
    std::vector<std::string> TakeNotes() { return std::exchange(notes, {}); }

    // The cast to a reference throws if the window is of another class, so a wrong name ends the
    // test at once.
    MessageBox& View(UIName name) { return dynamic_cast<MessageBox&>(*world.windows.GetUI(name)); }
    /// The text of the box on the screen; empty when there is none.
    std::string Shown(UIName name = UIName::MessageBox) {
        // Whether there is a box is decided by the activity of its text object, not by the text.
        const auto& content = Find<Engine::Text>(View(name), "_content");
        return content.GetObject().IsActive() ? content.GetText() : "";
    }
    // Goes straight to the button object and not through a place on the screen, so it also reaches
    // a box that is paused behind another. It does not press the system box.
    void Press(const std::string& button) { Find<Engine::Button>(View(UIName::MessageBox), button).Press(); }

    Audio::WithSound<UI::WindowWorld> world;
    MessageBoxManager& queue = *MessageBoxManager::Instance();
    std::vector<std::string> notes;
};

TEST_F(MessageBoxTest, TheNegativeButtonCallsBackBeforeItsBoxCloses) {
    queue.Show(Box("First"));
    queue.Show(Box("Second"));
    Press("_negativeButtonGo");
    // The answer is noted before the next box is shown. The positive button has it the other way
    // round, as the test of boxes that follow each other shows.
    EXPECT_THAT(TakeNotes(), ElementsAre("First shown", "First no", "Second shown"));
}

TEST_F(MessageBoxTest, TheButtonsOfALongTextStayOnTheScreen) {
    for (const int lines : {1, 60}) {
        auto request = Box("Long");
        for (int line = 1; line < lines; ++line) request.ContentText += "\nLong";
        queue.Show(request);
        world.Skip(1);
        auto& view = View(UIName::MessageBox);
        const auto& button = *Find<Engine::Button>(view, "_positiveButtonGo").GetTransform().AsRect();
        const auto& screen = *view.GetTransform().AsRect();
        // Compares the button with the lower edge of the screen, half the height below its middle.
        EXPECT_GT(screen.ToLocal(button.Position()).y, -screen.Height() / 2) << lines;
        // One line leaves the box at its full scale, while sixty lines must change it to make the
        // buttons fit.
        EXPECT_EQ(button.WorldScale().y == screen.WorldScale().y, lines == 1);
        Press("_positiveButtonGo");
    }
}

TEST_F(MessageBoxTest, BoxesFollowEachOtherAndANameIsTakenOnce) {
    EXPECT_TRUE(queue.Show(Box("First")));
    EXPECT_EQ(Shown(), "First") << "inside the call";
    EXPECT_FALSE(queue.Show(Box("First")));
    EXPECT_TRUE(queue.Show(Box("Second")));
    // A name is taken while its box waits, not just while it is on the screen.
    EXPECT_FALSE(queue.Show(Box("Second")));
    EXPECT_TRUE(queue.Show(Box("Third")));
    queue.CancelByName("Second");
    Press("_positiveButtonGo");
    EXPECT_EQ(Shown(), "Third");
    // Third is shown before First's callback runs, so the positive button closes its box first.
    // Second was cancelled while waiting and leaves no note at all.
    EXPECT_THAT(TakeNotes(), ElementsAre("First shown", "Third shown", "First yes"));
    Press("_negativeButtonGo");
    EXPECT_EQ(Shown(), "");
    EXPECT_THAT(world.Heard(), ElementsAre(Yes, No));
    EXPECT_FALSE(queue.IsShowing());
    EXPECT_TRUE(queue.Show(Box("First")));
}

TEST_F(MessageBoxTest, AnUrgentBoxPausesTheOneOnTheScreen) {
    auto first = Box("First");
    first.AutoDismissDuration = 2;
    auto urgent = Box("Urgent");
    // System boxes have a view of their own, so both boxes can be on the screen together.
    urgent.IsSystem = true;
    queue.Show(first);
    queue.Show(Box("Second"));
    queue.Show(urgent, MessageBoxManager::Front);
    EXPECT_EQ(Shown(UIName::SystemMessageBox), "Urgent");
    EXPECT_EQ(Shown(), "First") << "it stays in sight";
    // Longer than First's 2 seconds, yet no "late" is noted, because a paused box does not run
    // out.
    world.Skip(3);
    Press("_positiveButtonGo");
    EXPECT_EQ(Shown(UIName::SystemMessageBox), "Urgent") << "the paused box can close nothing";
    EXPECT_THAT(TakeNotes(), ElementsAre("First shown", "First paused", "Urgent shown"));
    EXPECT_FALSE(queue.Show(Box("First")));
    queue.CancelByName("Urgent");
    EXPECT_EQ(Shown(), "First");
    // First is shown again and its time runs once more, so 3 seconds are enough to dismiss it and
    // bring up Second.
    world.Skip(3);
    EXPECT_EQ(Shown(), "Second");
    EXPECT_THAT(TakeNotes(), ElementsAre("First shown", "First late", "Second shown"));
}

TEST_F(MessageBoxTest, TheBoxHandsOverThePlayersChoice) {
    auto request = Box("Check");
    request.HasCheckbox = true;
    queue.Show(request);
    Find<Engine::Toggle>(View(UIName::MessageBox), "_checkbox").Press();
    Press("_positiveButtonGo");
    EXPECT_EQ(notes.back(), "Check yes ticked");
    // The same request is shown again: the tick went to the callback's copy and did not come back
    // into it.
    queue.Show(request);
    Press("_positiveButtonGo");
    EXPECT_EQ(notes.back(), "Check yes") << "each box begins anew";
}

TEST_F(MessageBoxTest, ABoxDoesNotInheritTheIconOfTheOneBefore) {
    auto& icon = Find<Engine::Image>(View(UIName::MessageBox), "_positiveIcon");
    // Stands for an icon left over from an earlier box; showing a request without one must switch
    // it off.
    icon.SetEnabled(true);
    queue.Show(Box("Plain"));
    EXPECT_FALSE(icon.IsEnabled());
}

TEST_F(MessageBoxTest, NothingCanBePressedWhileTheBoxGrowsOrShrinks) {
    auto request = Box("Slow");
    request.HasInAnimation = request.HasOutAnimation = true;
    queue.Show(request);
    Press("_positiveButtonGo");
    EXPECT_THAT(world.Heard(), IsEmpty());
    world.Skip(0.6);
    Press("_positiveButtonGo");
    // The first press starts the shrinking, so this one falls into it and makes no second sound.
    Press("_positiveButtonGo");
    EXPECT_THAT(world.Heard(), ElementsAre(Yes));
    EXPECT_EQ(Shown(), "Slow") << "it is shrinking";
    queue.Show(Box("Quick"));
    world.Skip(1);
    EXPECT_EQ(Shown(), "Quick") << "the end of the shrinking is not its own";
}

TEST_F(MessageBoxTest, ADoubleClickPaysNoPriceThatCameUpInBetween) {
    using Action = MessageBoxManager::Action;
    int paid = 0;
    // Agreeing to the price of 10 opens a new question about 20 from inside the callback, as when
    // a price has changed meanwhile.
    const Action askAnew = Action::Unowned([&] { queue.ShowPurchaseCheck(20, Action::Unowned([&] { paid = 20; })); });
    queue.ShowPurchaseCheck(10, askAnew);
    for (int click = 0; click < 2; ++click) Press("_positiveButtonGo");
    // The second click met the question about 20, which had only just come up, and was ignored.
    // After 0.6 seconds a press counts.
    EXPECT_EQ(paid, 0);
    world.Skip(0.6);
    Press("_positiveButtonGo");
    EXPECT_EQ(paid, 20);

    queue.ShowPurchaseCheck(30, Action::Unowned([] { throw std::runtime_error("sold out"); }));
    // The error passes through Press to the caller and must not leave the queue thinking that a
    // callback is still running, or the press on the next box would be ignored.
    EXPECT_THROW(Press("_positiveButtonGo"), std::runtime_error);
    queue.ShowPurchaseCheck(40, Action::Unowned([&] { paid = 40; }));
    Press("_positiveButtonGo");
    EXPECT_EQ(paid, 40) << "this one comes up by itself";
}

TEST_F(MessageBoxTest, ATouchBesideTheBoxCancelsItUnlessItMustBeAnswered) {
    auto request = Box("Firm");
    request.IsTouchOutsideCancelable = false;
    queue.Show(request);
    world.Step();
    world.Tap({5, 5});
    EXPECT_EQ(Shown(), "Firm");
    request.IsTouchOutsideCancelable = true;
    // Frees the name, which would otherwise be refused, and calls no callback.
    queue.CancelByName("Firm");
    queue.Show(request);
    world.Step();
    world.Tap({500, 250});
    EXPECT_EQ(Shown(), "Firm") << "on the box itself";
    world.Tap({5, 5});
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(notes.back(), "Firm cancel");
}

TEST_F(MessageBoxTest, TheBackKeyNeverPassesABox) {
    // The result says whether the key was used up: false without a box, true with one, even if the
    // box stays.
    EXPECT_FALSE(queue.OnEscape());
    auto request = Box("Firm");
    request.HasCancelButton = false;
    queue.Show(request);
    EXPECT_TRUE(queue.OnEscape());
    EXPECT_EQ(Shown(), "Firm");
    queue.CancelByName("Firm");
    // HasCancelButton is still false, but with this flag the key closes the box and counts as a
    // no.
    request.IsCancelCallNegative = true;
    queue.Show(request);
    EXPECT_TRUE(queue.OnEscape());
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(notes.back(), "Firm no");
}

TEST_F(MessageBoxTest, TheBackKeyCancelsAQuestionButNeverAnswersIt) {
    const auto note = [this](const char* answer) {
        return MessageBoxManager::Action::Unowned([this, answer] { notes.emplace_back(answer); });
    };
    // Without an onNo, leaving the question has no consequence, so the key may close it. In the
    // second question a no has a meaning of its own, so the key is used up and the box stays.
    MessageBoxManager::Ask({.content = "Scrap them?", .onYes = note("scrapped")});
    EXPECT_EQ(Shown(), "Scrap them?");
    EXPECT_TRUE(queue.OnEscape());
    EXPECT_EQ(Shown(), "");
    MessageBoxManager::Ask({.content = "Allies?", .onYes = note("allies"), .onNo = note("enemies")});
    EXPECT_TRUE(queue.OnEscape());
    EXPECT_EQ(Shown(), "Allies?");
    EXPECT_THAT(notes, IsEmpty());
}

TEST_F(MessageBoxTest, AutomaticPlayersSayYesToEverything) {
    queue.lockShow = true;
    // Show calls the positive callback at once and returns false, as no box was queued or shown.
    EXPECT_FALSE(queue.Show(Box("Any")));
    EXPECT_THAT(notes, ElementsAre("Any yes"));
    EXPECT_FALSE(queue.IsShowing());
}

TEST(MessageBoxManagerTest, ABoxWaitsForTheFirstViewAndSurvivesTheStart) {
    UI::WindowWorld world;
    auto& queue = *MessageBoxManager::Instance();
    auto request = MessageBoxRequest::CreateSingleButton("Title", "No connection", "Retry", {});
    request.Name = "Error";
    // No view is loaded at this point, so the request has to wait in the queue until Initialize
    // brings one.
    queue.Show(request);
    const auto start = world.StartRoutine(queue.Initialize());
    EXPECT_TRUE(world.PumpUntil([&] { return start.IsDone(); }));
    world.Step();
    const auto* const view = world.windows.GetUI(UIName::SystemMessageBox);
    EXPECT_TRUE(view->GetObject().IsActive());
    EXPECT_TRUE(queue.IsShowing());
    // The next start takes everything off the screen, and the name is free again.
    world.StartRoutine(queue.Initialize());
    EXPECT_FALSE(view->GetObject().IsActive());
    EXPECT_TRUE(queue.Show(request));
    EXPECT_TRUE(view->GetObject().IsActive());
    EXPECT_THAT(world.complaints, IsEmpty());
}

}  // namespace
}  // namespace Utility
