/*
 * Keeps a single clock and offset in a service that all these components share, and copies the
 * offset into each renderer's material. The frame number stored beside them decides who advances
 * the clock, so the rest only reuse the result.
 */
#include "render/effects/EffectSharedUVOffset.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Renderer.h"

ENGINE_COMPONENT(EffectSharedUVOffset);

namespace {

struct SharedScroll {
    float nowTime = 0;
    // Empty at first, so that it differs from any frame number and the first step computes an
    // offset.
    std::optional<std::uint64_t> frame;  ///< the one that the offset is of
    Engine::Vector2 offset;
};

}  // namespace

void EffectSharedUVOffset::OnEnabled() {
    HOTFIX(OnEnabled);
    _render = Engine::Ref<Engine::Renderer>::Lasting(Get<Engine::Renderer>());
}

void EffectSharedUVOffset::OnDisabled() {
    HOTFIX(OnDisabled);
    _render = nullptr;
}

void EffectSharedUVOffset::OnStart() {
    HOTFIX(OnStart);
    Engine::Log& log = GetRuntime().GetLog();
    const EffectSharedUVOffetInfos* const curves = _sharedUVInfo.Get().get();
    if (!curves) return log.Write(Engine::LogLevel::Warning, "No Shared UV Info");
    constexpr auto Once = Engine::Curve::Beyond::Hold;
    if (curves->_xAnimationCurve->before == Once || curves->_yAnimationCurve->before == Once)
        log.Write(Engine::LogLevel::Warning, "Effect Shared UVOffset Curve Can't Only Play Once");
    // Not reached without curves, so such a component leaves the running clock alone.
    Engine::Service<SharedScroll>().nowTime = 0;
}

void EffectSharedUVOffset::OnFrame() {
    HOTFIX(OnFrame);
    if (!_sharedUVInfo.Get()) return;
    SharedScroll& scroll = Engine::Service<SharedScroll>();
    const Engine::FrameTime& time = GetRuntime().Time();
    // The exchange stores the current frame and yields the former one, so this holds once per
    // frame. Three components at a delta of 0.02 advance the clock by 0.02, not 0.06.
    if (std::exchange(scroll.frame, time.frame) != time.frame) {
        scroll.nowTime += time.delta;
        scroll.offset = _sharedUVInfo.Get()->OffsetAt(scroll.nowTime);
    }
    if (const auto material = _render ? _render->SharedMaterial() : nullptr)
        material->SetArea(MAIN_TEX_STR, material->AreaScale(MAIN_TEX_STR), scroll.offset);
}
