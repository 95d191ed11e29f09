/*
 * One event of each sampled class goes through the shared bus, to prove that it arrives one frame
 * later and then lies in its pool again. Most samples come from the catalogue headers themselves:
 * EVENT_MADE_BY is redefined before they are included, so each declaration made with it also calls
 * AddSample during static initialisation. The single test adds the remaining classes by hand,
 * sends everything, makes one step and checks each sample.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "events/bus/DeclareEvent.h"
#include "events/bus/EventSystemEntry.h"

namespace {

using CommonUtility::EventSystem::Counted;
using CommonUtility::EventSystem::EventSystem;

struct Sample {
    std::string event;
    std::function<void(int& heard)> listenAndSend;
    std::function<bool()> isInItsPool;
};
// Stands above the catalogue headers because their static flags fill it. Within one source file
// statics are initialised from top to bottom, so the vector exists before the first sample is
// added.
std::vector<Sample> samples;

/// The event is sent with empty fields.
template <class Event, class... Fields>
bool AddSample(Counted<Event> (*factory)(Fields...)) {
    samples.push_back({typeid(Event).name(),
                       [factory](int& heard) {
                           // An event that is tagged with its first number has the tag 0 here.
                           EventSystem::Instance().RegisterListenerWithTag<Event>([&heard] { ++heard; }, 0);
                           // References and const are stripped from each parameter type to build
                           // an empty value, for example std::string() for a const std::string&.
                           // Without ForceNow the event waits for the driver.
                           EventSystem::Instance().SendEvent(factory(std::remove_cvref_t<Fields>()...));
                       },
                       [] {
                           using Utility::MemoryManagement::ObjectPoolManager;
                           // Exactly one object may be idle. It would be none if something still
                           // held the event, and two if a class were sampled twice.
                           return ObjectPoolManager::Instance().GetPool<Event>()->UsableCount() == 1;
                       }});
    // The result only serves to initialise a static flag, since a bare call cannot stand outside a
    // function.
    return true;
}

}  // namespace

// Whatever the headers below declare adds its own sample.
#undef EVENT_MADE_BY
// The class is declared as usual through EVENT_CLASS, and the flag after it adds the sample.
#define EVENT_MADE_BY(Factory, Class, ...)    \
    EVENT_CLASS(Factory, Class, __VA_ARGS__); \
    [[maybe_unused]] static const bool is##Class##Sampled = AddSample(&Class::Factory<>)

#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/CaptainEvents.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/CutsceneEvents.h"
#include "events/catalogue/GuildEvents.h"
#include "events/catalogue/GuildHelpEvents.h"
#include "events/catalogue/GuildRelationEvents.h"
#include "events/catalogue/ItemEvents.h"
#include "events/catalogue/PartEvents.h"
#include "events/catalogue/PlayerEvents.h"
#include "events/catalogue/QuestEvents.h"
#include "events/catalogue/RallyEvents.h"
#include "events/catalogue/ScheduleEvents.h"
#include "events/catalogue/SevenDaysEvents.h"
#include "events/catalogue/ShipEvents.h"
#include "events/catalogue/StageEvents.h"
#include "events/catalogue/StoreEvents.h"
#include "events/catalogue/TechEvents.h"
#include "events/catalogue/TimeEvents.h"
#include "events/catalogue/TimerRewardEvents.h"
#include "events/catalogue/TutorialEvents.h"
#include "events/catalogue/WarWeaponEvents.h"
#include "events/catalogue/WorldMapEvents.h"
#include "protocol/messages/Session.h"

namespace {

TEST(EveryEvent, ArrivesInTheNextFrameAndReturnsToItsPool) {
    AddSample(&AppliedApplicationNotifyEvent::Allocate);
    AddSample(&AuthorityModifyNotifyEvent::Allocate<>);
    AddSample(&BattleUnitEvent::Allocate<>);
    AddSample(&MoveToStageSpotLight::Alloc<>);
    AddSample(&NotifyItemRefresh::Allocate);
    AddSample(&NotifyShipRefreshEvent::Allocate);
    AddSample(&NotifyRewardListEvent::Allocate);
    AddSample(&QuestItemClickEvent::Allocate);
    AddSample(&RandomGuildResponseEvent::Allocate);
    // Allocate is overloaded here, so the types are spelled out to choose the version that takes a
    // player name.
    AddSample<ReinforceNotifyEvent, ReinforceNotifyEvent::NotifyType, std::string>(&ReinforceNotifyEvent::Allocate);
    AddSample(&RemovePositionSyncEvent::Allocate);
    AddSample(&SearchNoGuildPlayerEvent::Allocate);
    AddSample(&ShipyardEquipEvent::ViewPartInfo);

    Engine::TestWorld world;
    EventSystemEntry::Instance();
    // Sized after the last sample is added. The listeners keep references to these counters, so
    // the vector must not grow from here on.
    std::vector<int> heard(samples.size());
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i].listenAndSend(heard[i]);
    EXPECT_THAT(heard, testing::Each(0));
    world.Step();
    for (std::size_t i = 0; i < samples.size(); ++i) {
        EXPECT_EQ(heard[i], 1) << samples[i].event;
        EXPECT_TRUE(samples[i].isInItsPool()) << samples[i].event;
    }
    // The bus reports an exception from a listener as a complaint, so an empty list means that
    // none was thrown.
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
