#pragma once

#include "render/effects/EffectSharedUVOffetInfos.h"

namespace Engine {
class Renderer;
}

/// Scrolls "_MainTex" of the shared material of the renderer beside it. All of them scroll as one: by the curves of
/// whichever steps first in a frame, on a clock that begins anew whenever one starts.
class EffectSharedUVOffset : public Engine::Component {
public:
    Engine::Field<std::shared_ptr<EffectSharedUVOffetInfos>> _sharedUVInfo{this, "_sharedUVInfo"};

    void OnEnabled() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    const Engine::NameId MAIN_TEX_STR{"_MainTex"};
    Engine::Ref<Engine::Renderer> _render;
};
