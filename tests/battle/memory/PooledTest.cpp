/*
 * Checks how battle objects and their lists get memory from a BattleContext and return it when the
 * last handle goes. Addresses are kept and compared with those of later objects to prove reuse.
 * The switch USE_POOL, failing constructors and handles that outlive the context's owner are the
 * special cases. The last test works directly on the memory beneath.
 */
#include <cstring>
#include <stdexcept>

#include "battle/TestBattle.h"

namespace GameLogic {
namespace {

struct Mine : Pooled {
    explicit Mine(bool fails = false) {
        // This handle comes and goes before anyone else holds the object. Its release must not
        // destroy the object under construction.
        const Handle<Mine> whileConstructed(this);
        if (fails) throw std::runtime_error("dud");
    }

    int damage = 7;
    Handle<Mine> next;
    BattleList<int> victims{Memory()};
};

TEST(Pooled, ComesOutLikeNewInTheSameMemory) {
    const auto context = BattleContext::Create();
    auto mine = context->Make<Mine>();
    mine->damage = 50;
    mine->victims = {1, 2, 3};
    mine->next = context->Make<Mine>();
    const void* const place = mine.Get();
    const void* const placeOfList = mine->victims.data();

    // The object held by next goes too, so the live count falls from 2 to 0.
    mine = nullptr;
    EXPECT_EQ(context->LiveObjects(), 0);

    mine = context->Make<Mine>();
    EXPECT_EQ(mine.Get(), place);
    EXPECT_EQ(mine->damage, 7);
    EXPECT_FALSE(mine->next);
    EXPECT_TRUE(mine->victims.empty());
    mine->victims = {4, 5, 6};
    EXPECT_EQ(mine->victims.data(), placeOfList);
}

TEST(Pooled, AHandleMayOutliveTheOwnerOfTheContext) {
    // The handle from Create is a temporary that ends with this statement, so the object must keep
    // its context alive. The list then still takes 20,000 bytes from that context.
    const auto mine = BattleContext::Create()->Make<Mine>();
    mine->victims.assign(5000, 1);
    EXPECT_EQ(mine->Context().LiveObjects(), 1);
}

TEST(Pooled, AConstructorThatThrowsGivesItsBlockBack) {
    const auto context = BattleContext::Create();
    const void* const place = context->Make<Mine>().Get();
    EXPECT_THROW(context->Make<Mine>(true), std::runtime_error);
    EXPECT_EQ(context->LiveObjects(), 0);
    EXPECT_EQ(context->Make<Mine>().Get(), place);
}

TEST(Pooled, ObjectsSurviveAChangeOfTheirSwitch) {
    const auto context = BattleContext::Create();
    auto pooled = context->Make<Mine>();
    context->switches.USE_POOL = false;
    const void* const place = pooled.Get();
    pooled = nullptr;

    auto onHeap = context->Make<Mine>();
    EXPECT_NE(onHeap.Get(), place);
    context->switches.USE_POOL = true;
    // An object must return to where it came from, whatever the switch says now. If this heap
    // block went into the pool, the next Make could receive it instead of place.
    onHeap = nullptr;
    EXPECT_EQ(context->Make<Mine>().Get(), place);
}

TEST(BattleMemory, BlocksOfAllSizesAreAlignedAndApart) {
    BattleMemory memory;
    std::vector<std::span<unsigned char>> blocks;
    // The second round takes blocks that the first gave back, so reuse is checked for overlaps as
    // well.
    for (int round = 0; round < 2; ++round) {
        for (const std::size_t size : {1, 16, 17, 1023, 1024, 1025, 2048, 2049, 8192, 8193, 70'000, 1, 1024, 2048}) {
            blocks.emplace_back(static_cast<unsigned char*>(memory.Take(size)), size);
            // Fills the block with its number, starting at 1. An overlapping block would overwrite
            // some of these bytes, and the count below would fall short of the size.
            std::memset(blocks.back().data(), int(blocks.size()), size);
        }
        for (std::size_t block = 0; block < blocks.size(); ++block) {
            EXPECT_EQ(std::uintptr_t(blocks[block].data()) % BattleMemory::Alignment, 0u);
            EXPECT_EQ(std::ranges::count(blocks[block], block + 1), std::ssize(blocks[block]));
        }
        for (const auto block : std::exchange(blocks, {})) memory.GiveBack(block.data(), block.size());
    }
}

}  // namespace
}  // namespace GameLogic
