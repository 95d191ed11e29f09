/*
 * Checks the small widgets that switch pictures, objects and toggles. Some are put together in
 * code, others are made by MakeWidget from JSON fields, where "@a" points to the child named a.
 * The tests switch a widget and then compare what is visible with what the handlers were told,
 * since a silent change and a reported one look alike on the screen.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "events/bus/EventSystemEntry.h"
#include "ui/TestWidget.h"
#include "ui/animation/SpriteAnimation.h"
#include "ui/buttons/SwitchButton.h"
#include "ui/buttons/SwitchImageButton.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/SimpleSwitch.h"
#include "ui/switches/SwitchCenter.h"
#include "ui/switches/SwitchHandler.h"
#include "ui/toggles/ALLToggle.h"
#include "ui/toggles/CommonToggleView.h"
#include "ui/toggles/SpriteToggle.h"
#include "ui/toggles/ToggleExtensionMethods.h"
#include "ui/toggles/ToggleGroupWithLastSibling.h"
#include "ui/toggles/ToggleMenu.h"

namespace {

using testing::ElementsAre;

struct Switches : testing::Test {
    // Called only for its effect: the entry exists before a test makes a widget. The world is
    // already built when this body runs.
    Switches() { EventSystemEntry::Instance(); }

    Engine::Toggle& MakeToggle(const std::string& name, Engine::SceneObject* parent = nullptr) {
        return world.Make<Engine::Toggle>(name, {}, parent);
    }
    static std::shared_ptr<Engine::Sprite> MakeSprite() { return std::make_shared<Engine::Sprite>(); }

    Engine::UiWorld world;
};

TEST_F(Switches, ASwitcherHidesItsImageWhileThereIsNoSprite) {
    auto& image = world.Make<Engine::Image>("icon", {});
    auto& switcher = image.GetObject().Add<SpriteSwitcher>();
    switcher.Icons.Add() = MakeSprite();
    switcher.SpriteNullDisable = true;
    // Index -1 has no sprite, so the answer is false and SpriteNullDisable switches the image off.
    // A valid index switches it on again.
    EXPECT_FALSE(switcher.Switch(-1));
    EXPECT_FALSE(image.IsEnabled());
    EXPECT_TRUE(switcher.Switch(0));
    EXPECT_TRUE(image.IsEnabled());
    EXPECT_EQ(image.GetSprite(), switcher.Icons[0].Get());
}

TEST_F(Switches, ASharedConfigStandsBeforeTheOwnIcons) {
    auto& image = world.Make<Engine::Image>("icon", {});
    auto& switcher = image.GetObject().Add<SpriteSwitcher>();
    auto config = std::make_shared<SpriteSwitchConfig>();
    // The own Icons stay empty, so key 7 can only be found in the config, where it is compared
    // with Key and isn't an index.
    auto& setting = *config->SpriteSettings.Add();
    setting.Key = 7;
    setting.Sprite = MakeSprite();
    switcher.Config = config;
    EXPECT_TRUE(switcher.Switch(7));
    EXPECT_FALSE(switcher.Switch(0));
    EXPECT_EQ(image.GetSprite(), setting.Sprite.Get()) << "an unknown key changes nothing";
}

TEST_F(Switches, AnAnimationGoesOnByOneSpriteAFrame) {
    auto& picture = Engine::SceneObject::Create("Gull").Add<Engine::SpriteRenderer>();
    auto& animation = picture.GetObject().Add<SpriteAnimation>();
    for (int i = 0; i < 3; ++i) animation.sprites.Add() = MakeSprite();
    std::vector<int> shown;
    // Notes the index after each skip of 0.1 and hands the list out while emptying it, so each run
    // starts afresh.
    const auto run = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            world.Skip(0.1, 0.1);
            shown.push_back(animation.frameIndex);
        }
        return std::exchange(shown, {});
    };
    // The first run only gets the animation going, and its result is dropped. Setting the index to
    // 0 gives the next run a known start.
    run(1);
    animation.frameIndex = 0;
    EXPECT_THAT(run(4), ElementsAre(1, 2, 0, 1));
    // The index stands at 1, moves to 2 and then stays at the last sprite instead of going back to
    // 0.
    animation.loop = false;
    EXPECT_THAT(run(3), ElementsAre(2, 2, 2));
    EXPECT_EQ(picture.sprite.Get(), animation.sprites[2].Get());
}

TEST_F(Switches, AClickTurnsASpriteToggleOver) {
    auto& toggle = MakeWidget<SpriteToggle>(R"("onColor": [1, 0, 0, 1], "_isOn": true)");
    const auto& mark = Part<Engine::Image>(toggle, "mark");
    EXPECT_EQ(mark.GetColor(), toggle.onColor.Get());
    std::vector<bool> told;
    toggle.onValueChanged.Add(&toggle, [&](bool isOn) { told.push_back(isOn); });
    Engine::PointerEvent click;
    // The toggle starts on, so the click turns it off and tells false. SetOn changes the colour as
    // well but tells nobody, hence the single entry.
    toggle.OnPointerClick(click);
    EXPECT_EQ(mark.GetColor(), Engine::Color::White());
    toggle.SetOn(true);
    EXPECT_EQ(mark.GetColor(), toggle.onColor.Get());
    EXPECT_THAT(told, ElementsAre(false));
}

TEST_F(Switches, OneOfTwoOrMorePicturesIsSeen) {
    auto& button = MakeWidget<SwitchButton>();
    button.OnClick();
    EXPECT_FALSE(Part(button, "positiveIcon").IsActive()) << "both were active";
    EXPECT_TRUE(Part(button, "negativeIcon").IsActive());

    auto& images = MakeWidget<SwitchImageButton>(
        R"("Images": ["@a", "@b"], "MainButton": "@b")",
        R"({"name": "a", "components": {"Image": {}}}, {"name": "b", "components": {"Image": {}, "Button": {}}})");
    EXPECT_TRUE(Part(images, "a").IsActive());
    EXPECT_FALSE(Part(images, "b").IsActive());
    images.SelectImage(1);
    // With two images, index 2 is out of range and is ignored, so index 1 stays selected. The main
    // button takes the image that is shown as its target graphic.
    images.SelectImage(2);
    EXPECT_EQ(images.SelectIndex(), 1);
    EXPECT_EQ(Part<Engine::Button>(images, "b").targetGraphic.Get(), &Part<Engine::Image>(images, "b"));
}

TEST_F(Switches, AToggleShowsSomeObjectsAndHidesOthers) {
    // One object of the OnList starts inactive and the other active, so the result may not depend
    // on how they began.
    auto& menu = MakeWidget<ToggleMenu>(R"("OnList": ["@a", "@b"], "OffList": ["@c"])",
                                        R"({"name": "a", "active": false}, {"name": "b"}, {"name": "c"})");
    menu.OnValueChange(true);
    EXPECT_TRUE(Part(menu, "a").IsActive() && Part(menu, "b").IsActive() && !Part(menu, "c").IsActive());
    menu.OnValueChange(false);
    EXPECT_TRUE(!Part(menu, "a").IsActive() && !Part(menu, "b").IsActive() && Part(menu, "c").IsActive());
}

TEST_F(Switches, AStateWithoutReceiversIsReported) {
    auto& stateSwitch = MakeWidget<SimpleSwitch>(
        R"("SwitchList": [{"State": 2, "Event": [{"target": "@a", "operation": "SetActive", "argument": false}]},
                          {"State": 3}])",
        R"({"name": "a"})");
    // State 1 has no entry and passes without a complaint. State 3 has an entry but no receivers,
    // and that is the only complaint expected.
    stateSwitch.Switch(1);
    EXPECT_TRUE(Part(stateSwitch, "a").IsActive());
    stateSwitch.Switch(2);
    EXPECT_FALSE(Part(stateSwitch, "a").IsActive());
    stateSwitch.Switch(3);
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("Event(3) Lost In SimpleSwitch")));
}

TEST_F(Switches, ASilentChoiceIsHeardByNobody) {
    auto& toggle = MakeToggle("toggle");
    int calls = 0;
    toggle.onValueChanged.Add(&toggle, [&](bool) { ++calls; });
    ToggleExtensionMethods::SelectWithoutEvent(toggle, true);
    EXPECT_TRUE(toggle.IsOn());
    EXPECT_EQ(calls, 0);
    // The silence holds for that one choice only; the handler is still attached and hears the next
    // change.
    toggle.SetOn(false);
    EXPECT_EQ(calls, 1);
}

TEST_F(Switches, TheChosenToggleLiesOnTopAndIsToldOnce) {
    auto& group = world.canvas.Add<ToggleGroupWithLastSibling>();
    auto& tabs = Engine::SceneObject::Create("tabs", &world.canvas);
    for (const char* const name : {"a", "b", "c"}) group.ToggleList.Add() = MakeToggle(name, &tabs);
    std::vector<int> chosen;
    // Initialising twice must not attach the handler twice, and choosing index 0 at the start
    // isn't reported. The later choice is therefore heard once.
    for (int time = 0; time < 2; ++time) group.InitToggleData(0, {&group, [&](int idx) { chosen.push_back(idx); }});
    group.ToggleList[1]->SetOn(true);
    EXPECT_THAT(chosen, ElementsAre(1));
    // The last sibling is drawn on top. Among the three children of tabs that is index 2.
    EXPECT_EQ(group.ToggleList[1]->GetTransform().SiblingIndex(), 2);
}

TEST_F(Switches, OneToggleOfARowIsOn) {
    auto& row = Engine::SceneObject::Create("row", &world.canvas);
    // The row is off while its toggles are added, so usedToggles is complete before the component
    // becomes active.
    row.SetActive(false);
    auto& toggles = row.Add<CommonToggleView>();
    for (const char* const name : {"a", "b", "c"}) toggles.usedToggles.Add() = MakeToggle(name, &row);
    row.SetActive(true);
    std::vector<int> chosen;
    toggles.onToggleChange = {&toggles, [&](int idx) { chosen.push_back(idx); }};
    // Index 7 is out of range and falls back to the first toggle, which is reported as 0. Pressing
    // the third then turns the first one off.
    toggles.InitToggleData(7);
    EXPECT_TRUE(toggles.usedToggles[0]->IsOn());
    toggles.usedToggles[2]->Press();
    EXPECT_FALSE(toggles.usedToggles[0]->IsOn());
    EXPECT_THAT(chosen, ElementsAre(0, 2));
    toggles.SetToggleActive(1, false);
    // There is no toggle 3, and the call is ignored.
    toggles.SetToggleActive(3, false);
    EXPECT_FALSE(toggles.usedToggles[1]->GetObject().IsActive());
}

TEST_F(Switches, AllTogglesBesideItFollowTheOneForAll) {
    auto& row = Engine::SceneObject::Create("row", &world.canvas);
    auto &food = MakeToggle("food", &row), &oil = MakeToggle("oil", &row), &all = MakeToggle("ALL", &row);
    auto& forAll = all.GetObject().Add<ALLToggle>();
    world.Step();
    // The toggles beside it are switched on, but the one for all stays off itself.
    forAll.OnChangeEnable();
    EXPECT_TRUE(food.IsOn() && oil.IsOn() && !all.IsOn());
    forAll.OnChangeDisable();
    EXPECT_FALSE(food.IsOn() || oil.IsOn());
}

TEST_F(Switches, PublishedSwitchesAreFollowedElsewhere) {
    // The number is that of the key EffectSwitch. The follower comes first and waits.
    const std::string key = std::to_string(int(PropertyObserve::PropertyKey::EffectSwitch));
    auto& handler = MakeWidget<SwitchHandler>(R"("list": [{"propertyKey": )" + key + R"(, "sceneObject": "@smoke"}])",
                                              R"({"name": "smoke"})");
    // Two frames are run before the look, so that a published value has time to reach the handler.
    const auto seen = [&] {
        world.Step();
        world.Step();
        return Part(handler, "smoke").IsActive();
    };
    // Nothing has been published yet, so the object is hidden. It appears once the center is made
    // with isOn true and disappears when the value changes to false.
    EXPECT_FALSE(seen());
    auto& center = MakeWidget<SwitchCenter>(R"("propertyInfos": [{"propertyKey": )" + key + R"(, "isOn": true}])");
    EXPECT_TRUE(seen());
    center.PropertyValueChange(PropertyObserve::PropertyKey::EffectSwitch, false);
    EXPECT_FALSE(seen());
}

}  // namespace
