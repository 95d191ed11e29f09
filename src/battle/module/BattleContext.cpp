/*
 * Carries pooled objects from birth to end. Make opens a Birth, which takes the block and leaves
 * the context in a thread-local for the constructor of Pooled to pick up; Finish then hands the
 * block over to the object. When the last handle goes, OnRelease destructs the object, frees the
 * block and drops its hold on the context.
 */
#include "battle/module/BattleContext.h"

#include "battle/module/BattleModule.h"
#include "battle/units/base/BaseUnit.h"
#include "battle/units/records/Simulator.h"

namespace GameLogic {

namespace {

/// Passes the context from Make to the constructor of Pooled, past the constructors of all classes between them.
thread_local BattleContext* contextOfNewObject = nullptr;

}  // namespace

BattleContext::BattleContext()
    : formulaHooks{.onMissHappen = [this] { attack.OnMissHappen(); },
                   .onCriticalHappen = [this] { attack.OnCriticalHappen(); },
                   .onLowboundHappen = [this] { attack.OnLowboundHappen(); },
                   .onDRHappen = [this] { attack.OnDRHappen(); }} {}

Handle<BattleContext> BattleContext::Create() {
    return Handle<BattleContext>(new BattleContext);
}

void BattleContext::BeginBattle() {
    switches = {.LOG_BATTLE = Simulator::LOG_BATTLE,
                .LOG_MOVEMENT = Simulator::LOG_MOVEMENT,
                .NO_DAMAGE_FLAG = BattleModule::NO_DAMAGE_FLAG,
                .SHIP_CAN_ATTACK = BaseUnit::SHIP_CAN_ATTACK,
                .USE_SERVER_UNIT_POOL = BaseUnit::USE_SERVER_UNIT_POOL,
                .USE_CLIENT_UNIT_POOL = BaseUnit::USE_CLIENT_UNIT_POOL,
                .USE_INFO_POOL = BaseUnit::USE_INFO_POOL,
                .USE_SETTING_POOL = BaseUnit::USE_SETTING_POOL,
                .USE_POOL = BaseUnit::USE_POOL};
    attack.ResetAttackEvent();
    onFireAmount = 0;
    lastArrival.reset();
}

// The size noted at birth decides, not the switches, so a block goes back to where it came from
// even if BeginBattle has changed them since.
void BattleContext::Free(void* block, std::uint32_t pooledSize) noexcept {
    if (pooledSize)
        _memory.GiveBack(block, pooledSize);
    else
        ::operator delete(block);
}

BattleContext::Birth::Birth(BattleContext& context, std::size_t size, bool isPooled)
    : context(context),
      pooledSize(isPooled ? std::uint32_t(size) : 0),
      block(isPooled ? context._memory.Take(size) : ::operator new(size)) {
    // Set only once the block is there: if taking it throws, no ~Birth runs to clear this.
    contextOfNewObject = &context;
}

BattleContext::Birth::~Birth() {
    if (!block) return;
    // The constructor may have thrown before it reached Pooled, and a later object would then pick
    // up this context.
    contextOfNewObject = nullptr;
    context.Free(block, pooledSize);
}

void BattleContext::Birth::Finish(Pooled& object) {
    object._pooledSize = pooledSize;
    --object._useCount;  // the count that kept it while it was constructed
    ++context._liveObjects;
    // Each live object holds the context, and with it the memory that it lies in.
    context.Retain();
    block = nullptr;
}

// Cleared as it is taken, so that an object made without a context afterwards finds null.
Pooled::Pooled() : _context(std::exchange(contextOfNewObject, nullptr)) {}

MemorySource Pooled::Memory() const {
    return _context ? _context->Memory() : MemorySource();
}

void Pooled::OnRelease() noexcept {
    BattleContext& context = *_context;
    void* const block = dynamic_cast<void*>(this);  // only reads where the whole object begins
    // Read before the destructor runs, after which the fields are gone.
    const std::uint32_t pooledSize = _pooledSize;
    _useCount = 1;  // a handle that a destructor takes must not end it again
    this->~Pooled();
    context.Free(block, pooledSize);
    --context._liveObjects;
    // Comes last, as it can delete the context together with its memory.
    context.Release();
}

}  // namespace GameLogic
