/*
 * Holds an address and a flag that Init stores, and a click sends the address to the web view or
 * to the device service as the flag says. Init also sets the sprite and the text, and may be
 * called again to reuse the button.
 */
#include "player/screens/profile/PlayerInfoSettingButtonUI.h"

#include "app/web/WebViewManager.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(PlayerInfoSettingButtonUI);

void PlayerInfoSettingButtonUI::Init(std::shared_ptr<Engine::Sprite> icon, const std::string& textKey,
                                     const std::string& url, bool useWebView) {
    HOTFIX(Init, icon, textKey, url, useWebView);
    _url = url;
    _useWebView = useWebView;
    // The sprite is moved away here, so nothing after this line may use it.
    Icon->SetSprite(std::move(icon));
    Text->SetStringKey(textKey);
}

void PlayerInfoSettingButtonUI::OnClick() {
    HOTFIX(OnClick);
    if (_url.empty()) return;
    _useWebView ? WebViewManager::Instance()->OpenURL(_url) : Engine::Service<Engine::Device>().OpenPage(_url);
}
