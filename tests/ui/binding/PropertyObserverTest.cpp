/*
 * Publishes values under a property key, binds widgets to that key through JSON templates, and
 * reads what the widgets then show. A binding takes the current value while its object is being
 * instantiated, so a test can read the widget at once; a value set afterwards reaches the widget
 * with the next world.Step(). The property manager is one shared instance, so a test that
 * publishes another field under "Value" resets it first. Errors in a binding do not throw but
 * collect in world.complaints, which is why several tests end by checking that list.
 */
#include "ui/binding/PropertyObserver.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/DateTime.h"
#include "engine/assets/Assets.h"
#include "engine/render/Picture.h"
#include "engine/template/Template.h"
#include "engine/ui/UiWorld.h"
#include "events/bus/EventSystemEntry.h"
#include "resources/OwnContent.h"
#include "resources/loading/LoadManager.h"
#include "ui/TestWidget.h"
#include "ui/binding/PropertyNameInfo.h"
#include "world/WorldTypes.h"

namespace {

using CommonUtility::EventSystem::PropertyManager;
using CommonUtility::EventSystem::SubscribableField;
using testing::ElementsAre;
using testing::IsEmpty;

// Keeps the last permission it was given, so that a test can read what a binding told the player.
struct AudioPlayer : Engine::Component, Utility::Audio::IAudioPlayer {
    bool canPlay = false;
    void SetCanPlayNow(bool can) override { canPlay = can; }
};

class PropertyObserverTest : public testing::Test {
protected:
    // The member world is built before this body runs, so the event system entry is requested
    // while a world already exists.
    PropertyObserverTest() { EventSystemEntry::Instance(); }

    /// An object with a binding of "Value" to widgets of its own.
    Engine::SceneObject& Bind(const std::string& type, const std::string& handle, const std::string& targets) {
        // The arguments are pasted in unescaped. "targets" follows the closing quote of the
        // handle, so it must be empty or begin with a comma, as in R"(, "text": "@Text")".
        const std::string json = R"({"name": "Panel", "components": {"PropertyObserver": {"bindingInfo": {
            "propertyKey": "Value", "propertyType": ")" +
                                 type + R"(", "handleType": ")" + handle + "\"" + targets +
                                 R"(}}}, "children": [
            {"name": "Text", "components": {"Text": {}}},
            {"name": "Widget", "components": {"Image": {}, "Slider": {}, "Toggle": {}, "AudioPlayer": {}}},
            {"name": "Plus", "components": {"Text": {}, "UITextHandler": {}}}]})";
        return world.Service<Engine::Templates>().Read(json, "the test")->Instantiate(&world.canvas);
    }

    /// The text that a binding shows for a value.
    template <class T>
    std::string Show(const char* type, const char* handle, T value, const std::string& more = "") {
        // T is deduced from the argument and has to agree with the type name in the JSON, hence
        // the explicit std::int64_t for "Long" and std::uint64_t for "ULong" in the calls.
        const SubscribableField<T> field(std::move(value));
        // Successive calls publish fields of different types under the same key, so what the call
        // before registered has to go first.
        PropertyManager::Instance().Reset();
        PropertyManager::Instance().AddProperty("Value", field);
        Engine::SceneObject& panel = Bind(type, handle, R"(, "text": "@Text")" + more);
        // The text is copied here because the widget ends with its panel on the next line.
        const std::string text = Find<Engine::Text>(panel, "Text").GetText();
        panel.DestroyNow();
        return text;
    }

    Engine::UiWorld world;
};

ENGINE_COMPONENT(AudioPlayer);

TEST_F(PropertyObserverTest, ValuesTakeTheirForm) {
    EXPECT_EQ(Show("Int", "ToText", -1234), "-1234");
    EXPECT_EQ(Show("Int", "ToText", 7, R"(, "toStringForamt": "D3")"), "007");
    EXPECT_EQ(Show("Int", "AddCommas", 1234567), "1,234,567");
    // Digits beyond the second decimal are cut, not rounded: 2.147 billion gives 2.14B, where
    // rounding would give 2.15B.
    EXPECT_EQ(Show("Int", "BFormatOrAddCommans", 2147483647), "2.14B");
    EXPECT_EQ(Show("Long", "KmbFormat", std::int64_t(1234567)), "1.23M");
    // The cast wraps -1 to 2^64 - 1, the greatest value of the type. A detour through a signed
    // number would show "-1" instead.
    EXPECT_EQ(Show("ULong", "ToText", std::uint64_t(-1)), "18446744073709551615");
    // Halves go to the even neighbour, so 2.5 falls to 2 while 3.5 rises to 4. A small negative
    // value must lose its sign: -0.2 shows "0", not "-0".
    for (const auto& [value, rounded] : {std::pair(2.5f, "2"), {3.5f, "4"}, {-2.5f, "-2"}, {2.6f, "3"}, {-0.2f, "0"}})
        EXPECT_EQ(Show("Float", "Round", value), rounded) << value;
    EXPECT_EQ(Show("Float", "Ceiling", 2.1f), "3");
    EXPECT_EQ(Show("Float", "Floor", -2.1f), "-3");
    // The shortest digits that identify the float are expected, not the digits of its exact binary
    // value, which begin 0.100000001.
    EXPECT_EQ(Show("Float", "ToText", 0.1f), "0.1");
    EXPECT_EQ(Show("String", "ToText", std::string("Bob")), "Bob");
    EXPECT_EQ(Show("Bool", "ToText", true), "True");
    EXPECT_EQ(Show("TimeSpan", "ToText", Core::TimeSpan::FromSeconds(90)), "00:01:30");
    EXPECT_EQ(Show("WorldMapPosition", "ToText", WorldMapPosition(3, 12, 34)), "K:3 X:12 Y:34");
    const Core::DateTime local(2019, 3, 7, 9, 5, 30, Core::DateTimeKind::Local);
    EXPECT_EQ(Show("DateTime", "ToText", local), "03/07/2019 09:05:30");
    // The expected text is computed rather than written out, because the distance from local to
    // universal time depends on the time zone of the machine.
    EXPECT_EQ(Show("DateTime", "ToText", local, R"(, "isUniversal": true)"), local.ToUniversalTime().ToString());
    EXPECT_THAT(world.complaints, IsEmpty());
}

// The text is written even while the badge is hidden: 0 and -1 set "0" and "-1" on the text but
// switch the widget off. From 100 on the text stays at "99" and the plus object is switched on.
TEST_F(PropertyObserverTest, ABadgeShowsTwoDigitsAndAPlusSign) {
    SubscribableField<int> field;
    PropertyManager::Instance().AddProperty("Value", field);
    auto& panel = Bind("Int", "RedHint", R"(, "text": "@Text", "sceneObject": "@Widget", "postFix": "@Plus")");
    struct Case {
        int value;
        const char* text;
        bool isShown, hasPlus;
    };
    for (const Case& c : {Case{0, "0", false, false}, Case{99, "99", true, false}, Case{100, "99", true, true},
                          Case{-1, "-1", false, false}}) {
        field.SetValue(c.value);
        world.Step();
        EXPECT_EQ(Find<Engine::Text>(panel, "Text").GetText(), c.text);
        EXPECT_EQ(Find<Engine::Image>(panel, "Widget").GetObject().IsActiveSelf(), c.isShown) << c.value;
        EXPECT_EQ(Find<Engine::Text>(panel, "Plus").GetObject().IsActiveSelf(), c.hasPlus) << c.value;
        // The template gives Plus a Text without content, so the sign comes from the binding, and
        // it is there even in the cases where Plus is hidden.
        EXPECT_EQ(Find<Engine::Text>(panel, "Plus").GetText(), "+");
    }
}

TEST_F(PropertyObserverTest, WidgetsFollowTheirValue) {
    SubscribableField<float> share{0.5f};
    SubscribableField<bool> flag{true};
    auto& manager = PropertyManager::Instance();
    manager.AddProperty("Value", share);
    // Both bindings read the same field, but each call of Bind builds its own panel, so the slider
    // and the image belong to different objects.
    EXPECT_EQ(Find<Engine::Slider>(Bind("Float", "SliderPercentage", R"(, "slider": "@Widget")"), "Widget").Value(),
              0.5f);
    EXPECT_EQ(Find<Engine::Image>(Bind("Float", "ImageFillAmount", R"(, "image": "@Widget")"), "Widget").FillAmount(),
              0.5f);

    // "Value" changes from a float to a bool here, so the old field must be dropped before the new
    // one is added.
    manager.Reset();
    manager.AddProperty("Value", flag);
    auto& toggle = Find<Engine::Toggle>(Bind("Bool", "ToToggle", R"(, "toggle": "@Widget")"), "Widget");
    auto& slider = Find<Engine::Slider>(Bind("Bool", "IsInteractable", R"(, "selectable": "@Widget")"), "Widget");
    auto& player = Find<AudioPlayer>(Bind("Bool", "IsPlayAudio", R"(, "audioPlayerSoundEngine": "@Widget")"), "Widget");
    // A bare "@" names the object that carries the binding, so this panel switches itself off and
    // on.
    auto& own = Bind("Bool", "Visible", R"(, "sceneObject": "@")");
    // The flag starts as true, so beginning with false makes both rounds a real change. The second
    // round also needs the panel that the first one hid to be still subscribed.
    for (const bool value : {false, true}) {
        flag.SetValue(value);
        world.Step();
        EXPECT_EQ(toggle.IsOn(), value);
        EXPECT_EQ(slider.IsInteractable(), value);
        // This handle passes on the opposite of the flag: true means that the player may not play
        // now.
        EXPECT_EQ(player.canPlay, !value);
        EXPECT_EQ(own.IsActiveSelf(), value) << "a hidden object still hears of its value";
    }

    manager.Reset();
    SubscribableField<Engine::Vector3> place{Engine::Vector3{1, 2, 3}};
    manager.AddProperty("Value", place);
    auto& moved = Bind("Vector3", "ToLocalPosition", R"(, "transform": "@Widget")");
    EXPECT_EQ(Find<Engine::Image>(moved, "Widget").GetTransform().LocalPosition(), (Engine::Vector3{1, 2, 3}));
    EXPECT_THAT(world.complaints, IsEmpty());
}

// Loads may finish in another order than they were asked for, so a binding has to drop a sprite
// that a later request has replaced.
TEST_F(PropertyObserverTest, OnlyTheLastSpriteAskedForIsShown) {
    using Utility::Resource::LoadManager;
    Engine::UseOwnContent(world);
    Engine::Texture texture(1, 1);
    // The pixel array has to match the 1 x 1 size before the texture is encoded.
    texture.pixels.resize(1);
    for (const char* const file : {"a.png", "b.png"}) world.folder.Write(file, Engine::EncodePng(texture));
    PropertyObserve::PropertyBindInfo binding;
    auto& image = world.Make<Engine::Image>("image", {});
    binding.image = image;
    // "a" is requested first but is overtaken by "b", whose extra request has a higher priority.
    // When "a" arrives last it must not replace "b", the sprite asked for last.
    binding.LoadSprite("a.png");
    binding.LoadSprite("b.png");
    LoadManager::Instance()->LoadResource<Engine::Sprite>("b.png", {.priority = 1});  // which arrives first now
    world.Skip(1);
    ASSERT_TRUE(image.GetSprite());
    EXPECT_EQ(image.GetSprite()->name, "b");

    SubscribableField<std::string> path{"a.png"};
    PropertyManager::Instance().AddProperty("Value", path);
    auto& bound = Find<Engine::Image>(Bind("String", "AsImageSprite", R"(, "image": "@Widget")"), "Widget");
    world.Skip(1);
    // The second given to the failing load matters: without it the check would pass merely because
    // nothing had happened yet.
    path.SetValue("missing.png");
    world.Skip(1);
    ASSERT_TRUE(bound.GetSprite()) << "a picture that is missing leaves the old one";
    EXPECT_EQ(bound.GetSprite()->name, "a");
}

// One component holds three bindings, two of them on the same key. The first names both a
// textHandler and a text, and the handler wins: "Gold" shows the amount while "Other" is left to
// the third binding.
TEST_F(PropertyObserverTest, SeveralValuesOnOneObject) {
    SubscribableField<std::int64_t> gold{1234567};
    auto& panel = world.Service<Engine::Templates>()
                      .Read(R"({"name": "Panel", "components": {
        "PropertysObserver": {"bindingInfos": [
            {"propertyKey": "PlayerHasGold", "propertyType": "Long", "handleType": "KmbFormat", "textHandler": "@Gold",
             "text": "@Other"},
            {"propertyKey": "PlayerLevel", "propertyType": "Int", "handleType": "Visible"},
            {"propertyKey": "PlayerLevel", "propertyType": "Int", "handleType": "ToText", "text": "@Other"}]}},
        "children": [{"name": "Gold", "components": {"Text": {}, "UITextHandler": {}}},
                     {"name": "Other", "components": {"Text": {}}}]})",
                            "the test")
                      ->Instantiate(&world.canvas);
    // A binding may be created before its field exists. It shows the default of its type until
    // then.
    EXPECT_EQ(Find<Engine::Text>(panel, "Gold").GetText(), "0") << "nothing is published yet";
    // The enum key and the name "PlayerHasGold" in the JSON lead to the same property.
    PropertyManager::Instance().AddProperty(PropertyObserve::PropertyKey::PlayerHasGold, gold);
    world.Step();
    EXPECT_EQ(Find<Engine::Text>(panel, "Gold").GetText(), "1.23M");
    EXPECT_EQ(Find<Engine::Text>(panel, "Other").GetText(), "0");
    // An Int has no "Visible" form, so the second binding complains once. The third still works,
    // as the "0" in "Other" shows.
    EXPECT_THAT(
        world.complaints,
        ElementsAre(testing::HasSubstr("Property( type:Int, name:PlayerLevel, handle:Visible ) don't handle!")));

    const auto handle = Find<UITextHandler>(panel, "Gold").Handle();
    EXPECT_EQ(handle->UseCount(), 3) << "the handler's, the binding's and this one";
    // Ending the component must release its share of the handle, so the count falls from 3 to 2,
    // and must also end the subscription: the later value 5 no longer reaches the text.
    panel.Get<PropertysObserver>()->DestroyNow();
    EXPECT_EQ(handle->UseCount(), 2);
    gold.SetValue(5);
    world.Step();
    EXPECT_EQ(Find<Engine::Text>(panel, "Gold").GetText(), "1.23M");
}

TEST_F(PropertyObserverTest, AWindowFromAFileFollowsItsValuesUntilItCloses) {
    using CommonUtility::EventSystem::EventListener;
    // Assets are looked up in the content folder, so it has to point to the test's folder before
    // the template is loaded by name.
    world.Service<Engine::Folders>().content = world.folder.path;
    world.folder.Write("PlayerPanel.template", R"({"name": "PlayerPanel", "children": [
        {"name": "Gold", "components": {"Text": {}, "PropertyObserver": {"bindingInfo": {
            "propertyKey": "PlayerHasGold", "propertyType": "Long", "handleType": "KmbFormat", "text": "@Gold"}}}},
        {"name": "Mails", "components": {"Text": {}, "PropertyObserver": {"bindingInfo": {
            "propertyKey": "MailUnreadCount", "propertyType": "Int", "handleType": "RedHint", "text": "@Mails",
            "postFix": "@Mails/Plus"}}},
         "children": [{"name": "Plus", "components": {"Text": {}, "UITextHandler": {}}}]}]})");
    const auto window = world.Service<Engine::Assets>().LoadNow<Engine::Template>("PlayerPanel");
    ASSERT_TRUE(window);
    SubscribableField<std::int64_t> gold;
    SubscribableField<int> mails;
    PropertyManager::Instance().AddProperty(PropertyObserve::PropertyKey::PlayerHasGold, gold);
    PropertyManager::Instance().AddProperty(PropertyObserve::PropertyKey::MailUnreadCount, mails);
    auto& panel = window->Instantiate(&world.canvas);
    gold.SetValue(1234567);
    mails.SetValue(150);
    // Both values were set after the panel was built, and they wait for the step: the text still
    // has the 0 it was created with.
    EXPECT_EQ(Find<Engine::Text>(panel, "Gold").GetText(), "0");
    world.Step();
    EXPECT_EQ(Find<Engine::Text>(panel, "Gold").GetText(), "1.23M");
    EXPECT_EQ(Find<Engine::Text>(panel, "Mails").GetText(), "99");
    EXPECT_EQ(Find<Engine::Text>(panel, "Plus").GetText(), "+");
    EXPECT_TRUE(Find<Engine::Text>(panel, "Plus").GetObject().IsActive());

    const auto* const listeners = Utility::MemoryManagement::ObjectPoolManager::Instance().GetPool<EventListener>();
    // The count is taken while both bindings hold a listener from the pool. Closing the window
    // must give back both, so it rises by exactly two.
    const int idle = listeners->UsableCount();
    panel.DestroyNow();
    EXPECT_EQ(listeners->UsableCount(), idle + 2) << "a closed window leaves no subscription";
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(PropertyObserverTest, ANameKeepsItsFirstType) {
    using namespace PropertyObserve;
    PropertyNameInfo info;
    // Building the table must not complain about a name entered twice. The number has to be
    // adapted whenever a name is added or removed.
    EXPECT_EQ(info.nameToTypeDic.size(), 90u);
    EXPECT_THAT(world.complaints, IsEmpty());
    // The name is already mapped to Long, so the new type is refused with a complaint and the old
    // one stays.
    info.AddNameToTypeMapping(PropertyKey::PlayerHasGold, PropertyType::Int);
    EXPECT_EQ(info.nameToTypeDic.at(PropertyKey::PlayerHasGold), PropertyType::Long);
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("propertyName( PlayerHasGold ) existed")));
}

}  // namespace
