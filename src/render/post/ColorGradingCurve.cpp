/*
 * Evaluates a keyed curve. Looping ones are read from a widened copy that Cache builds, so Cache
 * has to run again after the keys change.
 */
#include "render/post/ColorGradingCurve.h"

#include "engine/script/Hotfix.h"

ColorGradingCurve::ColorGradingCurve(Engine::Curve keys, float zeroValue, bool loop, Engine::Vector2 bounds) {
    curve = std::move(keys);
    m_ZeroValue = zeroValue;
    m_Loop = loop;
    m_Range = Engine::Length(bounds);
}

void ColorGradingCurve::Cache() {
    HOTFIX(Cache);
    if (!m_Loop || curve->keys.size() < 2) return;
    // With keys at 0.2 and 0.9 and a range of 1, copies land at -0.1 and 1.2, which carries the
    // curve across the seam.
    Engine::CurveKey before = curve->keys.back(), after = curve->keys.front();
    before.time -= m_Range;
    after.time += m_Range;
    m_InternalLoopingCurve = curve.Get();
    m_InternalLoopingCurve->Add(before);
    m_InternalLoopingCurve->Add(after);
}

float ColorGradingCurve::Evaluate(float t) const {
    HOTFIX(Evaluate, t);
    if (curve->keys.empty()) return m_ZeroValue;
    const bool loops = m_Loop && curve->keys.size() > 1 && m_InternalLoopingCurve;
    return loops ? m_InternalLoopingCurve->At(t) : curve->At(t);
}
