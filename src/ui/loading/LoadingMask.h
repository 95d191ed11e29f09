#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "services/loading/LoadingMaskManager.h"

namespace Utility {

/// The loading mask on the screen.
class LoadingMask : public BaseComponent, public ILoadingMask {
public:
    /// Opens the window. Start-up hands it to LoadingMaskWindow.
    static void Open();
    /// While it is set, the mask never shows.
    static bool& lockShow();

    void ShowMask() override { Show(false); }
    void ShowAll() override { Show(true); }
    void HideAll() override;

    void OnCreated() override;

private:
    void Show(bool withPicture);

    Engine::Field<Engine::SceneObject> _root{this, "_root"};
    Engine::Field<Engine::SceneObject> _mask{this, "_mask"};    ///< keeps touches from what lies below
    Engine::Field<Engine::SceneObject> _image{this, "_image"};  ///< the waiting picture
};

}  // namespace Utility
