/*
 * Shows one limited package as a button: Init stores it, picks the sprite and writes the time
 * left, OnFrame rewrites that time on each tick, and a click passes the package on to the pop-up
 * window.
 */
#include "store/screens/hud/LimitStoreButton.h"

#include "app/CommonNames.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "store/StoreInfo.h"
#include "tables/items/StoreSettings.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(LimitStoreButton);

void LimitStoreButton::Init(const std::shared_ptr<StoreInfo>& package) {
    HOTFIX(Init, package);
    _package = package;
    if (const auto* const row = TableManager::CashFlowSettings::GetByCashFlowID(package->ID))
        SpriteSwitch->Switch(row->Type);
    UpdateCountDown();
}

void LimitStoreButton::OnFrame() {
    HOTFIX(OnFrame);
    // Frames may come before Init has set a package, and a package without a countdown keeps its
    // first text.
    if (_package && _package->CountDown && _ticker.Ticks(GetRuntime().Time().delta)) UpdateCountDown();
}

void LimitStoreButton::UpdateCountDown() {
    HOTFIX(UpdateCountDown);
    CountDownText->SetSeconds(_package->SecondsLeft());
}

void LimitStoreButton::OnClick() {
    HOTFIX(OnClick);
    UIManager::Instance()->Show(UIName::StorePopUI, Engine::MakeData(_package));
}
