/*
 * Checks values that tell listeners of their changes, and the manager that publishes such values
 * under names. A change is queued by the assignment and delivered by a step of the world, so most
 * tests assign, step and then compare what a watcher wrote down. A subscription goes by name and
 * may exist before its value, outlast it and move on to the next one. The fixture uses the shared
 * manager, and the last test sets a second one beside it.
 */
#include "events/properties/PropertyManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "events/bus/EventSystemEntry.h"

namespace CommonUtility::EventSystem {
namespace {

using PropertyObserve::PropertyKey;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

/// Writes down what it hears.
struct Watcher : Engine::Tracked {
    std::vector<std::pair<int, int>> heard;
    // For subscriptions by name, which pass the two values.
    void OnChange(int last, int now) { heard.emplace_back(last, now); }
    // For listeners on the field itself. The values are read from the event when it is delivered,
    // not when the change was made.
    void OnEvent(const SubscribableFieldEvent<int>& event) { heard.emplace_back(event.LastValue(), event.Value()); }
    // Takes no arguments and so fits a value of whatever type. The pair of -1 marks that a call
    // came.
    void OnAnything() { heard.emplace_back(-1, -1); }
};

class PropertyManagerTest : public testing::Test {
protected:
    PropertyManagerTest() { EventSystemEntry::Instance(); }

    // Delivers what is queued, then takes the list and leaves it empty for the next expectation.
    auto Heard() {
        world.Step();
        return std::exchange(watcher.heard, {});
    }
    // Gives null when the manager refuses the name, as it does for an empty one.
    static std::shared_ptr<PropertyListener<int>> Watch(Watcher& watcher, PropertyName name = PropertyKey::HelpCount) {
        return PropertyManager::Instance().Subscribe<int>(name, &Watcher::OnChange, &watcher);
    }

    Engine::TestWorld world;
    Watcher watcher;
    PropertyManager& manager = PropertyManager::Instance();
};

TEST_F(PropertyManagerTest, EachAssignmentIsToldOnceWithTheValuesAtItsDelivery) {
    SubscribableField<int> field{5};
    const auto listener = field.AddValueChangeListener(&Watcher::OnEvent, &watcher);
    EXPECT_THAT(Heard(), IsEmpty()) << "nobody is told of the initial value";
    // Assigning an equal value counts as a change too and arrives as (5, 5).
    field.SetValue(5);
    EXPECT_THAT(watcher.heard, IsEmpty()) << "never inside the assignment";
    EXPECT_THAT(Heard(), ElementsAre(Pair(5, 5)));
    field.SetValue(6);
    field.SetValue(7);
    // Two assignments make two calls, but both are delivered after the second. The field then
    // holds 7 with 6 before it, so neither call shows (5, 6).
    EXPECT_THAT(Heard(), ElementsAre(Pair(6, 7), Pair(6, 7)));
    // Tells the present pair again without changing it.
    field.NotifyValueChanged();
    EXPECT_THAT(Heard(), ElementsAre(Pair(6, 7)));
    field.SetValue(8);
    // The change to 8 is already queued, and ending the registration must still silence it.
    listener->Unregister();
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(PropertyManagerTest, HoldersOfOneTypeDoNotHearOfEachOther) {
    // Both fields send events of the same type, so the listener has to be tied to its own field
    // and not to the type.
    SubscribableField<int> field, other;
    field.AddValueChangeListener(&Watcher::OnAnything, &watcher);
    other.SetValue(1);
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(PropertyManagerTest, AChangeOutlivesItsHolder) {
    auto text = std::make_unique<SubscribableField<std::string>>();
    std::string heard;
    text->AddValueChangeListener([&](const SubscribableFieldEvent<std::string>& event) { heard = event.Value(); });
    // A text of this length is kept on the heap. If the queued change merely referred to the
    // field, the handler would read freed memory after the reset.
    text->SetValue("a text that is too long to lie in the string itself");
    text.reset();
    world.Step();
    EXPECT_EQ(heard, "a text that is too long to lie in the string itself");
}

TEST_F(PropertyManagerTest, AValueOfUnknownTypeIsReadAsData) {
    SubscribableField<int> field{3};
    // Through this interface the value's type is unknown to the caller. Handlers get both values
    // as data and have to name the type themselves to take them out.
    const ISubscribableField& any = field;
    std::vector<std::pair<int, int>> heard;
    any.AddValueChangeListener([&](const Engine::DataPtr& last, const Engine::DataPtr& now) {
        heard.emplace_back(Engine::TakeData<int>(last), Engine::TakeData<int>(now));
    });
    field.SetValue(4);
    world.Step();
    EXPECT_THAT(heard, ElementsAre(Pair(3, 4)));
    EXPECT_EQ(Engine::TakeData<int>(any.ObjectValue()), 4);
}

TEST_F(PropertyManagerTest, ASubscriptionWaitsForItsValue) {
    const auto listener = Watch(watcher);
    // With no value published yet, the listener reads the type's default.
    EXPECT_EQ(listener->Value(), 0);
    SubscribableField<int> field{5};
    // The plain text names the same property as the key that the listener used. The waiting
    // listener hears of the publication as a change from 0 to 5.
    EXPECT_TRUE(manager.AddProperty("HelpCount", field));
    EXPECT_EQ(listener->Value(), 5);
    EXPECT_THAT(Heard(), ElementsAre(Pair(0, 5)));

    const auto late = Watch(watcher);
    EXPECT_EQ(late->Value(), 5);
    EXPECT_THAT(Heard(), IsEmpty()) << "a later subscriber hears from the next change on";
    manager.GetProperty<int>(PropertyKey::HelpCount)->SetValue(6);
    // Two pairs, because both subscriptions write to the same watcher.
    EXPECT_THAT(Heard(), ElementsAre(Pair(5, 6), Pair(5, 6)));
}

TEST_F(PropertyManagerTest, ASubscriptionFollowsItsName) {
    const auto listener = Watch(watcher);
    SubscribableField<int> first, second{20};
    manager.AddProperty(PropertyKey::HelpCount, first);
    EXPECT_TRUE(manager.RemoveProperty(PropertyKey::HelpCount));
    EXPECT_FALSE(manager.RemoveProperty(PropertyKey::HelpCount));
    EXPECT_FALSE(manager.GetProperty<int>(PropertyKey::HelpCount));
    // Discards what the publication may have brought, so that the next expectation sees the
    // assignment alone.
    Heard();
    first.SetValue(1);
    EXPECT_THAT(Heard(), ElementsAre(Pair(0, 1))) << "it stays with the removed value until there is a new one";
    EXPECT_TRUE(manager.AddProperty(PropertyKey::HelpCount, second));
    // The subscription has moved to the second value, so this assignment goes unheard. The move
    // itself is told as (0, 20): it counts from 0 and not from the 1 that the first value held.
    first.SetValue(2);
    EXPECT_THAT(Heard(), ElementsAre(Pair(0, 20)));
}

TEST_F(PropertyManagerTest, AnEndedSubscriptionIsSilentForGood) {
    const auto listener = Watch(watcher);
    SubscribableField<int> field;
    manager.AddProperty(PropertyKey::HelpCount, field);
    field.SetValue(1);
    // The change to 1 is still queued and must not arrive. Ending the subscription a second time
    // has no effect.
    listener->Unsubscribe();
    listener->Unsubscribe();
    EXPECT_TRUE(listener->IsUnsubscribed());
    // The field holds 1, but an ended subscription gives the default again. Publishing the field
    // anew below does not revive it.
    EXPECT_EQ(listener->Value(), 0);
    manager.RemoveProperty(PropertyKey::HelpCount);
    manager.AddProperty(PropertyKey::HelpCount, field);
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(PropertyManagerTest, AHandlerMayEndItsOwnAndOtherSubscriptions) {
    SubscribableField<int> field;
    manager.AddProperty(PropertyKey::HelpCount, field);
    std::vector<std::shared_ptr<IPropertyListener>> listeners;
    std::string calls;
    for (int i = 0; i < 3; ++i)
        listeners.push_back(manager.Subscribe<int>(PropertyKey::HelpCount, [&, name = std::string(40, char('a' + i))] {
            // The list is emptied before the loop, so the handler may drop the last outside owner
            // of its own subscription here.
            for (const auto& listener : std::exchange(listeners, {})) listener->Unsubscribe();
            // Read after the handler has ended itself. The name has 40 characters and so lies on
            // the heap, where a closure destroyed too early would show. Just "a" is expected,
            // since the first call silences the other two.
            calls += name[0];
        }));
    field.SetValue(1);
    world.Step();
    EXPECT_EQ(calls, "a");
}

TEST_F(PropertyManagerTest, ASubscriberThatDiesWithoutAWordHearsNothing) {
    SubscribableField<int> field;
    manager.AddProperty(PropertyKey::HelpCount, field);
    std::weak_ptr<IPropertyListener> subscription;
    {
        // Dies with a change still queued for it and without ending either subscription. The step
        // must skip it, and the manager must let go of the subscription, which it alone still
        // owns.
        Watcher brief;
        subscription = Watch(brief);
        field.AddValueChangeListener(&Watcher::OnEvent, &brief);
        field.SetValue(1);
    }
    world.Step();
    EXPECT_TRUE(subscription.expired());
}

TEST_F(PropertyManagerTest, WhatCannotBeIsRefused) {
    SubscribableField<int> number;
    SubscribableField<std::int64_t> large;
    EXPECT_FALSE(manager.AddProperty("", number));
    EXPECT_FALSE(manager.AddProperty(PropertyKey::None, number));
    EXPECT_FALSE(Watch(watcher, ""));
    EXPECT_FALSE(manager.Subscribe<int>("Coal", std::function<void(int, int)>()));
    // Waits for a 64-bit value under a name that an int will take first.
    const auto waiting = manager.Subscribe<std::int64_t>("Coal", &Watcher::OnAnything, &watcher);
    EXPECT_THAT(world.complaints, IsEmpty());

    EXPECT_TRUE(manager.AddProperty("Coal", number));
    EXPECT_FALSE(manager.AddProperty("Coal", number));
    EXPECT_FALSE(manager.Subscribe<std::int64_t>("Coal", &Watcher::OnAnything, &watcher));
    EXPECT_FALSE(manager.GetProperty<std::int64_t>("Coal"));
    manager.RemoveProperty("Coal");
    EXPECT_THAT(Heard(), IsEmpty()) << "the name belongs to values of another type";
    EXPECT_TRUE(manager.AddProperty("Coal", large)) << "published in spite of the type";
    large.SetValue(7);
    // Read without a step: the listener looks at the published value directly, and just the calls
    // to handlers wait for delivery.
    EXPECT_EQ(waiting->Value(), 7);

    using testing::HasSubstr;
    // Complaints stand in the order of the calls. The first belongs to the second publication
    // under the name, so publishing the int while a 64-bit subscription was waiting drew none.
    EXPECT_THAT(world.complaints,
                ElementsAre(HasSubstr("Property( Coal ) has existed !!!"),
                            HasSubstr("PropertyName doesn't match the propertyType !!!!, name: Coal, type : "),
                            HasSubstr("Some Listener's propertyName doesn't match the propertyType !!!!, name: Coal")));
}

TEST_F(PropertyManagerTest, ManagersAreIndependent) {
    auto own = PropertyManager::Allocate();
    SubscribableField<bool> ownSwitch{true}, sharedSwitch;
    EXPECT_TRUE(own->AddProperty(PropertyKey::NewbieSwitch, ownSwitch));
    EXPECT_TRUE(manager.AddProperty(PropertyKey::NewbieSwitch, sharedSwitch));
    // The same key is published in both managers, with true here and the default false in the
    // shared one.
    EXPECT_TRUE(own->GetProperty<bool>(PropertyKey::NewbieSwitch)->Value());
    const auto listener = own->Subscribe<bool>(PropertyKey::NewbieSwitch, &Watcher::OnAnything, &watcher);
    const std::weak_ptr<IPropertyListener> kept = listener;
    // One owner is the variable, the other the manager.
    EXPECT_EQ(kept.use_count(), 2);
    listener->Unsubscribe();
    EXPECT_EQ(kept.use_count(), 1) << "it leaves the manager that it came from";
    own.reset();
    // The listener outlives its manager here, so ending it again has to work without one.
    listener->Unsubscribe();
}

}  // namespace
}  // namespace CommonUtility::EventSystem
