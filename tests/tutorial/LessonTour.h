/*
 * Plays a lesson from start to end as an obedient player would. Follow waits until the lesson asks
 * for something, lets Answer do it, and repeats this until the lesson is over. Answer taps the
 * target the lesson points at, or else deals with the window that is open.
 */
#pragma once

#include "base/screens/hud/PortScreen.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/InputField.h"
#include "services/input/InputManager.h"
#include "tutorial/hooks/NewbieBehaviour.h"
#include "tutorial/perform/PerformController.h"
#include "tutorial/perform/clip/CaptureClipController.h"
#include "tutorial/perform/clip/CaptureClipTools.h"

/// The content's lessons, and a finger that does what they ask for.
class LessonTour : public PortScreen {
protected:
    // Called before each answer, so a test can look at the screen or interfere while the lesson
    // waits.
    std::function<void()> beforeAnswer = [] {};

    /// Does what the lesson asks for, to its end. Answers what it has pointed at.
    std::vector<std::string> Follow(const std::function<bool()>& start) {
        std::vector<std::string> path;
        NewbieManager& lessons = *NewbieManager::Instance();
        // Lessons may show only while this is off. It is switched on again at the end so that no
        // other lesson starts by itself.
        lessons.lockShow = false;
        EXPECT_TRUE(start());
        const auto isOver = [&] { return !lessons.PerformController().IsBusy(); };
        // At most 60 answers with up to 30 seconds of waiting before each, so a lesson that hangs
        // ends in a failed check and not in an endless loop.
        for (int step = 0; step < 60 && !isOver(); ++step) {
            PlayUntil([&] { return isOver() || IsAskedFor(); }, 30);
            if (!isOver()) beforeAnswer();
            // Windows are answered too but give an empty name, so the path lists only the targets
            // pointed at.
            if (const std::string target = Answer(); !target.empty()) path.push_back(target);
        }
        EXPECT_TRUE(isOver()) << "it waits among" << ShownWindows();
        lessons.lockShow = true;
        EXPECT_FALSE(IsShown(UIName::NewbieMaskUI));
        EXPECT_TRUE(PlayUntil([] { return !IsPaused(); })) << "beyond what its last tap has begun";
        // Takes the complaints out as well, so the next lesson is judged by its own.
        EXPECT_THAT(std::exchange(world.complaints, {}), testing::Each(testing::Not(testing::HasSubstr("has failed"))));
        return path;
    }
    /// The "Show me" of a quest.
    std::vector<std::string> Go(int quest) {
        return Follow([quest] { return NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::Quest, quest); });
    }
    // The input manager's raycaster catches touches while the game is paused, so its being enabled
    // is the sign. It is searched for among inactive objects too.
    static bool IsPaused() {
        return Utility::Input::InputManager::Instance()
            ->GetObject()
            .GetInChildren<Engine::GraphicRaycaster>(Engine::Inactive::Include)
            ->IsEnabled();
    }

    static bool IsAskedFor() {
        const auto* const clip = NewbieManager::Instance()->ClipController();
        return (clip && clip->TouchTarget()) || std::ranges::any_of(Questions, &IsShown);
    }
    /// Does what is asked for, if anything is. Answers the name of what was pointed at.
    std::string Answer() {
        PlayFor(0.6);  // until windows have come in
        // A target comes before any window. Its name is read before the tap, because the tap may
        // remove it.
        if (auto* const target = NewbieManager::Instance()->ClipController()->TouchTarget()) {
            const std::string name = target->GetObject().Get<NewbieBehaviour>()->pluginName();
            TapScreen(PlaceOf(*target), 0.4);
            return name;
        }
        if (IsShown(UIName::PerformPictureUI)) {
            // Turns the pages while there is a "next", and then closes the picture.
            Tap(UIName::PerformPictureUI, Named(UIName::PerformPictureUI, "next").IsActive() ? "next" : "closeBtnGo");
        } else if (IsShown(UIName::SelectRoleUI)) {
            Tap("Confirm", &Window(UIName::SelectRoleUI));
        } else if (IsShown(UIName::PlayerChangeNameUI)) {
            auto& name = *Named(UIName::PlayerChangeNameUI, "NameInput").Get<Engine::InputField>();
            EXPECT_TRUE(name.IsFocused()) << "he can type at once";
            name.SetText("Gulliver");
            PlayFor(0.2);
            Tap(UIName::PlayerChangeNameUI, "UseItemButton");
        } else if (IsShown(UIName::NewbieMaskUI)) {
            // The mask is tried last, so an open window gets its own button pressed. Here the
            // place doesn't matter, and any tap will do.
            TapScreen({500, 250}, 0.4);
        }
        return {};
    }

private:
    static constexpr std::array Questions{UIName::NewbieMaskUI, UIName::PerformPictureUI, UIName::SelectRoleUI,
                                          UIName::PlayerChangeNameUI};

    // A target in the interface is tapped at the middle of its graphic. One without a rectangle is
    // a building in the world, tapped where its touch range appears on the screen.
    Engine::Vector2 PlaceOf(Engine::Transform& target) {
        if (Engine::RectTransform* const rect = target.AsRect())
            return Engine::Canvas::Of(*rect)->ToScreen(CaptureClipTools::GetGraphicCenter(*rect));
        return OnScreen(target.GetObject().Get<BuildingSpace>()->touchRange->GetTransform().Position());
    }
};
