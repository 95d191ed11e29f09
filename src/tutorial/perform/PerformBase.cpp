/*
 * Gives the steps their default set-up and a shared way to the mask window. A runtime service
 * holds one tracked reference to that window, so all steps see the same one: ShowView fills it,
 * HideView and Dispose clear it, and View hands it out only while the window is shown.
 */
#include "tutorial/perform/PerformBase.h"

#include "app/CommonNames.h"
#include "engine/loop/Runtime.h"
#include "tutorial/perform/WindowOpening.h"
#include "ui/windows/UIManager.h"

namespace Utility::Newbie {

namespace {

struct MaskWindow {
    Engine::Ref<INewbieView> view;
};

}  // namespace

Engine::Routine PerformBase::Initialize() {
    co_await Engine::NextFrame();
}

Engine::Routine PerformBase::Release() {
    co_return;
}

INewbieView* PerformBase::View() {
    return UIManager::Instance()->IsShow(UIName::NewbieMaskUI) ? Engine::Service<MaskWindow>().view : nullptr;
}

Engine::Routine PerformBase::ShowView() {
    // A window still open from an earlier step is kept as it is, without the Reset below.
    if (View()) co_return;
    UIManager& windows = *UIManager::Instance();
    if (!windows.IsShow(UIName::NewbieMaskUI)) {
        WindowOpening opening(UIName::NewbieMaskUI);
        co_await opening.Wait();
        // The routine ends without an error here, so a caller has to test View() for null.
        if (!opening.HasOpened()) co_return;
    }
    Engine::Ref<INewbieView>& view = Engine::Service<MaskWindow>().view;
    view = dynamic_cast<INewbieView*>(windows.GetUI(UIName::NewbieMaskUI));
    if (view) view->Reset();
}

void PerformBase::HideView() {
    UIManager::Instance()->Hide(UIName::NewbieMaskUI, false);
    Engine::Service<MaskWindow>().view = nullptr;
}

void PerformBase::Dispose() {
    Engine::Service<MaskWindow>().view = nullptr;
    UIManager* const windows = UIManager::Instance();
    if (!windows) return;
    for (const UIName window : {UIName::NewbieMaskUI, UIName::PerformPictureUI})
        if (windows->IsShow(window)) windows->DestroyUI(window, false, true);
}

}  // namespace Utility::Newbie
