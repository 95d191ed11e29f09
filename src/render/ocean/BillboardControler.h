#pragma once

#include "engine/object/Component.h"

/// Turns its object the same way as the main camera, for as long as any camera sees its renderer.
class BillboardControler : public Engine::Component {
public:
    void OnCreated() override;
    void OnFrame() override;

private:
    void OnVisibleChanged(bool isVisible);

    bool _isEnterVisible = false;
};
