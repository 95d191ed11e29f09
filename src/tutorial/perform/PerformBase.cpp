#include "tutorial/perform/PerformBase.h"

#include "app/CommonNames.h"
#include "engine/loop/Runtime.h"
#include "ui/windows/UIManager.h"

namespace Utility::Newbie {

namespace {

struct MaskWindow : Engine::Tracked {
    bool isLoading = false;
    bool hasFailed = false;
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
    return Engine::Service<MaskWindow>().view;
}

Engine::Routine PerformBase::ShowView() {
    MaskWindow& mask = Engine::Service<MaskWindow>();
    if (mask.view) co_return;
    UIManager& windows = *UIManager::Instance();
    for (mask.hasFailed = false; !windows.IsShow(UIName::NewbieMaskUI) && !mask.hasFailed;) {
        if (!std::exchange(mask.isLoading, true))
            windows.Show(UIName::NewbieMaskUI, nullptr,
                         {&mask, [&mask](bool isOK, const auto&, auto) { mask.hasFailed = !isOK; }}, false);
        co_await Engine::NextFrame();
    }
    mask.isLoading = false;
    mask.view = dynamic_cast<INewbieView*>(windows.GetUI(UIName::NewbieMaskUI));
    if (mask.view) mask.view->Reset();
}

void PerformBase::HideView() {
    UIManager::Instance()->Hide(UIName::NewbieMaskUI, false);
    Engine::Service<MaskWindow>().view = nullptr;
}

void PerformBase::Dispose() {
    MaskWindow& mask = Engine::Service<MaskWindow>();
    mask.isLoading = false;
    mask.view = nullptr;
    UIManager* const windows = UIManager::Instance();
    if (windows && windows->IsShow(UIName::NewbieMaskUI)) windows->DestroyUI(UIName::NewbieMaskUI, false, true);
}

}  // namespace Utility::Newbie
