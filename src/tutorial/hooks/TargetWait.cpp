/*
 * Adds up the real time of the frames without a target and throws once the sum passes Patience.
 */
#include "tutorial/hooks/TargetWait.h"

#include <stdexcept>

#include "app/scenes/SceneManager.h"
#include "engine/loop/Runtime.h"

void TargetWait::CountFrame() {
    constexpr float LongestFrame = 1;  // a longer one had other work to do
    if (Engine::Service<Connection>().isLost || Utility::Scene::SceneManager::Instance()->IsChangingScene()) return;
    // A frame of 5 seconds counts as 1, so a single long stall cannot use up the patience.
    _waited += std::min(Engine::Runtime::Current().Time().realDelta, LongestFrame);
    if (_waited > Patience) throw std::runtime_error("Nothing came that is called " + _target);
}
