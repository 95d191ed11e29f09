/*
 * Checks the life of pooled objects: the last Counted handle to let go sends an object to the pool
 * of its class, and it is destroyed instead when the pool is full, pooling is off or the runtime
 * has ended. Shell counts its living instances, which tells resting objects from ended ones. The
 * fixture's TestWorld gives each test pools of its own.
 */
#include "core/memory/RefCountedObject.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "engine/TestWorld.h"
#include "engine/loop/Routine.h"

namespace Utility::MemoryManagement {
namespace {

using testing::ElementsAre;

class Shell : public RefCountedObject<Shell> {
public:
    // The number of unused objects the pool keeps; those that come back beyond it end.
    static constexpr int ReserveSize = 3;
    // Counts held and resting shells alike, and is atomic because the thread test makes and ends
    // them on four threads.
    static inline std::atomic<int> alive = 0;

    int damage = 0;

    Shell() { ++alive; }
    ~Shell() override { --alive; }

    static Counted<Shell> Allocate() { return RefCountedObject::Allocate(); }
};

class RefCountedObjectTest : public testing::Test {
protected:
    Engine::TestWorld world;
};

TEST_F(RefCountedObjectTest, TheLastHolderSendsAnObjectHomeWithItsOldValues) {
    Counted<Shell> first = Shell::Allocate();
    // A bare pointer adds no use, so the test can watch the object while the handles come and go.
    Shell* const object = first.Get();
    first->damage = 7;
    EXPECT_EQ(first->UseCount(), 1);
    {
        const Counted<Shell> second = first;
        first = nullptr;
        EXPECT_EQ(object->UseCount(), 1);
    }
    const auto* const pool = ObjectPoolManager::Instance().GetPool<Shell>();
    EXPECT_EQ(pool->UsableCount(), 1);
    object->Release();  // one too many
    // The surplus release must not put the object into the pool twice, or two later callers would
    // share it.
    EXPECT_EQ(pool->UsableCount(), 1);

    const Counted<Shell> again = Shell::Allocate();
    EXPECT_EQ(again.Get(), object);
    // The pool resets nothing: whoever allocates must set the fields anew.
    EXPECT_EQ(again->damage, 7);
}

TEST_F(RefCountedObjectTest, WhatThePoolHasNoRoomForEnds) {
    std::vector<Counted<Shell>> shells;
    for (int i = 0; i < 5; ++i) shells.push_back(Shell::Allocate());
    EXPECT_EQ(Shell::alive, 5);
    shells.clear();
    EXPECT_EQ(Shell::alive, 3);
    Shell::SetReserveSize(2);
    // A smaller reserve also ends objects that already rest in the pool, here one of three.
    EXPECT_EQ(Shell::alive, 2);

    const auto* const pool = ObjectPoolManager::Instance().GetPool<Shell>();
    EXPECT_THAT(
        (std::vector{pool->CreatedObjectCount(), pool->AllocateCount(), pool->FreeCount(), pool->UsableCount()}),
        ElementsAre(5, 5, 5, 2));
}

TEST_F(RefCountedObjectTest, WithoutPoolingEveryObjectIsNewAndEndsWithItsLastHolder) {
    USE_POOL = false;
    // The unnamed handle dies at the end of this statement, and the object with it.
    Shell::Allocate();
    EXPECT_EQ(Shell::alive, 0);
    USE_POOL = true;
    const Counted<Shell> pooled = Shell::Allocate();
    EXPECT_EQ(Shell::alive, 1);
}

TEST_F(RefCountedObjectTest, AnObjectInUseIsNotTakenBack) {
    const Counted<Shell> held = Shell::Allocate();
    auto* const pool = ObjectPoolManager::Instance().GetPool<Shell>();
    // A held object is refused with a complaint in the log and no exception, and it stays out of
    // the pool.
    pool->Free(*held);
    EXPECT_EQ(pool->UsableCount(), 0);
    EXPECT_THAT(world.complaints,
                ElementsAre(testing::HasSubstr("you should not free a object that useCount != 0 !!!!!")));
}

TEST_F(RefCountedObjectTest, EachClassHasOnePoolThatTakesOnlyItsOwn) {
    auto& manager = ObjectPoolManager::Instance();
    EXPECT_EQ(manager.GetPool<Shell>(), nullptr);
    Shell::Allocate();
    Shell::Allocate();
    ASSERT_THAT(manager.GetPools(), ElementsAre(testing::Pointee(testing::Property(&RefCountedObjectPool::TypeName,
                                                                                   "Utility.MemoryManagement.Shell"))));
    class Other : public RefCountedObject<Other> {
    } other;
    EXPECT_THROW(manager.GetPool<Shell>()->Free(other), std::invalid_argument);
}

TEST(RefCountedObjectEndTest, AnObjectMayOutliveTheRuntimeThatPooledIt) {
    Counted<Shell> survivor;
    {
        const Engine::TestWorld world;
        survivor = Shell::Allocate();
        // This one goes back at once and ends with the pool, so only the survivor is left after
        // the block.
        Shell::Allocate();
    }
    EXPECT_EQ(Shell::alive, 1);
    survivor = nullptr;
    EXPECT_EQ(Shell::alive, 0);
}

TEST_F(RefCountedObjectTest, ObjectsGoThroughThreadsAndBack) {
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([] {
            for (int n = 0; n < 2000; ++n) {
                // Up to eight shells are in use at once, more than the reserve, so returning and
                // ending them overlap between the threads.
                const Counted<Shell> one = Shell::Allocate(), two = Shell::Allocate();
                one->damage = two->damage = n;
            }
        });
    for (std::thread& thread : threads) thread.join();
    EXPECT_LE(Shell::alive, 3);
}

class Request : public YieldableRefCountedObject<Request> {
public:
    bool done = false;
    bool IsDone() const override { return done; }
    static Counted<Request> Allocate() { return RefCountedObject::Allocate(); }
};

TEST_F(RefCountedObjectTest, ARoutineWaitsForAYieldableObject) {
    const Counted<Request> request = Request::Allocate();
    // The handle is passed by value, so the coroutine's frame holds the request for as long as it
    // waits.
    const auto wait = [](Counted<Request> awaited) -> Engine::Routine { co_await awaited; };
    const Engine::RoutineHandle routine = world.StartRoutine(wait(request));
    world.Step();
    EXPECT_TRUE(routine.IsRunning());
    request->done = true;
    world.Step();
    EXPECT_TRUE(routine.IsDone());
}

}  // namespace
}  // namespace Utility::MemoryManagement
