#pragma once

#include <memory>

#include "events/component/BaseComponent.h"
#include "store/StoreMenuRequest.h"
#include "ui/binding/ViewContainer.h"

class LanguageSwitcher;
class UITextHandler;

namespace Engine {
class Image;
}

/// The player's way to the next VIP level. At the highest one it closes its window.
class StoreMenuProgress : public BaseComponent, public IViewShell<std::shared_ptr<IStoreMenuHint>> {
public:
    void Refresh(const std::shared_ptr<IStoreMenuHint>& value) override;
    void RefreshView();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    Engine::Field<LanguageSwitcher> _content{this, "_content"};
    Engine::Field<UITextHandler> _progressText{this, "_progressText"};
    Engine::Field<Engine::Image> _progressBar{this, "_progressBar"};

    Counted<EventListener> _listener;
};
