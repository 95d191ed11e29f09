#pragma once

#include "base/scene/buildings/PortScene.h"
#include "engine/ObjectNamed.h"
#include "engine/input/Hand.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiEvents.h"
#include "ui/hints/HintItem.h"
#include "ui/messages/MessageBoxManager.h"

/// The home port with its windows, used with a finger: a tap meets whatever lies on top.
class PortScreen : public PortScene {
protected:
    static bool IsShown(UIName window) { return Windows().IsShow(window); }
    static bool IsHudShown() { return IsShown(UIName::MainUI) && Window(UIName::MainUI).IsActive(); }
    static std::string ShownWindows() {
        std::string names;
        for (const Core::EnumEntry& entry : Core::EnumEntries<UIName>())
            if (IsShown(UIName(entry.value))) names.append(" ").append(entry.name);
        return names;
    }
    /// Throws std::runtime_error when it is not loaded.
    static Engine::SceneObject& Window(UIName name) {
        if (!Windows().IsSettingExist(name)) throw std::runtime_error(Core::EnumText(name) + " is not there");
        return Windows().GetUI(name)->GetObject();
    }
    static Engine::SceneObject& Named(UIName window, std::string_view name) {
        return Engine::ObjectNamed(Window(window), name);
    }
    static std::string TextOf(const Engine::SceneObject& object) {
        return object.GetInChildren<Engine::TextGraphic>(Engine::Inactive::Include)->GetText();
    }
    /// Of all that is shown of it.
    static std::vector<std::string> TextsOf(const Engine::SceneObject& object) {
        std::vector<std::string> texts;
        for (const auto* const text : object.GetAllInChildren<Engine::TextGraphic>()) texts.push_back(text->GetText());
        return texts;
    }
    std::string LastHint() {
        const auto hints = Window(UIName::HintUI).GetAllInChildren<HintItem>();
        return hints.empty() ? "" : hints.back()->HintText().Text();
    }

    /// Whether a finger on its middle would meet the control that it belongs to.
    bool IsInReach(const Engine::SceneObject& object) {
        const auto* const control = object.GetInParents<Engine::Selectable>();
        if (!object.IsActive() || !control || !control->IsInteractable()) return false;
        const auto& hits = world.Service<Engine::UiEvents>().HitsAt(MiddleOf(object));
        return !hits.empty() && hits.front().object->GetInParents<Engine::Selectable>() == control;
    }
    /// Throws std::runtime_error when it is out of reach.
    void Tap(const Engine::SceneObject& object) {
        if (!IsInReach(object)) throw std::runtime_error(object.Name() + " is out of reach among" + ShownWindows());
        TapScreen(MiddleOf(object));
    }
    void TapScreen(Engine::Vector2 point, double secondsAfterwards = 0.6) {
        Engine::Hand mouse;
        mouse.Press(point);
        world.Step();
        mouse.Lift(point);
        PlayFor(secondsAfterwards);
    }
    /// The first object of this name that is shown in the window.
    void Tap(UIName window, std::string_view name) {
        for (const auto* const place : Window(window).GetAllInChildren<Engine::Transform>())
            if (place->GetObject().Name() == name) return Tap(place->GetObject());
        throw std::runtime_error(Core::EnumText(window) + " shows no " + std::string(name));
    }
    /// The first control in reach that bears this text, inside `within` if that is given.
    void Tap(std::string_view label, const Engine::SceneObject* within = nullptr) {
        using Text = Engine::TextGraphic;
        for (const Text* const text : within ? within->GetAllInChildren<Text>() : world.GetScenes().FindAll<Text>())
            if (text->GetText() == label && IsInReach(text->GetObject())) return Tap(text->GetObject());
        throw std::runtime_error("no control \"" + std::string(label) + "\" is in reach among" + ShownWindows());
    }
    /// If he is asked.
    void Agree() {
        if (Utility::MessageBoxManager::Instance()->IsShowing())
            Tap(UIName::MessageBox,
                Named(UIName::MessageBox, "_purchaseButtonGo").IsActive() ? "_purchaseButtonGo" : "_positiveButtonGo");
    }
    void Type(UIName window, std::string_view field, const std::string& text) {
        Tap(window, field);
        world.Service<Engine::Input>().TypeText(text);
        PlayFor(0.2);
    }
    void PressBack() {
        world.Service<Engine::Input>().KeyDown(Engine::Key::Back);
        world.Step();
        world.Service<Engine::Input>().KeyUp(Engine::Key::Back);
        PlayFor(0.6);
    }
    /// Also those that come by themselves, with news of buildings and levels.
    void LeaveWindows() {
        for (int window = 0; window < 10 && !(IsHudShown() && Windows().IsMainUIOnly()); ++window) PressBack();
        PlayFor(1);
    }
    /// Opens the ring around the space.
    void Focus(int spaceId) {
        LeaveWindows();
        TapSpace(spaceId);
        PlayFor(1);
        EXPECT_TRUE(IsShown(UIName::BuildingFocusUI)) << ShownWindows();
    }
};
