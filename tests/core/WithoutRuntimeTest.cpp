/*
 * Shows that object pools, state machines and dates work without an engine runtime.
 */
#include <gtest/gtest.h>

#include "core/memory/RefCountedObject.h"
#include "core/state/FiniteState.h"
#include "core/types/DateTime.h"
#include "engine/loop/Runtime.h"

namespace {

class LonelyShell : public Utility::MemoryManagement::RefCountedObject<LonelyShell> {
public:
    using RefCountedObject::Allocate;
};

TEST(WithoutRuntimeTest, PoolsMachinesAndDatesServeABattleComputer) {
    ASSERT_EQ(Engine::Runtime::CurrentOrNull(), nullptr);

    // The handle ends with the statement and the shell returns to its pool, so the next one has
    // the same address.
    const LonelyShell* const first = LonelyShell::Allocate().Get();
    EXPECT_EQ(LonelyShell::Allocate().Get(), first);

    Utility::FiniteState<int> state(1);
    state.Transit(2);
    EXPECT_EQ(state.Tick(), 2);
    EXPECT_GE(state.Elapsed(), 0);

    EXPECT_GT(Core::DateTime::Now().Year(), 2000);
}

}  // namespace
