#pragma once

#include "ui/loading/LoadingMaskManager.h"
#include "ui/windows/UIRootHandler.h"

namespace Utility {

/// The loading mask on the screen.
class LoadingMask : public UI::UIRootHandler, public ILoadingMask {
public:
    LoadingMask();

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
